#include "gallery/GalleryPage.h"
#include "gallery/textStyles.h"
#include "runtime/display/Quad.h"
#include "runtime/storage/Xml.h"
#include "runtime/storage/files.h"
#include "runtime/text/FontBook.h"

namespace {

/// Adds a label on a plate of the same size, to show how it fills its box.
Label* boxed(
    GallerySheet& sheet, const std::string& name, std::string text, TextFormat format, const Rect& box)
{
    sheet.caption(name, box.x, box.y - 14);
    addAt(&sheet, make<Quad>(box.width, box.height, 0x6f8fd6), box.x, box.y);
    return addAt(
        &sheet, make<Label>(std::move(text), std::move(format), box.width, box.height), box.x, box.y);
}

const GalleryPage labels{"labels", [](GallerySheet& sheet) {
    const TextFormat plain{.font = "Walrus Bold", .size = 30, .effects = {}};

    double x = 40;
    for (HAlign hAlign : {HAlign::left, HAlign::center, HAlign::right})
        for (VAlign vAlign : {VAlign::top, VAlign::bottom}) {
            TextFormat format = plain;
            format.hAlign = hAlign;
            format.vAlign = vAlign;
            boxed(sheet, vAlign == VAlign::top ? "top" : "bottom", "BINGO", format, {x, 50, 180, 60});
            x += 200;
        }

    TextFormat format = plain;
    format.effects = {TextEffect::outline(0x293036, 1)};
    boxed(sheet, "outline 1", "00:14:59", format, {40, 150, 180, 60});
    format.effects = {TextEffect::outline(0x1c0c31, 2)};
    boxed(sheet, "outline 2", "00:14:59", format, {240, 150, 180, 60});
    format.effects = {TextEffect::shadow(0x1c0c31, 1)};
    boxed(sheet, "shadow 1", "1,234,567", format, {440, 150, 180, 60});
    format.effects = {TextEffect::shadow(BLACK, 1.3, 90, 1, 8, 0.5)};
    boxed(sheet, "translucent shadow", "1,234,567", format, {640, 150, 180, 60});
    format.effects = {TextEffect::outline(0x7424a6, 0.25), TextEffect::shadow(0x7424a6, 1.2)};
    boxed(sheet, "outline and shadow", "+250 CASH", format, {840, 150, 180, 60});
    format.effects = {TextEffect::shadow(0x0b4caa, 2, 90, 1, 2)};
    format.size = 50;
    boxed(sheet, "PlayButton style", "PLAY", format, {1040, 150, 180, 60});

    boxed(sheet, "overflowing", "CONGRATULATIONS", plain, {40, 250, 180, 60});
    boxed(sheet, "shrunk to fit", "CONGRATULATIONS", plain, {340, 250, 180, 60})->setShrinkToFit(true);
    Label* wrapped =
        boxed(sheet, "wrapped, shrunk to fit", "Daub five numbers in a row on any card to win a bingo",
            {.font = "Chateau de Garage", .size = 30, .effects = {}}, {540, 250, 180, 60});
    wrapped->setWordWrap(true);
    wrapped->setShrinkToFit(true);
    format = plain;
    format.letterSpacing = -2;
    boxed(sheet, "letter spacing -2", "BINGO 75", format, {740, 250, 180, 60});
    format.letterSpacing = 6;
    boxed(sheet, "letter spacing 6", "BINGO 75", format, {940, 250, 180, 60});

    const std::string marked = "Collect <font color='#ffc000'>5 bingos</font> to open\nthe <FONT "
                               "COLOR=\"#84FF00\">SUPER CHEST</FONT> "
                               "today & <b>win</b> 3 < 4";
    boxed(sheet, "markup", marked,
        {.font = "Walrus Bold", .size = 26, .effects = {TextEffect::shadow(INK, 1)}}, {40, 350, 480, 90})
        ->setHtml(true);
    format = {.font = "Chateau de Garage", .size = 26, .color = INK, .leading = 12, .effects = {}};
    boxed(sheet, "leading 12", "NEW VERSION IS\nAVAILABLE!", format, {540, 350, 230, 90});
    format.leading = -6;
    boxed(sheet, "leading -6", "NEW VERSION IS\nAVAILABLE!", format, {790, 350, 230, 90});

    sheet.caption("auto-sized", 40, 466);
    auto grown = make<Label>("LEVEL 12", plain);
    addAt(&sheet, make<Quad>(grown->width(), grown->height(), 0x6f8fd6), 40, 480);
    addAt(&sheet, grown, 40, 480);
    sheet.caption("font families", 300, 466);
    x = 300;
    for (const char* family :
        {"Walrus Bold", "Chateau de Garage", "House Holiday Sans", "Matrix Complex NC"}) {
        addAt(&sheet,
            make<Label>("Win $19.99!", TextFormat{.font = family, .size = 34, .color = INK, .effects = {}}),
            x, 480);
        x += 235;
    }

    sheet.caption("generated digit font at several sizes", 40, 546);
    FontBook::shared().addBitmapFont("gallery digits", make<BitmapFont>("1234567890", "Walrus Bold", 52, -2));
    x = 40;
    for (double size : {20, 30, 52, 80, 110}) {
        auto digits = make<Label>("27",
            TextFormat{.font = "gallery digits", .size = size, .color = 0xd4452f, .effects = {}}, 130, 120);
        addAt(&sheet, make<Quad>(130, 120, 0xfff5e0), x, 560);
        addAt(&sheet, digits, x, 560);
        x += 150;
    }

    double y = 560;
    sheet.caption("bitmap font from the content pack", 810, 546);
    const std::string shark = programFolder() + "pack/fonts/SharkLatin";
    FontBook::shared().addBitmapFont("SharkLatin",
        make<BitmapFont>(
            Xml::parse(readFile(shark + ".fnt")), Texture(decodePng(readFile(shark + ".png"))), shark));
    for (double size : {24, 34, 48}) {
        addAt(&sheet,
            make<Label>(
                "AVAtar, $1,250 & Zo\u00eb", TextFormat{.font = "SharkLatin", .size = size, .color = INK}),
            810, y);
        y += size + 10;
    }
}};

const GalleryPage scripts{"scripts", [](GallerySheet& sheet) {
    constexpr std::array names{"Margaret T.", "Zoë Łukasz Ağaoğlu", "Наталья Ёлкина", "Ελένη Παπαδοπούλου",
        "שלום כהן 12", "محمد عبد الله", "王小明", "さくら カタカナ", "김민준", "Nguyễn Thị Ánh", "สมชาย ใจดี",
        "राजेश कुमार", "রহিম উদ্দিন", "தமிழ் செல்வன்", "გიორგი", "Արմեն",
        "Anna 🎉❤️ 👨‍👩‍👧 1️⃣ 🇫🇷", "a\xff\xc3(broken)"};
    double x = 60, y = 50;
    for (const char* name : names) {
        for (bool bold : {false, true}) {
            const TextFormat format{.font = "",
                .size = 30,
                .color = WHITE,
                .bold = bold,
                .hAlign = HAlign::left,
                .effects = {TextEffect::outline(INK, 1)}};
            addAt(&sheet, make<Label>(name, format, 290, 50), x + 300 * bold, y);
        }
        y += 70;
        if (y > 640) {
            y = 50;
            x += 610;
        }
    }
}};

}
