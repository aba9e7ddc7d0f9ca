#include "game/ui/widgets/DoubleTitlesButtonContent.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "game/ui/widgets/StarTitle.h"
#include "runtime/text/FontFace.h"
#include "testing/GameViewTest.h"

namespace {

using TitlesTest = GameViewTest;

TEST_F(TitlesTest, nameWithMissingGlyphsUsesSystemFont)
{
    MultiCharsLabel name(XTextFieldStyle::getWalrus(30, WHITE, HAlign::left), 300, 50, "Anna", true);
    EXPECT_EQ(name.textField()->text(), "ANNA");
    EXPECT_EQ(name.textField()->format().font, "Walrus Bold");
    name.setText("Anna Ж");
    EXPECT_EQ(name.textField()->text(), "Anna Ж");
    EXPECT_EQ(name.textField()->format().font, "");
    EXPECT_TRUE(name.textField()->format().bold);
    name.setStyle(XTextFieldStyle::getWalrus(30, BLACK));
    EXPECT_EQ(name.textField()->format().color, WHITE) << "takes effect with the next text";
    name.setText("Bela");
    EXPECT_EQ(name.textField()->format().color, BLACK);
    EXPECT_FALSE(name.textField()->format().bold);
}

TEST_F(TitlesTest, namesInALowBoxHaveTheSameSizeInEitherFont)
{
    const auto fontSize = [](const char* text) {
        MultiCharsLabel name(XTextFieldStyle::getWalrus(27), 120, 25, text);
        const XTextField* field = name.textField();
        const std::string font = field->format().font;
        return (field->textBounds().height - 4) / FontBook::shared().mainFace(font).lineHeight();
    };
    EXPECT_NEAR(fontSize("G\u00fcnther"), fontSize("Gunther"), 1.5);
}

TEST_F(TitlesTest, starsKeepGapForAnyTitle)
{
    auto title = make<StarTitle>("BINGO", XTextFieldStyle::getWalrus(40, 0xffff00), 8, 0, -4);
    const View* left = title->children()[0];
    const View* right = title->children()[1];
    const XTextField* label = title->label();
    for (const char* text : {"BINGO", "CONGRATULATIONS"}) {
        title->setText(text);
        EXPECT_EQ(label->x(), left->width() + 8);
        EXPECT_EQ(right->x(), label->x() + label->width() + 8);
        EXPECT_DOUBLE_EQ(left->y(), (label->height() - left->height()) / 2 - 4);
        EXPECT_EQ(right->y(), left->y());
    }
}

TEST_F(TitlesTest, priceIsCenteredAndDoesNotJitter)
{
    const auto middleOf = [](const DoubleTitlesButtonContent& face) {
        const Rect first = face.label1()->textBounds(), second = face.label2()->textBounds();
        return (face.label1()->x() + first.x + face.label2()->x() + second.right()) / 2;
    };
    const Texture coin = Texture::filled(30, 30, WHITE);
    auto face = DoubleTitlesButtonContent::createBuyForCashButtonContent("BUY", coin, "250", 5, 300, 0);
    EXPECT_EQ(face->width(), 300);
    EXPECT_NEAR(middleOf(*face), 150, 2);
    const double before = face->label1()->x();
    face->label2()->setText("251");
    face->align();
    EXPECT_EQ(face->label1()->x(), before);
    face->label2()->setText("250,000");
    face->align();
    EXPECT_NEAR(middleOf(*face), 150, 2);
}

}
