#include "game/features/quests/QuestRenderer.h"

#include "game/Constants.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/features/offers/SaleBadgeView.h"
#include "game/features/quests/QuestCountdownView.h"
#include "game/features/quests/QuestRewardView.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/quests/questCardParts.h"
#include "game/features/round/GameScreen.h"
#include "game/models/offers/OfferBadgeType.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestStyle.h"
#include "game/models/quests/QuestType.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/TimeService.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/bars/Scale9ProgressBar.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/core/time.h"

using namespace questCard;

namespace {

constexpr Color EMPTY_BACKGROUND = 0x9D9D9D, EMPTY_FILL = 0xA0A0A0;

// Design pixels from the card's centre
constexpr double COUNTDOWN_Y = -187, DESCRIPTION_Y = -99, REWARD_Y = 79, PROGRESS_Y = 236, CLAIM_Y = 226;
constexpr double COMPLETED_LIFT = 12; // how much higher the objective and the reward are on a completed card
constexpr double PROGRESS_WIDTH = 252, RIBBON_WIDTH = 380;
// How far the parts move when the card appears
constexpr double TITLE_DROP = 70, PART_DROP = 30;

constexpr double COUNT_UP_TIME = 0.6;
constexpr std::int64_t DOUBLE_TAP_MS = 200;

const char* titleOf(std::string_view type)
{
    return type == QuestType::EVENT_QUEST ? "EVENT QUEST"
        : type == QuestType::DAILY_QUEST  ? "DAILY QUEST"
        : type == QuestType::BONUS_QUEST  ? "BONUS QUEST"
                                          : "NO QUEST";
}

void slideDown(View* view, double distance, double delay)
{
    animationClock.tween(view, 0.25, Ease::outBack).to(Y, view->y() + px(distance)).after(delay);
}

void playFanfare()
{
    SoundManager* sounds = SoundManager::instance();
    sounds->lowerSoundtrack(0.25, 4.2);
    sounds->playSfx(SoundAsset::QuestComplete(), 0.65);
}

void hideFunCats()
{
    if (QuestsScreen* screen = QuestsScreen::current())
        screen->hideFunCats();
}

}

QuestRenderer::QuestRenderer(int index, std::string type, QuestBase* quest)
    : index_(index), type_(std::move(type)), quest_(quest)
{
}

QuestRenderer::~QuestRenderer() = default;

// Building

void QuestRenderer::initialize()
{
    addParts();
    addProgressBar();
    showInitialState();
    moveToStartPositions();
    onTouch(background_, TouchPhase::ended, {this, &QuestRenderer::onBackgroundTap});
    if (QuestModel::DEBUG_MODE || QuestsScreen::DEBUG_COLORIZE_QUESTS)
        addDebugGestures();
}

void QuestRenderer::addParts()
{
    const Color color = quest_ ? quest_->style()->backgroundColor : EMPTY_BACKGROUND;
    background_ = addOuterFrame(this);
    backgroundColored_ = addInnerBackground(this, color);
    title_ = addTitle(this, titleOf(type_));

    descriptionBg_ = addPlate(this, "quests/bordered_gray_bg", areaAround({0, DESCRIPTION_Y}, 252, 102));
    description_ = addLabel(this, outlined(27), areaAround({0, DESCRIPTION_Y}, 232, 90),
        quest_ ? quest_->targetString() : Constants::NO_MORE_QUESTS_FOR_TODAY);
    description_->setHtml(true);
    description_->setWordWrap(true);

    rewardContainer_ = addChild(make<QuestRewardView>(quest_ ? quest_->reward() : nullptr, color));
    rewardContainer_->setY(px(REWARD_Y));
    countdown_ = addChild(make<QuestCountdownView>());
    countdown_->setY(px(COUNTDOWN_Y));
}

