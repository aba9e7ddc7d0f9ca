#include "game/ui/widgets/XTextField.h"

#include "testing/GameViewTest.h"

namespace {

using Style = XTextFieldStyle;
using XTextFieldTest = GameViewTest;

TEST_F(XTextFieldTest, fontSizeScalesWithAssetResolution)
{
    const Style style = Style::getWalrus(25);
    EXPECT_EQ(make<XTextField>(100, 50, style)->format().size, 25);
    EXPECT_EQ(make<XTextField>(100, 50, style, "", 30)->format().size, 30);
    EXPECT_EQ(make<XTextField>(100, 50, style, "", -1)->format().size, 25);
    layoutHelper()->initScreen(800, 480);
    auto small = make<XTextField>(100, 50, style);
    EXPECT_EQ(small->format().size, 16);
    small->setTextStyle(Style::getWalrus(25, BLACK));
    EXPECT_NEAR(small->format().size, 16.67, 0.01);
}

TEST_F(XTextFieldTest, strokeAndShadowScaleWithScreenResolution)
{
    const Style style = Style::getWalrus(30).setStroke(1, 0x112233).setShadow(1, 0x445566);
    auto title = make<XTextField>(100, 50, style);
    ASSERT_EQ(title->format().effects.size(), 2u);
    const TextEffect stroke = title->format().effects[0], shadow = title->format().effects[1];
    const double pixels = 1.5; // on this phone
    EXPECT_EQ(stroke, (TextEffect{.color = 0x112233, .blur = 4 * pixels, .strength = 12 * pixels}));
    EXPECT_NEAR(shadow.dy, pixels, 1e-9);
    EXPECT_DOUBLE_EQ(shadow.blur, 5 * pixels);
    EXPECT_DOUBLE_EQ(shadow.strength, 8 * pixels);
    title = make<XTextField>(100, 50, Style(Style::BallTextFieldStyle).setStroke());
    EXPECT_TRUE(title->format().effects.empty()) << "bitmap fonts have no effects";

    startWithStage(Edition::canvas);
    for (const auto& [width, height] : {std::pair(800, 600), {1920, 1080}}) {
        layoutHelper()->initScreen(width, height);
        EXPECT_EQ(make<XTextField>(100, 50, style)->format().effects[0].blur, 4)
            << "the window's size already scales the views";
    }
}

TEST_F(XTextFieldTest, animateToValueCountsInIntegers)
{
    auto cash = make<XTextField>(100, 50, Style::ResourceBarTextFieldStyle);
    cash->setNumValue(-3.7);
    EXPECT_EQ(cash->text(), "-3");
    cash->setNumValue(0);
    cash->animateToValue(1000, 1, 0.5);
    wait(0.5);
    EXPECT_EQ(cash->text(), "0");
    wait(0.5);
    EXPECT_NEAR(std::stoi(cash->text()), 500, 20);
    wait(1);
    EXPECT_EQ(cash->text(), "1000");
}

TEST_F(XTextFieldTest, digitFontIsCachedUntilDisposed)
{
    const Style digits{.fontSize = 52,
        .fontName = "cell_255",
        .charset = "1234567890",
        .charsetSourceFontName = Fonts::CHATEAU_DE_GARAGE};
    auto cell = make<XTextField>(100, 50, digits, "75");
    const Ref<BitmapFont> font = FontBook::shared().bitmapFont("cell_255");
    ASSERT_TRUE(font);
    make<XTextField>(100, 50, digits, "12").get();
    EXPECT_EQ(FontBook::shared().bitmapFont("cell_255"), font);
    Fonts::disposeDynamicBitmapFont("cell_255");
    EXPECT_FALSE(FontBook::shared().bitmapFont("cell_255"));
    cell->setTextStyle(Style::BallTextFieldStyle);
    EXPECT_TRUE(FontBook::shared().bitmapFont("BallTextFieldStyle"));
    cell->setTextStyle(digits);
    EXPECT_TRUE(FontBook::shared().bitmapFont("cell_255"));
}

TEST(FontsTest, detectsTextsThatDisplayFontsCanShow)
{
    for (const char* font : {Fonts::WALRUS_BOLD, Fonts::CHATEAU_DE_GARAGE}) {
        for (const char* text : {"", "Anna B. 2nd", "\"Really?\" (yes)"})
            EXPECT_TRUE(Fonts::allCharsInFont(font, text)) << text;
        for (const char* text : {"anna_b", "a@b", "Анна", "Zoë", "50%"})
            EXPECT_FALSE(Fonts::allCharsInFont(font, text)) << text;
    }
}

TEST(XTextFieldStyleTest, changingCopyLeavesNamedStyleIntact)
{
    constexpr Style plain{.fontColor = 0xff0000};
    static_assert(
        plain.fontSize == 100 && plain.fontName == FontName("Walrus Bold") && plain.charMargin == -2);
    Style copy = Style::PlayButton;
    copy.addShadow(1.2, 0x123456);
    EXPECT_EQ(copy.shadowStrength, 2) << "adding a shadow keeps the strength";
    EXPECT_EQ(copy.shadowBlur, 2);
    EXPECT_EQ(Style::PlayButton.shadowBlur, 1);
    EXPECT_EQ(Style::NumbersTableTextFieldStyle.charMargin, -3);
}

TEST(XTextFieldStyleTest, listedStylesCycleInBothDirections)
{
    const Style* const first = &Style::getNext(Style::PlayButton);
    const Style* style = first;
    int count = 0;
    do {
        const Style* next = &Style::getNext(*style);
        ASSERT_EQ(&Style::getPrevious(*next), style) << Style::getInfo(style) << " looks like another one";
        style = next;
    } while (++count < 100 && style != first);
    EXPECT_EQ(count, 76);
    EXPECT_EQ(Style::getInfo(&Style::OfferBadgeTextFieldStyle),
        "OfferBadgeTextFieldStyle, size: 38 | 75 off 76 | NativeFont");
    EXPECT_EQ(Style::getInfo(&Style::PlayButton), "No style in list. Add it!");
}

}
