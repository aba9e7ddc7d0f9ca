/*
 * Switches one bar between two looks, the tabs and the clock. update() runs on each frame and
 * picks one, then showTabs() or showClock() sets texts and visibility and asks for a new layout
 * only when something relevant has changed. draw() tells the looks apart by whether title_ is
 * visible. A swap flips the selection, rewrites the tab texts and informs the owner through
 * onSwap_.
 */
#include "game/features/scratchCard/ScratchCardTitle.h"

#include "game/GameManager.h"
#include "game/audio/SoundManager.h"
#include "game/core/StringUtils.h"
#include "game/features/scratchCard/scratchCardLook.h"
#include "game/models/Player.h"
#include "game/models/room/Room.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/net/TimeService.h"
#include "runtime/display/Quad.h"

#include <numbers>

namespace {

constexpr const char* STARTS_IN = "ROUND STARTS IN:";
// In design pixels
constexpr double BAR_HEIGHT = 72, SWAP_AREA = 90, SWAP_LEFT_X = 110;
constexpr double TAB_GAP = 130, COUNTER_ROOM = 36, COUNTER_OFFSET = 26, TIMER_GAP = 12;
constexpr double MOVE_THRESHOLD = 20; // keeps the clock still while its digits change

Ref<XTextField> autoSized(const XTextFieldStyle& style)
{
    auto label = make<XTextField>(0, 0, style);
    label->setAutoSize(AutoSize::both);
    return label;
}

std::string tabText(const std::string& factor, const std::string& color, bool selected)
{
    // The selected tab colours only the factor, while the other tab is grey throughout.
    return selected ? "SCRATCH CARD <font color=\"" + color + "\">" + factor + "</font>"
                    : "<font color=\"#686868\">SCRATCH CARD " + factor + "</font>";
}

std::string bingosLeftText(std::uint32_t count)
{
    return count == 0 ? "WAIT..." : std::to_string(count) + (count > 1 ? " BINGOS" : " BINGO");
}

}

ScratchCardTitle::ScratchCardTitle(Callback<> onSwap, bool isLeftTabSelected)
    : onSwap_(std::move(onSwap)), isLeftTabSelected_(isLeftTabSelected)
{
    setHeight(BAR_HEIGHT * pxScale());
}

void ScratchCardTitle::initialize()
{
    title_ = addChild(autoSized(XTextFieldStyle::BuyCardsTitle));
    timer_ = addChild(autoSized(XTextFieldStyle::BuyCardsTimer));
    TextFormat glowing = timer_->format();
    glowing.effects = {{.color = 0xff9000, .blur = 12, .alpha = 0.8}};
    timer_->setFormat(std::move(glowing));
    title_->setTouchable(false);
    timer_->setTouchable(false);
    left_ = addTab(true);
    right_ = addTab(false);
    addSwapButton();
    const ScratchCardModel* model = gameManager()->scratchCardModel();
    // The button's visibility also records that both kinds can be played. showTabs() and
    // layOutTabs() read it to decide between one tab and two.
    swapButton_->setVisible(model->isPlayable(ScratchCardModel::X20_CARD_TYPE)
        && model->isPlayable(ScratchCardModel::X50_CARD_TYPE));
    writeTabs();
    // update() returns early if the game is deactivated or there is no player, so the tabs must be
    // set up here first.
    showTabs();
    update();
    addEventListener(ENTER_FRAME, {this, &ScratchCardTitle::update});
    spinArrow(0.9);
}

ScratchCardTitle::Tab ScratchCardTitle::addTab(bool isLeft)
{
    XTextField* label = addChild(autoSized(XTextFieldStyle::getWalrus(42)));
    label->setHtml(true);
    label->setHandCursor(true);
    Tab tab{label, addChild(make<AlertSignView>("")), make<JumpWithHintHelper>(label, true, true)};
    tab.counter->setTouchable(false);
    // The callback compares the tab's own side with the selection, so the tab that is already
    // selected does not swap.
    tab.jump->setStateCallbacks(nullptr, nullptr, {this, [this, isLeft] {
        if (isLeft != isLeftTabSelected_)
            swap();
    }});
    return tab;
}

void ScratchCardTitle::addSwapButton()
{
    const double side = SWAP_AREA * pxScale();
    auto skin = make<View>();
    // The invisible quad gives the button a square of 90 design pixels, whatever the size of the
    // arrow.
    skin->addChild(make<Quad>(side, side))->setAlpha(0);
    swapButton_ = addChild(make<Button>(skin));
    arrow_ = swapButton_->addChild(make<Image>(scratchCard::texture("change_arrow")));
    arrow_->centerPivot();
    arrow_->setPosition(side / 2, side / 2);
    // With the pivot in the centre, both layouts can place the button by its middle.
    swapButton_->setPivot(side / 2, side / 2);
    swapButton_->setScaleWhenDown(1);
    swapButton_->setHandCursor(true);
    swapButton_->addEventListener(TRIGGERED, {this, &ScratchCardTitle::swap});
}