void QuestRenderer::addProgressBar()
{
    const Texture glass = commonTexture("quests/progress_glass");
    const Texture fill = commonTexture("quests/progress_fill");
    const Rect fillGrid = ResizeUtils::getScaledRect(18, 0, 2, 0);
    const double width = px(PROGRESS_WIDTH), gap = px(4);
    progressBar_ = addChild(make<Scale9ProgressBar>(
        glass, ResizeUtils::getScaledRect(22, 0, 2, 0), fill, fillGrid, width, gap, gap, gap, false, true));
    progressBar_->setBackgroundImage(fill, fillGrid, width - 2 * gap, BLACK, 0.2);
    progressBar_->setProperties(quest_ ? quest_->style()->progressColor : EMPTY_FILL);
    progressBar_->setLabel(outlined(24));
    progressBar_->setPivot(width / 2, glass.height() / 2);
    progressBar_->setY(px(PROGRESS_Y));
    progressBar_->setTouchable(false);
}

void QuestRenderer::showInitialState()
{
    if (!quest_) {
        const std::int64_t tournamentEnd = gameManager()->tournamentData()->endsAtSeconds();
        if (type_ == QuestType::DAILY_QUEST && tournamentEnd > TimeService::serverTime())
            countdown_->start(tournamentEnd);
    } else if (quest_->isCompleted(true)) {
        changeToCompleteViews(false);
    } else {
        countdown_->start(quest_->timeEnd());
        const int shown = quest_->getProgress() - quest_->reservedProgress();
        setProgressBar(shown, 0);
        setProgressLabel(shown);
    }
}

/// Places the parts where tweenAppear() starts to move them.
void QuestRenderer::moveToStartPositions()
{
    title_->setY(title_->y() - px(TITLE_DROP));
    for (View* part :
        std::initializer_list<View*>{descriptionBg_, description_, rewardContainer_, progressBar_, ribbon_})
        if (part)
            part->setY(part->y() - px(PART_DROP));
    if (completedLabel_) {
        completedLabel_->setScaleX(1.5);
        completedLabel_->setScaleY(0);
        claimButton_->setScale(0);
    }
}

// Appearing

void QuestRenderer::tweenAppear(double delay, bool withNewBadge)
{
    validate();
    slideDown(title_, TITLE_DROP, delay + 0.2);
    countdown_->tweenAppear(delay);
    slideDown(descriptionBg_, PART_DROP, delay + 0.08);
    slideDown(description_, PART_DROP, delay + 0.08);
    slideDown(rewardContainer_, PART_DROP, delay + 0.05);
    if (progressBar_) {
        slideDown(progressBar_, PART_DROP, delay);
    } else {
        slideDown(ribbon_, PART_DROP, delay);
        animationClock.tween(ribbon_, 0.25, Ease::outBack).to(WIDTH, px(RIBBON_WIDTH)).after(delay);
        animationClock.tween(completedLabel_, 0.2, Ease::outBack)
            .to(SCALE_X, 1)
            .to(SCALE_Y, 1)
            .after(delay + 0.1);
        EffectsManager::scaleJumpAppearBase(claimButton_, 1, 0.75, delay, 0.9);
    }
    animationClock.delayedCall(delay + 0.38, {this, &QuestRenderer::showReservedProgress});
    if (quest_ && withNewBadge)
        showNewBadge(delay + 1.1);
}

void QuestRenderer::showNewBadge(double delay)
{
    AtlasAsset* atlas = AtlasAsset::ScratchCardAtlas();
    if (!atlas->loaded()) // in a player's first session, it loads after the lobby has opened
        return;
    SaleBadgeView* badge =
        addChild(make<SaleBadgeView>(SaleBadgeView::TYPE_SMALL_BORDERED, OfferBadgeType::defaultTable(), 0,
            atlas->getTexture("offers/badge_bordered_red"), "NEW", nullptr, 0.545));
    badge->setPosition(cardWidth() / 2, -cardHeight() / 2 + px(2));
    badge->setTouchable(false);
    badge->showAppear(delay);
    badge->showJump(toInt32((delay + 2) * 1000), 3, 4000);
}

void QuestRenderer::setProgressLabel(int value)
{
    if (progressBar_)
        progressBar_->setLabelText(
            std::to_string(std::min(value, quest_->goal())) + "/" + std::to_string(quest_->goal()));
}

void QuestRenderer::setProgressBar(int value, double seconds)
{
    progressBar_->animateValues(
        quest_->goal() > 0 ? std::min(1.0, double(value) / quest_->goal()) : 0, seconds);
}

