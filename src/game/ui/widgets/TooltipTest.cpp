#include "game/ui/widgets/TooltipTrigger.h"
#include "testing/GameViewTest.h"

namespace {

using Align = Tooltip::Align;

struct TooltipTest : GameViewTest {
    TooltipTrigger* show(Point at, Align align = Align::top)
    {
        auto trigger = make<TooltipTrigger>(100, 40, "Opens in<br>two hours", align);
        trigger->setPosition(at.x, at.y);
        TooltipTrigger* shown = stage->addChild(trigger);
        layoutPhase.run();
        return shown;
    }

    /// Returns all bubbles, including those that are closing.
    std::vector<Tooltip*> bubbles() const
    {
        std::vector<Tooltip*> found;
        for (const auto& child : stage->children())
            if (auto* tooltip = dynamic_cast<Tooltip*>(child.get()))
                found.push_back(tooltip);
        return found;
    }

    Rect bubbleAt(Point at, Align align = Align::top)
    {
        TooltipTrigger* trigger = show(at, align);
        touch(TouchPhase::began, {at.x + 50, at.y + 20});
        wait(0.5);
        const Rect area = bubbles().at(0)->boundsIn(nullptr);
        touch(TouchPhase::ended, {at.x + 50, at.y + 20});
        wait(0.5);
        trigger->destroy();
        return area;
    }
};

TEST_F(TooltipTest, appearsBesideAnchor)
{
    const Rect above = bubbleAt({600, 400}), below = bubbleAt({600, 400}, Align::bottom);
    EXPECT_NEAR(above.x + above.width / 2, 650, 0.05);
    EXPECT_NEAR(above.bottom(), 385, 0.05);
    EXPECT_NEAR(below.y, 455, 0.05);
    EXPECT_NEAR(bubbleAt({600, 400}, Align::left).right(), 585, 0.05);
    const Rect right = bubbleAt({600, 400}, Align::right);
    EXPECT_NEAR(right.x, 715, 0.05);
    EXPECT_NEAR(right.y + right.height / 2, 420, 0.05);
}

TEST_F(TooltipTest, staysOnTheStage)
{
    EXPECT_NEAR(bubbleAt({0, 400}).x, 30, 0.05);
    EXPECT_NEAR(bubbleAt({stage->stageWidth() - 100, 400}).right(), stage->stageWidth() - 30, 0.05);
}

TEST_F(TooltipTest, isShownWhileItsTriggerIsPressed)
{
    TooltipTrigger* first = show({200, 400});
    show({600, 400});
    stage->touch(1, TouchPhase::began, {250, 420});
    EXPECT_EQ(bubbles().size(), 1u);
    stage->touch(2, TouchPhase::began, {650, 420});
    wait(0.3);
    ASSERT_EQ(bubbles().size(), 1u) << "only one tooltip is shown at a time";
    stage->touch(1, TouchPhase::ended, {250, 420});
    wait(0.3);
    EXPECT_EQ(bubbles().size(), 1u) << "the second trigger's tooltip stays";
    stage->touch(2, TouchPhase::ended, {650, 420});
    wait(0.3);
    EXPECT_TRUE(bubbles().empty());

    stage->touch(1, TouchPhase::began, {250, 420});
    first->removeFromParent();
    wait(0.3);
    EXPECT_TRUE(bubbles().empty()) << "its trigger was removed while pressed";
}

}
