#include "game/assets/Fonts.h"

#include "game/assets/XTextFieldStyle.h"
#include "runtime/core/shared.h"
#include "runtime/text/BitmapFont.h"
#include "runtime/text/FontBook.h"

#include <set>

namespace {

constexpr std::string_view DISPLAY_CHARSET =
    "!'()*+,-./0123456789:;=?ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz \"";

/// Tracks the generated bitmap fonts and unregisters them on destruction.
struct DrawnFonts : Object {
    std::set<std::string, std::less<>> names;

    ~DrawnFonts() override
    {
        for (const std::string& name : names)
            FontBook::shared().removeBitmapFont(name);
    }
};

}

bool Fonts::allCharsInFont(std::string_view fontName, std::string_view text)
{
    if (fontName == WALRUS_BOLD || fontName == CHATEAU_DE_GARAGE)
        return text.find_first_not_of(DISPLAY_CHARSET) == text.npos;
    return FontBook::shared().hasCharacters(fontName, text);
}

void Fonts::dynamicCreateBitmapFont(const XTextFieldStyle& style)
{
    if (style.charset.empty() || !shared<DrawnFonts>()->names.emplace(style.fontName).second)
        return;
    FontBook::shared().addBitmapFont(std::string(style.fontName),
        make<BitmapFont>(style.charset, style.charsetSourceFontName, style.fontSize, style.charMargin));
}

void Fonts::disposeDynamicBitmapFont(std::string_view name)
{
    auto& names = shared<DrawnFonts>()->names;
    if (const auto found = names.find(name); found != names.end())
        names.erase(found);
    FontBook::shared().removeBitmapFont(name);
}