void QuestRenderer::showReservedProgress()
{
    if (!quest_ || !progressBar_ || isHiding_ || quest_->reservedProgress() <= 0)
        return;
    const int progress = std::min(quest_->getProgress(), quest_->goal());
    setProgressBar(progress, COUNT_UP_TIME);
    EffectsManager::animateIntHelper(quest_->getProgress() - quest_->reservedProgress(), progress,
        {this, &QuestRenderer::setProgressLabel}, COUNT_UP_TIME);
    quest_->cleanReservedProgress();
    if (quest_->isCompleted()) {
        showComplete(COUNT_UP_TIME);
        playFanfare();
    }
}

void QuestRenderer::clean()
{
    if (countdown_)
        countdown_->stop();
}

// Completing and claiming

void QuestRenderer::showComplete(double delay)
{
    animationClock.removeTweens(this);
    clean();
    if (const GameScreen* screen = GameScreen::current())
        EffectsManager::showFullscreenSplash(screen->frontLayer(), 0.5, delay + 0.05);
    createEffectImages();
    animationClock.tween(effectBg_, 0.05).to(ALPHA, 1).after(delay);
    animationClock.tween(effectPuffImage_, 0.15, Ease::out)
        .to(WIDTH, px(800))
        .to(HEIGHT, px(280))
        .after(delay + 0.15)
        .then(0.1)
        .to(WIDTH, px(300))
        .to(HEIGHT, 0);
    collapse(this, delay, 0.03, 0.07)
        .onComplete({this, [this] { changeToCompleteViews(true); }})
        .then(1, Ease::outElastic)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1);
}

void QuestRenderer::createEffectImages()
{
    if (effectBg_)
        return;
    effectBg_ = addOuterFrame(this);
    effectBg_->setAlpha(0);
    effectPuffImage_ = addIcon(this, "effects/snowflake_2", {0, COUNTDOWN_Y}, 0);
}

void QuestRenderer::changeToCompleteViews(bool withEffects)
{
    if (claimButton_)
        return;
    descriptionBg_->setVisible(false);
    description_->setY(px(DESCRIPTION_Y - COMPLETED_LIFT / 2));
    rewardContainer_->setY(px(REWARD_Y - COMPLETED_LIFT));
    std::exchange(progressBar_, nullptr)->destroy();
    countdown_->hideClock();

    claimButton_ = addChild(make<XButton>(XButtonStyle::GreenButton, "CLAIM"));
    claimButton_->centerPivot();
    claimButton_->setY(px(CLAIM_Y));
    claimButton_->addEventListener(TRIGGERED, {this, &QuestRenderer::claim});
    if (withEffects)
        showConfetti();

    ribbon_ = addIcon(this, "quests/red_ribbon", {0, COUNTDOWN_Y + 6});
    ribbon_->setScale9Grid(Rect{ribbon_->texture().width() / 2 - px(1), 0, px(2), 0});
    ribbon_->setWidth(0);
    completedLabel_ = addLabel(this, outlined(40), areaAround({0, COUNTDOWN_Y}, 310, 64), "COMPLETED");

    if (withEffects) {
        raise(effectPuffImage_);
        animationClock.tween(effectBg_, 0.55).to(ALPHA, 0);
        EffectsManager::scaleJumpAppearBase(claimButton_, 1, 0.7, 0.3);
        animationClock.tween(ribbon_, 0.6, Ease::outElastic).to(WIDTH, px(RIBBON_WIDTH)).after(0.1);
    }
    dispatchEvent(QuestsScreen::EVENT_RENDERER_TO_TOP, index_, true);
}

void QuestRenderer::showConfetti()
{
    const Ref<ParticleExplosion> confetti = addChild(EffectsManager::getConfettiParticleExplosion());
    confetti->setY(px(COUNTDOWN_Y));
    confetti->setTouchable(false);
    confetti->play(400, 150, 110, 0);
    animationClock.delayedCall(0.6, {this, [this, confetti] {
        dispatchEvent(QuestsScreen::EVENT_COMPLETE_EXPLODE_TO_TOP, {index_, confetti}, true);
    }});
}

