/*
 * Runs the quests button: a board animation that plays forwards to appear and backwards to leave,
 * and an alert sign on top of it. show() and hide() switch isShowing_ at once, while the board
 * follows after a delay through playBoard(). Events of the quest model update the sign or make the
 * board jump, but only while the button is showing. A tap opens the quests screen.
 */
#include "game/features/quests/QuestBadgeView.h"

#include "game/assets/AnimationContainer.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/quests/questCardParts.h"
#include "game/models/quests/QuestModel.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/AlertSignView.h"

using namespace questCard;

namespace {

constexpr double BOARD_WIDTH = 240, BOARD_HEIGHT = 230; // design pixels

/// The number of completed quests, else "!" if one has expired, else empty.
std::string alertText()
{
    const auto& quests = gameManager()->questModel()->activeQuests();
    // A count of zero is false, so the check for expired quests only matters when none is
    // completed. Two completed quests and an expired one show "2".
    if (const auto completed =
            std::ranges::count_if(quests, [](const auto& quest) { return quest->isCompleted(); }))
        return std::to_string(completed);
    return gameManager()->questModel()->isAnyQuestExpired() ? "!" : "";
}

}

QuestBadgeView::QuestBadgeView()
{
    board_ = addChild(make<AnimationContainer>(MovieClipAsset::PackCommon(), false, true, "quest_tablet"));
    // The pivot in the middle lets the board jump around its centre. The equal position keeps its
    // top left corner at the origin of this view.
    board_->setPivot(px(BOARD_WIDTH / 2), px(BOARD_HEIGHT / 2));
    board_->setPosition(board_->pivotX(), board_->pivotY());
    onTouch(this, TouchPhase::ended, {this, &QuestBadgeView::openQuests});
    // Stays untouchable until playBoard() starts the entrance.
    setTouchable(false);
    setHandCursor(true);

    QuestModel* model = gameManager()->questModel();
    model->addEventListener(QuestModel::QUEST_COMPLETE, {this, &QuestBadgeView::onQuestComplete});
    model->addEventListener(QuestModel::CLEAN_RESERVED_PROGRESS, {this, &QuestBadgeView::pulse});
}

QuestBadgeView::~QuestBadgeView() = default;

double QuestBadgeView::height() const
{
    return px(BOARD_HEIGHT) * scaleY();
}

// While the last screen closes, a new one waits in the queue.
void QuestBadgeView::openQuests()
{
    // The reference is weak, so it is null once the last screen is gone, and a tap then opens a
    // new one.
    if (questsScreen_ && !questsScreen_->isClosing())
        return;
    const auto screen = make<QuestsScreen>();
    questsScreen_ = screen;
    DialogsManager::addDialog(screen);
}

void QuestBadgeView::show(double delay)
{
    if (isShowing_) {
        // setAlertSign() would stop a running animation and snap the sign to full size, so a sign
        // in motion is left alone.
        if (!alertSign_ || !animationClock.hasTweens(alertSign_))
            setAlertSign(alertText(), 0.2);
        return;
    }
    isShowing_ = true;
    setAlertSign(alertText(), 1.2);
    playBoard(delay, false);
    gameManager()->questModel()->cleanReservedProgress(delay + 0.8);
}

void QuestBadgeView::hide(double delay)
{
    setAlertSign("", 0);
    setTouchable(false);
    // Only a button that was showing plays backwards, so a repeated hide() does not replay the
    // exit.
    if (std::exchange(isShowing_, false))
        playBoard(delay, true);
}

void QuestBadgeView::playBoard(double delay, bool reverse)
{
    // Only the latest request counts: a hide() soon after a show() replaces a start that is still
    // waiting.
    animationClock.cancel(pendingPlay_);
    pendingPlay_ = animationClock.delayedCall(delay, {this, [this, reverse] {
        pendingPlay_ = 0;
        // Touch is enabled when the entrance starts, not when it ends.
        setTouchable(!reverse);
        board_->setReverse(reverse);
        board_->play();
    }});
}

bool QuestBadgeView::isReadyForJumping() const
{
    const Clip* clip = board_->currentClip();
    // During the delay the clip is not playing yet, so pendingPlay_ has to be checked as well.
    return isShowing_ && !pendingPlay_ && !(clip && clip->playing());
}

void QuestBadgeView::setAlertSign(const std::string& text, double delay)
{
    if (AlertSignView* sign = alertSign_) {
        // Has to come first, or a running animation would keep changing the scale that is set or
        // tested below.
        animationClock.removeTweens(sign);
        if (!text.empty()) {
            sign->setScale(1);
            sign->setText(text);
        } else if (sign->scaleY() > 0) {
            EffectsManager::scaleJumpDisappear(sign, 0.6, delay, {sign, &View::destroy});
        } else { // it has not popped in yet
            sign->destroy();
        }
    } else if (!text.empty()) {
        alertSign_ = addChild(make<AlertSignView>(text));
        alertSign_->setPosition(px(172), px(86));
        alertSign_->setTouchable(false);
        EffectsManager::scaleJump(alertSign_, 0.8, true, delay);
    }
}

void QuestBadgeView::onQuestComplete()
{
    // A hidden button needs no update, because show() works out the text again.
    if (isShowing_)
        setAlertSign(alertText(), 0.5);
}

void QuestBadgeView::pulse(std::int32_t count)
{
    if (!isShowing_)
        return;
    // Ends a jump that is still running before the new one starts.
    EffectsManager::removeJump(board_);
    EffectsManager::jump(
        board_, {.count = count, .maxScale = 1.1, .timeIn = 0.07, .timeOut = 0.04, .brightness = 1.8});
}
