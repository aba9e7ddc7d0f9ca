#include "BitmapFont.h"

#include <algorithm>
#include <ft2build.h>
#include <memory>
#include <sstream>
#include <stdexcept>
#include FT_FREETYPE_H

namespace {

constexpr int sheetWidth = 1024;
constexpr int gap = 2;

struct Glyph {
    FT_ULong code;
    int left, top, advance;
    int width, height;
    std::vector<unsigned char> coverage;
    int x = 0, y = 0; // position on the sheet
};

Glyph drawGlyph(FT_Face font, FT_ULong code, int baseline)
{
    if (FT_Load_Char(font, code, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0)
        throw std::runtime_error("A font lacks its letter " + std::to_string(code));
    const FT_GlyphSlot slot = font->glyph;
    Glyph glyph{code, slot->bitmap_left, baseline - slot->bitmap_top,
        int((slot->linearHoriAdvance + 0x8000) >> 16), int(slot->bitmap.width), int(slot->bitmap.rows), {}};
    for (int row = 0; row < glyph.height; ++row) {
        const unsigned char* from = slot->bitmap.buffer + std::ptrdiff_t(row) * slot->bitmap.pitch;
        glyph.coverage.insert(glyph.coverage.end(), from, from + glyph.width);
    }
    return glyph;
}

// Arranges the glyphs in rows and returns the total height.
int placeGlyphs(std::vector<Glyph>& glyphs)
{
    int x = gap, y = gap, row = 0;
    for (Glyph& glyph : glyphs) {
        if (x + glyph.width + gap > sheetWidth) {
            x = gap;
            y += row + gap;
            row = 0;
        }
        glyph.x = x;
        glyph.y = y;
        x += glyph.width + gap;
        row = std::max(row, glyph.height);
    }
    return y + row + gap;
}

}

BitmapFont::BitmapFont(const std::vector<std::string>& fontFiles, const std::string& face, int size)
{
    FT_Library opened = nullptr;
    FT_Init_FreeType(&opened);
    const std::unique_ptr<FT_LibraryRec_, decltype(&FT_Done_FreeType)> library(opened, FT_Done_FreeType);
    std::vector<FT_Face> fonts;
    for (const std::string& file : fontFiles) {
        if (FT_New_Face(opened, file.c_str(), 0, &fonts.emplace_back()) != 0)
            throw std::runtime_error("Cannot read the font " + file);
        FT_Set_Pixel_Sizes(fonts.back(), 0, FT_UInt(size));
    }

    const FT_Size_Metrics& metrics = fonts.front()->size->metrics;
    const auto baseline = int(metrics.ascender >> 6);
    std::vector<Glyph> glyphs;
    for (FT_ULong code = ' '; code <= 0x17f; ++code)
        for (FT_Face font : fonts)
            if (FT_Get_Char_Index(font, code) != 0) {
                glyphs.push_back(drawGlyph(font, code, baseline));
                break;
            }

    const int needed = placeGlyphs(glyphs);
    int height = 64;
    while (height < needed)
        height *= 2;
    sheet = Surface(sheetWidth, height);
    unsigned char* pixels = cairo_image_surface_get_data(sheet.get());
    const int stride = cairo_image_surface_get_stride(sheet.get());
    for (const Glyph& glyph : glyphs)
        for (int y = 0; y < glyph.height; ++y)
            for (int x = 0; x < glyph.width; ++x)
                std::fill_n(pixels + std::ptrdiff_t(glyph.y + y) * stride + (glyph.x + x) * 4, 4,
                    glyph.coverage[std::size_t(y * glyph.width + x)]);
    cairo_surface_mark_dirty(sheet.get());

    std::ostringstream list;
    list << "<?xml version=\"1.0\"?>\n<font>\n  <info face=\"" << face << "\" size=\"" << size
         << "\" bold=\"0\" italic=\"0\" smooth=\"1\"/>\n  <common lineHeight=\"" << (metrics.height >> 6)
         << "\" base=\"" << baseline << "\" scaleW=\"" << sheetWidth << "\" scaleH=\"" << height
         << "\" pages=\"1\" packed=\"0\"/>\n  <pages>\n    <page id=\"0\" file=\"" << face
         << ".png\"/>\n  </pages>\n  <chars count=\"" << glyphs.size() << "\">\n";
    for (const Glyph& glyph : glyphs)
        list << "    <char id=\"" << glyph.code << "\" x=\"" << glyph.x << "\" y=\"" << glyph.y
             << "\" width=\"" << glyph.width << "\" height=\"" << glyph.height << "\" xoffset=\""
             << glyph.left << "\" yoffset=\"" << glyph.top << "\" xadvance=\"" << glyph.advance
             << "\" page=\"0\" chnl=\"15\"/>\n";
    list << "  </chars>\n</font>\n";
    description = list.str();
    for (FT_Face font : fonts)
        FT_Done_Face(font);
}
