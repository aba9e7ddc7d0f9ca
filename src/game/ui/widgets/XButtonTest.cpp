#include "game/ui/widgets/XButton.h"

#include "game/ui/widgets/FullscreenButton.h"
#include "game/ui/widgets/InvisibleButton.h"
#include "runtime/device/Application.h"
#include "runtime/display/Quad.h"
#include "testing/GameViewTest.h"

namespace {

struct XButtonTest : GameViewTest {
    template <class T>
    T* show(Ref<T> button, double x = 100, double y = 100)
    {
        button->setPosition(x, y);
        button->addEventListener(View::TRIGGERED, {button.get(), [this] { ++triggered; }});
        return stage->addChild(std::move(button));
    }

    const XButtonStyle green{.width = 200,
        .height = 80,
        .textFieldStyle = XTextFieldStyle::getWalrus(34),
        .disabledTextFieldStyle = XTextFieldStyle::getWalrus(34, 0x333333)};
    int triggered = 0;
};

TEST_F(XButtonTest, textShrinksWhilePressedWithinRange)
{
    XButton* play = show(make<XButton>(green, "PLAY"));
    for (const auto& [allowed, x, scale] :
        {std::tuple{50, 350, 0.94}, {50, 351, 1.0}, {0, 300, 0.94}, {0, 301, 1.0}}) {
        play->setMaxDragDist(allowed);
        touch(TouchPhase::began, {200, 140});
        EXPECT_EQ(play->textField()->scale(), 0.94);
        touch(TouchPhase::moved, {double(x), 140});
        EXPECT_EQ(play->textField()->scale(), scale) << x;
        touch(TouchPhase::ended, {1000, 700});
        EXPECT_EQ(play->textField()->scale(), 1);
    }
    EXPECT_EQ(triggered, 0);
    tap({200, 140});
    EXPECT_EQ(triggered, 1);
}

TEST_F(XButtonTest, showsTextForCurrentState)
{
    XButton* play = show(make<XButton>(green, "PLAY"));
    const auto shown = [play] {
        return (play->textField()->visible() ? play->text() : "")
            + (play->disabledTextField()->visible() ? "(" + play->disabledText() + ")" : "");
    };
    EXPECT_EQ(shown(), "PLAY");
    play->setEnabled(false);
    EXPECT_EQ(shown(), "(PLAY)");
    play->setDisabledText("WAIT");
    play->setText("GO");
    play->setWidth(300);
    EXPECT_EQ(shown(), "(WAIT)") << "text changes do not show the enabled label";
    play->setStyle(green, "PLAY", "LATER");
    EXPECT_EQ(shown(), "(LATER)");
    play->setStyle(green, "GO", "GO", true);
    play->setEnabled(true);
    EXPECT_EQ(shown(), "PLAY");
    play->addEventListener(View::TRIGGERED, {play, [play] { play->setEnabled(false); }});
    tap({200, 140});
    play->setEnabled(true);
    EXPECT_EQ(play->textField()->scale(), 1) << "it was disabled by the press itself";

    auto withoutText = make<XButton>(XButtonStyle{}, "PLAY");
    withoutText->setText("GO");
    EXPECT_EQ(withoutText->text(), "");
}

TEST_F(XButtonTest, textStaysCenteredAtAnySize)
{
    XButtonStyle style = green;
    style.scale9Rect = Rect{10, 0, 10, 0};
    style.labelYShift = 3;
    XButton* play = show(make<XButton>(style, "PLAY"));
    EXPECT_EQ(play->textField()->localToGlobal({100, 40}), (Point{200, 138}));
    play->setWidth(400);
    EXPECT_EQ(play->textField()->width(), 360);
    EXPECT_EQ(play->textField()->localToGlobal({180, 40}), (Point{300, 138}));
    EXPECT_EQ(play->width(), 400);
}

TEST_F(XButtonTest, touchesOnReactObjectPressTheButton)
{
    XButton* plus = show(make<XButton>(green));
    View* bar = stage->addChild(make<Quad>(200, 40));
    bar->setPosition(600, 100);
    plus->addReactDisplayObject(bar);
    const auto drag = [this](std::initializer_list<Point> way, bool cancelled = false) {
        touch(TouchPhase::began, {700, 120});
        for (const Point point : way)
            touch(TouchPhase::moved, point);
        touch(TouchPhase::ended, std::data(way)[way.size() - 1], cancelled);
    };
    drag({{900, 120}, {820, 120}});
    EXPECT_EQ(triggered, 1) << "dragged away and back";
    drag({{900, 120}});
    drag({{700, 120}}, true);
    plus->setEnabled(false);
    drag({{700, 120}});
    EXPECT_EQ(triggered, 1);
}

TEST_F(XButtonTest, invisibleButtonTriggersOnTouchDown)
{
    show(make<InvisibleButton>(50, 50));
    touch(TouchPhase::began, {120, 120});
    EXPECT_EQ(triggered, 1);
    touch(TouchPhase::ended, {120, 120});
    EXPECT_EQ(triggered, 1);
}

TEST_F(XButtonTest, fullScreenTogglesWhenReleasedNearTheButton)
{
    startWithStage(Edition::canvas);
    const Ref<FullscreenButton> button = show(make<FullscreenButton>());
    const auto* application = shared<Application>();
    const auto pressAndReleaseAt = [&](double x) {
        touch(TouchPhase::began, {110, 110});
        touch(TouchPhase::ended, {x, 110});
        return application->isFullScreen();
    };
    const double right = 100 + button->width();
    EXPECT_TRUE(pressAndReleaseAt(right + 0.1 * button->width()));
    EXPECT_TRUE(pressAndReleaseAt(right + 0.11 * button->width())) << "too far away to toggle";
    EXPECT_FALSE(pressAndReleaseAt(110));

    touch(TouchPhase::began, {110, 110});
    button->removeFromParent();
    touch(TouchPhase::ended, {110, 110});
    EXPECT_FALSE(application->isFullScreen()) << "the button was removed during the press";
    stage->addChild(button);
    touch(TouchPhase::hover, {110, 110});
    EXPECT_TRUE(pressAndReleaseAt(110));
}

}
