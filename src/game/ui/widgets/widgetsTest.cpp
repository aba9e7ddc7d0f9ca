#include "game/assets/AtlasAsset.h"
#include "game/features/rewards/CardsIconView.h"
#include "game/features/rewards/PlayerValueView.h"
#include "game/ui/bars/PlayerResourceBarView.h"
#include "game/ui/bars/Scale9ProgressBar.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/AlertSignView.h"
#include "game/ui/widgets/CardSelectorView.h"
#include "game/ui/widgets/ClockTimerView.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"

#include <numbers>

namespace {

using WidgetsTest = GameViewTest;

TEST_F(WidgetsTest, badgeTextIsOpticallyCentered)
{
    auto badge = make<AlertSignView>("1");
    const XTextField* label = findView<XTextField>(badge);
    for (const auto& [text, x, y] :
        {std::tuple("1", -1, 1), {"5", 0, 1}, {"!", -1, 1}, {"10", -2, 1}, {"", -2, 1}}) {
        badge->setText(text);
        EXPECT_EQ(label->x(), x) << text;
        EXPECT_EQ(label->y(), y) << text;
    }
}

TEST_F(WidgetsTest, longCountsTakeNoMoreOfTheBadgeThanTwoDigits)
{
    auto badge = make<AlertSignView>("");
    const auto widthOf = [&badge](const char* text) {
        badge->setText(text);
        return findView<XTextField>(badge)->textBounds().width;
    };
    const double widest = widthOf("88") + 1;
    for (const char* text : {"888", "8888", "88"})
        EXPECT_LT(widthOf(text), widest) << text;
}

TEST_F(WidgetsTest, badgeShrinksBeforeItsTextChanges)
{
    auto badge = make<AlertSignView>("5");
    stage->addChild(badge);
    badge->animateText("5");
    EXPECT_FALSE(animationClock.hasTweens(findView<XTextField>(badge)));
    badge->animateText("6", 0.5);
    wait(0.6);
    EXPECT_EQ(badge->text(), "5");
    wait(0.1);
    EXPECT_EQ(badge->text(), "6");
    wait(0.5);
    EXPECT_EQ(findView<XTextField>(badge)->scale(), 1);
    EXPECT_EQ(findView<Image>(badge)->scale(), 1);
}

TEST_F(WidgetsTest, selectionMarksAnimateInAndOut)
{
    auto marks = make<CardSelectorView>(60, 80); // 50 from the middle to each corner
    stage->addChild(marks);
    const Image* mark = findView<Image>(marks);
    EXPECT_EQ(mark->alpha(), 0);
    const auto distance = [mark] { return std::hypot(mark->x(), mark->y()); };
    for (const auto& [state, halfway, alpha] :
        {std::tuple(CardSelectorView::STATE_SHOW, 30.0, 1.0), {CardSelectorView::STATE_HIDE, 75.0, 0.0}}) {
        marks->setState(state);
        wait(0.15);
        EXPECT_NEAR(distance(), halfway, 3) << int(state);
        wait(0.3);
        EXPECT_NEAR(distance(), 50, 1e-9);
        EXPECT_EQ(mark->alpha(), alpha);
    }
}

TEST_F(WidgetsTest, shortFillGetsThinnerInsteadOfSqueezed)
{
    const Texture texture = Texture::filled(40, 20, WHITE);
    const Rect grid{19, 0, 2, 0};
    auto bar = make<Scale9ProgressBar>(texture, grid, texture, grid, 210, 2, 5, 5, true);
    const Image* fill = findViews<Image>(bar).at(0);
    for (const auto& [value, width, height] :
        {std::tuple(0.0, 0.0, 0.0), {0.05, 10.0, 20 * std::pow(0.5, 0.4)}, {0.5, 100.0, 20.0},
            {7.0, 200.0, 20.0}, {-1.0, 0.0, 0.0}}) {
        bar->setValue(value);
        EXPECT_NEAR(fill->width(), width, 1e-6) << value;
        EXPECT_NEAR(fill->height(), height, 1e-6) << value;
    }
    EXPECT_EQ(bar->value(), 0);

    auto masked = make<Scale9ProgressBar>(texture, grid, texture, grid, 210, 2, 5, 5, false, true);
    masked->animateValues(0.25, 0.5);
    wait(0.6);
    fill = findViews<Image>(masked).at(0);
    EXPECT_NEAR(fill->width(), 200, 1e-6);
    EXPECT_NEAR(fill->mask()->width(), 10, 1e-6) << "a quarter of its texture";
    masked->animateValues(1, 1);
    masked->animateValues(0.5, 0.5);
    wait(1.1);
    EXPECT_EQ(masked->value(), 0.5);
}

TEST_F(WidgetsTest, balanceCountsGradually)
{
    auto bar = make<PlayerResourceBarView>(0);
    stage->addChild(bar);
    bar->show(0);
    wait(0.5);
    for (const auto& [change, seconds] :
        {std::pair(std::int64_t(8), 0.6), {16, 1.0}, {-100, 1.5}, {4'000'000'000, 1.5}}) {
        const std::int64_t target = bar->value() + change;
        bar->animate(target);
        wait(seconds - 0.1);
        EXPECT_NE(bar->value(), target) << change;
        wait(0.15);
        EXPECT_EQ(bar->value(), target) << change;
    }
}

TEST_F(WidgetsTest, showingResourceBarAgainCancelsHide)
{
    auto bar = make<PlayerResourceBarView>(0);
    stage->addChild(bar);
    const auto isOpen = [&] {
        return findViews<Image>(bar).at(0)->alpha() == 1 && findView<XTextField>(bar)->scaleY() == 1;
    };
    bar->setValue(5);
    wait(0.5);
    EXPECT_FALSE(isOpen());
    bar->show(0);
    wait(0.5);
    EXPECT_TRUE(isOpen());
    bar->hide(1);
    bar->show(0);
    wait(2);
    EXPECT_TRUE(isOpen());
    bar->hide(0);
    wait(0.5);
    EXPECT_FALSE(isOpen());
}

TEST_F(WidgetsTest, increaseFloatsUpBeforeTheTotalChanges)
{
    auto plate = make<PlayerValueView>("bars/medium/cash", -4);
    stage->addChild(plate);
    plate->show(100, 0);
    wait(1);
    plate->showExtraValue(150, 50, 2, true);
    const XTextField *total = findViews<XTextField>(plate).at(0), *gain = findViews<XTextField>(plate).at(1);
    EXPECT_EQ(gain->text(), "+50");
    wait(2);
    EXPECT_EQ(gain->alpha(), 0);
    wait(0.5);
    EXPECT_EQ(gain->alpha(), 1);
    EXPECT_EQ(total->text(), "100");
    wait(0.7);
    EXPECT_EQ(gain->alpha(), 0);
    EXPECT_EQ(total->text(), "150");
    plate->showExtraValue(170, 20);
    EXPECT_EQ(findViews<XTextField>(plate).size(), 1u);
    EXPECT_EQ(total->text(), "170");
}

TEST_F(WidgetsTest, cardsIconShowsCount)
{
    auto cards = make<CardsIconView>(CardsIconView::ONE_CARD, CardsIconView::COLOR_BLUE);
    EXPECT_TRUE(findViews<XTextField>(cards).empty());
    cards->setCount(9);
    EXPECT_EQ(findView<XTextField>(cards)->textStyle(), XTextFieldStyle::CardsIconViewBig);
    cards->setCount(10);
    EXPECT_EQ(findView<XTextField>(cards)->textStyle(), XTextFieldStyle::CardsIconViewSmall);
    EXPECT_EQ(findView<XTextField>(cards)->text(), "10");
    cards->setCount(-1);
    EXPECT_TRUE(findViews<XTextField>(cards).empty());
}

TEST_F(WidgetsTest, clockShowsTwoLargestTimeUnits)
{
    auto clock = make<ClockTimerView>(115);
    const Label* label = findView<Label>(clock);
    for (const auto& [time, text, x] :
        {std::tuple(10140, "2h  49min", 115), {3605, "1h", 140}, {90061, "25h  1min", 115},
            {3599, "59m  59sec", 115}, {600, "10m", 140}, {5, "5sec", 140}, {0, "0sec", 140}}) {
        clock->setTime(time, false);
        EXPECT_EQ(label->text(), text);
        EXPECT_EQ(label->x(), x) << text;
    }
    gameManager()->setDeactivated(true);
    clock->setTime(10140);
    EXPECT_EQ(label->text(), "0sec") << "the text is not updated in the background";
    wait(1.5);
    EXPECT_NEAR(findViews<Image>(clock).at(1)->rotation(), 2 * std::numbers::pi / 5, 1e-6);
}

}