void QuestRenderer::claim()
{
    claimButton_->setTouchable(false);
    gameManager()->questModel()->claimQuestReward(quest_);
    hideFunCats();
}

void QuestRenderer::showClaimTweens(double delay, Callback<> onComplete)
{
    clean();
    createEffectImages();
    for (const View* view : std::initializer_list<View*>{ribbon_, claimButton_, effectBg_})
        if (view)
            animationClock.removeTweens(view); // the completion may still be playing
    if (claimButton_) {
        animationClock.tween(ribbon_, 0.4, Ease::inBack).to(WIDTH, 0).after(delay);
        EffectsManager::scaleJumpDisappear(claimButton_, 0.4, delay);
    }
    animationClock.tween(effectBg_, 0.4).to(ALPHA, 1).after(delay);
    effectPuffImage_->setWidth(px(700));
    effectPuffImage_->setHeight(0);
    animationClock.tween(effectPuffImage_, 0.2, Ease::out)
        .to(WIDTH, px(900))
        .to(HEIGHT, px(280))
        .after(delay + 0.05)
        .then(0.15, Ease::in)
        .to(WIDTH, px(600))
        .to(HEIGHT, 0);
    collapse(this, delay + 0.15, 0.07, 0.1).onComplete(std::move(onComplete));
}

void QuestRenderer::tweenShowTimesUp(double delay)
{
    rewardContainer_->tweenShowTimesUp(delay);
}

void QuestRenderer::onBackgroundTap()
{
    if (quest_ && !quest_->expired() && !quest_->isCompleted())
        backgroundTriggeredCallback();
}

// Developer gestures

void QuestRenderer::addDebugGestures()
{
    if (!QuestsScreen::DEBUG_COLORIZE_QUESTS) {
        onDebugDoubleTap(progressBar_, {this, &QuestRenderer::debugComplete});
        onDebugDoubleTap(countdown_->plaque(), {this, &QuestRenderer::debugExpire});
        return;
    }
    const auto stepOnTap = [this](View* view, void (QuestRenderer::*step)(bool), bool forward) {
        if (view && quest_)
            onTouch(
                view, TouchPhase::ended, {this, [=, this] { (this->*step)(forward); }}, Propagation::stop);
    };
    stepOnTap(progressBar_, &QuestRenderer::debugStepProgressColor, true);
    stepOnTap(countdown_->plaque(), &QuestRenderer::debugStepProgressColor, false);
    stepOnTap(rewardContainer_->plate(), &QuestRenderer::debugStepBackgroundColor, true);
    stepOnTap(descriptionBg_, &QuestRenderer::debugStepBackgroundColor, false);
}

void QuestRenderer::onDebugDoubleTap(View* view, Callback<> action)
{
    if (!view || !quest_)
        return;
    auto onTap = [action, lastTap = std::optional<std::int64_t>()]() mutable {
        if (const auto previous = std::exchange(lastTap, uptime());
            previous && uptime() - *previous < DOUBLE_TAP_MS)
            action();
    };
    onTouch(view, TouchPhase::ended, {this, std::move(onTap)}, Propagation::stop);
}

void QuestRenderer::debugComplete()
{
    if (quest_->isCompleted())
        return;
    quest_->updateProgress(quest_->goal() - quest_->getProgress());
    showComplete(0);
    hideFunCats();
}

void QuestRenderer::debugExpire()
{
    quest_->setTimeStart(TimeService::serverTime() - quest_->duration() - 1);
    countdown_->setFinishTime(quest_->timeEnd());
    gameManager()->questModel()->refreshQuests();
}

void QuestRenderer::debugStepBackgroundColor(bool forward)
{
    const Color color = gameManager()->questModel()->debugColors(type_).background.step(forward);
    backgroundColored_->setTint(color);
    rewardContainer_->setColor(color);
}

void QuestRenderer::debugStepProgressColor(bool forward)
{
    if (!progressBar_)
        return;
    progressBar_->setProperties(gameManager()->questModel()->debugColors(type_).progress.step(forward));
    progressBar_->animateValues(0.2 + 0.8 * randomDouble(), 0.3);
}
