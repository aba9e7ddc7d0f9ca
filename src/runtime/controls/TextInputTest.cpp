#include "runtime/controls/TextInput.h"

#include "runtime/core/Phase.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Stage.h"
#include "runtime/storage/files.h"
#include "runtime/text/FontBook.h"
#include "testing/tap.h"

namespace {

struct TextInputTest : testing::Test {
    static void SetUpTestSuite() { FontBook::shared().load(programFolder() + "pack/fonts"); }

    TextInputTest()
    {
        stage->setWindowSize(1280, 720);
        color = addInput();
        color->setPosition(100, 100);
        color->addEventListener(TextInput::FOCUS_IN, {color, [this] { events += "in "; }});
        color->addEventListener(TextInput::FOCUS_OUT, {color, [this] { events += "out "; }});
        color->addEventListener(Control::CHANGE, {color, [this] { events += color->text() + " "; }});
        layoutPhase.run();
    }

    ~TextInputTest() override { stage->destroy(); }

    Ref<TextInput> addInput()
    {
        auto made = make<TextInput>(
            make<Quad>(200, 40), TextFormat{.font = "Walrus Bold", .size = 24, .effects = {}});
        stage->addChild(made);
        return made;
    }

    void tap(Point at)
    {
        tapStage(stage, at);
        layoutPhase.run();
    }

    void type(const std::string& text) { stage->dispatchEvent(Stage::TEXT_INPUT, text); }

    void press(std::initializer_list<int> keys)
    {
        for (int key : keys)
            stage->dispatchEvent(Stage::KEY_DOWN, Key{key});
    }

    Ref<Stage> stage = make<Stage>(1280, 720);
    Ref<TextInput> color;
    std::string events;
};

TEST_F(TextInputTest, acceptsAllowedCharactersWhileFocused)
{
    color->setAllowed("0123456789ABCDEFabcdefxX#,");
    color->setMaxChars(8);
    type("0");
    tap({150, 120});
    type("0");
    type("xgF");
    type("F0");
    press({Key::enter});
    type("1");
    EXPECT_EQ(events, "in 0 0xF 0xFF0 out ");
    tap({290, 120});
    type("0123456789");
    EXPECT_EQ(color->text(), "0xFF0012");
    tap({600, 600});
    color->setText("#12 34 56 78 90");
    EXPECT_EQ(color->text(), "#1234567");
    EXPECT_FALSE(color->focused());

    auto other = addInput();
    color->setFocused(true);
    other->setFocused(true);
    EXPECT_FALSE(color->focused());
    type("ok");
    EXPECT_EQ(other->text(), "ok");
    other->removeFromParent();
    EXPECT_FALSE(other->focused());
}

TEST_F(TextInputTest, editsAtTheCaret)
{
    color->setFocused(true);
    type("añb€");
    press({Key::left, Key::backspace, Key::backspace});
    EXPECT_EQ(color->text(), "a€");
    type("ü");
    press({Key::home, Key::backspace, Key::left, Key::remove});
    EXPECT_EQ(color->text(), "ü€");
    press({Key::end, Key::right, Key::remove, Key::backspace});
    EXPECT_EQ(color->text(), "ü");

    color->setText("a b");
    const auto caret = [&] {
        layoutPhase.run();
        return color->children().back()->children().back()->x();
    };
    press({Key::home, Key::right});
    const double afterLetter = caret();
    press({Key::right});
    EXPECT_GT(caret(), afterLetter + 3) << "a space has a width";

    color->setText("a€");
    press({Key::home, Key::right});
    color->setText("€");
    type("b");
    EXPECT_EQ(color->text(), "€b") << "not inside a UTF-8 sequence";

    color->setText("WWWW");
    tap({111, 120});
    type("i");
    tap({290, 120});
    type("!");
    EXPECT_EQ(color->text(), "iWWWW!") << "a tap sets the caret position";
}

}