void ScratchCardTitle::update()
{
    const Player* player = Player::current();
    const Room* room = Room::current();
    if (gameManager()->deactivated() || !player)
        return;
    if (!player->hasCards() || !room)
        return showTabs();
    // Without a start time, a player who is not active sees the bingos left. An active player goes
    // on to the subtraction, where a start time of 0 gives a negative result and so the text for a
    // started round.
    if (room->roundStartTime() == 0 && !player->isActivePlayer())
        return showClock(STARTS_IN, bingosLeftText(room->bingosLeft()));
    const std::int64_t left = room->roundStartTime() - TimeService::serverTimeMs();
    if (left < 0)
        return showClock("ROUND STARTED!", "");
    // 65,400 ms show as 1:05. Milliseconds are cut off, so the last second reads 0:00.
    showClock(STARTS_IN,
        std::to_string(left / 60'000) + ":" + StringUtils::padWithZeroes(int(left / 1000 % 60), 2));
}

void ScratchCardTitle::showTabs()
{
    // title_ is visible only while the clock is shown, so this asks for one layout when the tabs
    // return and not for one on each frame.
    if (title_->visible())
        invalidate(SIZE);
    title_->setVisible(false);
    timer_->setVisible(false);
    const ScratchCardModel* model = gameManager()->scratchCardModel();
    for (const auto& [tab, count] :
        {std::pair(&left_, model->bonusScratchesHigh()), {&right_, model->bonusScratchesLow()}}) {
        // If only one kind can be played, the tab that is not selected stays hidden together with
        // its counter.
        const bool isOffered = swapButton_->visible() || tab == &selectedTab();
        const bool hasCounter = isOffered && count > 0;
        // The right tab moves aside for its counter, so a counter that appears or goes needs a new
        // layout.
        if (tab->counter->visible() != hasCounter)
            invalidate(SIZE);
        tab->label->setVisible(isOffered);
        tab->counter->setVisible(hasCounter);
        if (const std::string text = std::to_string(count); text != tab->counter->text())
            tab->counter->setText(text);
    }
}

void ScratchCardTitle::showClock(const std::string& title, const std::string& time)
{
    // update() calls this on each frame, but the text changes about once a second at most while
    // the clock counts down.
    if (title_->visible() && title_->text() == title && timer_->text() == time)
        return;
    for (const Tab* tab : {&left_, &right_}) {
        tab->label->setVisible(false);
        tab->counter->setVisible(false);
    }
    title_->setVisible(true);
    title_->setText(title);
    timer_->setVisible(!time.empty());
    timer_->setText(time);
    invalidate(SIZE);
}

void ScratchCardTitle::writeTabs()
{
    left_.label->setText(tabText("50X", "#B665FF", isLeftTabSelected_));
    right_.label->setText(tabText("20X", "#40FF01", !isLeftTabSelected_));
}

void ScratchCardTitle::draw()
{
    if (title_->visible())
        layOutClock();
    else
        layOutTabs();
}

void ScratchCardTitle::layOutTabs()
{
    const double px = pxScale(), middleX = ownWidth() / 2, middleY = ownHeight() / 2;
    const auto place = [&](const Tab& tab, double x) {
        tab.label->centerPivot();
        // The pivot is in the middle of the label, so adding it makes x the label's left edge.
        tab.label->setPosition(x + tab.label->pivotX(), middleY);
        tab.counter->setPosition(x - COUNTER_OFFSET * px, middleY);
    };
    if (!swapButton_->visible())
        return place(selectedTab(), middleX - selectedTab().label->bounds().width / 2);
    // The left label ends 65 design pixels before the middle. The right one starts 65 after it, or
    // 101 if it has a counter, which then sits 26 to the left of the label, clear of the swap
    // button.
    place(left_, middleX - TAB_GAP / 2 * px - left_.label->bounds().width);
    place(right_, middleX + (TAB_GAP / 2 + (right_.counter->visible() ? COUNTER_ROOM : 0)) * px);
    swapButton_->setPosition(middleX, middleY);
}

// The swap button moves to the left, because it would cover the text in the middle.
void ScratchCardTitle::layOutClock()
{
    const double px = pxScale(), y = (ownHeight() - title_->height()) / 2;
    const double timerWidth = timer_->visible() ? TIMER_GAP * px + timer_->width() : 0;
    const double x = (ownWidth() - title_->width() - timerWidth) / 2;
    // A timer that grows by 10 design pixels would shift the centred text by 5, which is below the
    // threshold, so the title stays where it is. Without a timer the title is always centred.
    const bool moves = !timer_->visible() || std::abs(x - title_->x()) > MOVE_THRESHOLD * px;
    title_->setPosition(moves ? x : title_->x(), y);
    timer_->setPosition(title_->x() + title_->width() + TIMER_GAP * px, (ownHeight() - timer_->height()) / 2);
    swapButton_->setPosition(SWAP_LEFT_X * px, ownHeight() / 2);
}

void ScratchCardTitle::spinArrow(double delay)
{
    // Each turn starts the next one after 5 seconds, so the spinning goes on until spin_ is
    // cancelled. Cancelling here keeps a swap from starting a second chain, and the reset to 0
    // gives the next tween a full turn to make.
    animationClock.cancel(spin_);
    arrow_->setRotation(0);
    spin_ = animationClock.tween(arrow_, 0.8, Ease::inOut)
                .to(ROTATION, -2 * std::numbers::pi)
                .after(delay)
                .onComplete({this, [this] {
        spinArrow(5);
    }}).id();
}

void ScratchCardTitle::swap()
{
    SoundManager::instance()->playSfx(
        SoundAsset::ButtonClick(), 0, 0, SoundAsset::DEFAULT_BUTTON_CLICK_VOLUME);
    // The selection changes before onSwap_() runs, so isLeftTabSelected() already gives the new
    // tab inside the callback.
    isLeftTabSelected_ = !isLeftTabSelected_;
    writeTabs();
    onSwap_();
    spinArrow(0);
}

void ScratchCardTitle::dispose()
{
    // The chain of spins renews itself and would otherwise go on after the title is disposed of.
    animationClock.cancel(spin_);
    Control::dispose();
}
