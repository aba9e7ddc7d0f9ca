/*
 * Runs the bar as a cycle between counting down and ready. handleTimer() is the hub: the
 * constructor, the timer and the app's return from the background all call it, and it derives the
 * display from the time left on the server's clock. At zero, showReady() stops the timer. A tap
 * then makes takeBonus() pay, move the due time on, undo the ready effects and restart the timer,
 * whose next tick shows the countdown again.
 */
#include "game/features/lobby/CashBonusProgress.h"

#include "game/Game.h"
#include "game/analytics/sessionEvents.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/Fonts.h"
#include "game/assets/SoundAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/lobby/CashBonusFill.h"
#include "game/features/rewards/CollectCommodityItem.h"
#include "game/features/rewards/UpdateLobbyBarsTrueValue.h"
#include "game/models/PeriodicBonusManager.h"
#include "game/models/Player.h"
#include "game/models/collections/CollectionEffects.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ConnectionManager.h"
#include "game/net/TimeService.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/PushData.h"
#include "game/session/ShowNoConnectionDialog.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/effects/ParticleExplosion.h"

namespace {

using std::numbers::pi;

// Design pixels (720p)
constexpr double frameWidth = 380, frameHeight = 88, frameTop = 25, frameEdge = 12.5;
constexpr int TIMER_INTERVAL = 100;

Ref<Image> plate(std::string_view name, const Rect& grid)
{
    auto image = UIConstructor::panel(name, frameWidth, frameHeight, grid);
    image->setY(frameTop * pxScale());
    return image;
}

TextFormat timerFormat()
{
    const double scale = pxScale() * Label::devicePixels();
    return {.font = Fonts::WALRUS_BOLD,
        .size = 48 * pxScale(),
        .hAlign = HAlign::left,
        .effects = {{.color = BLACK, .blur = 3.3 * scale, .strength = 6 * scale}},
        .evenDigits = true};
}

PeriodicBonusManager& bonus()
{
    return *gameManager()->periodicBonusManager();
}

std::int64_t remainingMs()
{
    return std::max<std::int64_t>(bonus().nextTakeTime() - TimeService::serverTimeMs(), 0);
}

/// Applies the cash bonus of the tournament's collection, rounding up.
std::int32_t withCollectionBonus(std::int64_t quantity)
{
    const CollectionEffects* effects = gameManager()->tournamentData()->collectionEffects();
    const int percent = 100 + (effects ? effects->cashBonusPercentMod : 0);
    // Adding 99 before the division rounds up: 25 with 10 percent extra gives (2750 + 99) / 100 =
    // 28, while 100 gives exactly 110.
    return std::int32_t((quantity * percent + 99) / 100);
}

}

CashBonusProgress::CashBonusProgress() : fill_(make<CashBonusFill>())
{
    init();
    handleTimer();
}

CashBonusProgress::~CashBonusProgress() = default;

void CashBonusProgress::init()
{
    addChild(plate("controls/cash_bar_back", {23, 22, 1, 1}));
    fill_->setPosition(frameEdge * pxScale(), (frameTop + frameEdge) * pxScale());
    addChild(fill_);

    auto face = make<View>();
    face->addChild(plate("controls/cash_bar_frame", {23, 23, 2, 2}));
    auto title = face->addChild(make<Image>(commonTexture("controls/cash_bonus_title")));
    title->setX((frameWidth * pxScale() - title->width()) / 2);
    progressButton_ = addChild(make<Button>(face));
    // The fill is not part of the button, so a frame that shrank when pressed would no longer fit
    // around it.
    progressButton_->setScaleWhenDown(1);
    progressButton_->setHandCursor(true);
    progressButton_->addEventListener(TRIGGERED, {this, &CashBonusProgress::takeBonus});
    progressButton_->validate();

    timerLabel_ = addChild(make<Label>("", timerFormat(), 220 * pxScale(), 60 * pxScale()));
    // The label lies above the button and must let taps through.
    timerLabel_->setTouchable(false);
    timerLabel_->setY((frameTop + frameHeight / 2 - 25) * pxScale());
}

void CashBonusProgress::dispose()
{
    // The listener and the timer would otherwise go on calling a disposed view.
    Game::removeEventListener(Game::ACTIVATED, {this, &CashBonusProgress::handleTimer});
    timers.stop(timer_);
    EffectsManager::removeJump(timerLabel_);
    View::dispose();
}

void CashBonusProgress::handleTimer()
{
    // While the app is in the background, a tick changes nothing on the bar and only arranges a
    // call for the app's return.
    if (gameManager()->deactivated())
        return Game::addEventListener(Game::ACTIVATED, {this, &CashBonusProgress::handleTimer});
    Game::removeEventListener(Game::ACTIVATED, {this, &CashBonusProgress::handleTimer});
    setVisible(bonus().hasBonus());
    if (!bonus().hasBonus())
        return;
    const std::int64_t remaining = remainingMs();
    if (remaining > 0)
        showCountdown(remaining);
    else
        showReady();
    // With an interval of an hour and 15 minutes left, this is 1 - 0.25 = 0.75. More time left
    // than one interval gives a negative ratio, which setProgress() raises to 0.
    fill_->setProgress(1 - double(remaining) / double(bonus().takeInterval()));
}

void CashBonusProgress::startTimer()
{
    // showCountdown() calls this on each tick, so a running timer must be left alone.
    if (!timers.running(timer_))
        timer_ = timers.start(TIMER_INTERVAL, {this, &CashBonusProgress::handleTimer});
}

void CashBonusProgress::showCountdown(std::int64_t milliseconds)
{
    startTimer();
    fill_->showFillViews(true);
    timerLabel_->setPivotX(0);
    // Fractions of a second are dropped: 59,999 ms shows as 00:59, and the last second as 00:00.
    timerLabel_->setText(
        StringUtils::formatTime(std::int32_t(milliseconds / 1000), "{1}:{2}:{3}", true, false, true));
    alignTimerLabel();
}

// Keeps the countdown in place unless it is noticeably off centre.
void CashBonusProgress::alignTimerLabel()
{
    // In a frame 380 wide, a text of 180 goes to x = 100. A text of 190 would go to 95, but 5 is
    // within the limit of 8, so the label stays. Once showReady() has moved the label, its x
    // differs from the stored one and it is placed anew.
    const double x = std::trunc((frameWidth * pxScale() - timerLabel_->textBounds().width) / 2);
    if (std::abs(x - oldTimerLabelX_) <= 8 && timerLabel_->x() == oldTimerLabelX_)
        return;
    timerLabel_->setX(x);
    oldTimerLabelX_ = x;
}

void CashBonusProgress::showReady()
{
    timers.stop(timer_);
    fill_->showFillViews(false);
    fill_->setPulsing(true);
    const double middle = timerLabel_->textBounds().width / 2;
    // Shifts x by as much as the pivot, so the text stays put: x = 100 with a width of 180 becomes
    // x = 190 with the pivot at 90.
    timerLabel_->setX(timerLabel_->x() - timerLabel_->pivotX() + middle);
    timerLabel_->setPivotX(middle);
    // The text changes at the narrowest point of a flip. The label starts to jump only when it is
    // back at full width.
    animationClock.tween(timerLabel_, 0.3, Ease::inBack)
        .to(SCALE_X, 0.3)
        .onComplete({this, &CashBonusProgress::changeTimerLabelToReady})
        .then(0.3, Ease::outBack)
        .to(SCALE_X, 1)
        .onComplete({this, [this] {
        EffectsManager::jump(timerLabel_,
            {.count = 1000,
                .timeIn = 0.12,
                .timeOut = 0.12,
                .delay = 1.3,
                .delayCount = 2,
                .brightness = 1.3});
    }});
}

void CashBonusProgress::changeTimerLabelToReady()
{
    timerLabel_->setText("READY!");
    const double width = timerLabel_->textBounds().width;
    timerLabel_->setPivotX(width / 2);
    // The half widths cancel out, so the label's centre is at 380 / 2 + 6 = 196 design pixels,
    // however wide the text is.
    timerLabel_->setX(width / 2 + (frameWidth * pxScale() - width) / 2 + 6 * pxScale());
}

void CashBonusProgress::stopReady()
{
    fill_->setPulsing(false);
    EffectsManager::removeJump(timerLabel_);
    // A tap may come during the flip. Its remaining steps would still write the ready text, and
    // the scale would stay at a value in between.
    animationClock.removeTweens(timerLabel_);
    timerLabel_->setScaleX(1);
}

void CashBonusProgress::takeBonus()
{
    Player* player = Player::current();
    if (!player) {
        make<ShowNoConnectionDialog>(DDNAReconnectShownEvent::OTHER, "CashBonusProgress.takeBonus no Player")
            ->execute();
        return;
    }
    if (remainingMs() > 0 && !DEBUG_MODE)
        return;
    // The due time is set first because scheduleNotification() reads it from the player, and
    // bonus() takes it over below. From then on a second tap finds time left and returns.
    player->setNextPeriodicTimeValue(TimeService::serverTimeMs() + bonus().takeInterval());
    grantPrizes();
    SoundManager::instance()->playSfx(SoundAsset::CashBonus());
    make<UpdateLobbyBarsTrueValue>(1.5)->execute();
    scheduleNotification();
    ConnectionManager::instance()->sendPlayerUpdateMessage();
    bonus().setNextTakeTime(player->nextPeriodicTimeValue());
    stopReady();
    playParticleEffect();
    startTimer();
    if (DEBUG_MODE)
        debugSoonDueAgain();
}

void CashBonusProgress::grantPrizes()
{
    for (const auto& prize : bonus().prizes()) {
        auto item = prize->clone();
        // The quantity is set on a clone, because changing the configured prize would add the
        // percentage again at each collection.
        item->quantity = withCollectionBonus(prize->quantity);
        auto grant = make<CollectCommodityItem>(item, "cashBonus", nullptr, false);
        // takeBonus() sends one update after all the prizes, so the single grants do not send
        // their own.
        grant->setDoNotSendPlayerUpdate(true);
        grant->execute();
    }
}

void CashBonusProgress::scheduleNotification()
{
    PlatformServices::interceptor()->sendLocalNotification(gameManager()->pushData()->getCashBonusPush(),
        Player::current()->nextPeriodicTimeValue() / 1000, PushData::PUSH_TITLE);
}

Ref<ParticleExplosion> CashBonusProgress::createCoins()
{
    auto coins = make<ParticleExplosion>(
        AtlasAsset::CommonAtlas(), std::vector<std::string>{"icons/cash_1", "icons/cash_2"});
    coins->setProperties({.speed = 17, .scaleSpeed = -0.0025, .randomMultiplier = 0.4});
    coins->setAccelerationProperties(-0.35);
    coins->speedAccelerationEasingSpeed = 0.015;
    coins->speedAccelerationMin = -2;
    coins->speedAccelerationMax = -0.1;
    coins->setFineProperties({.startScale = 0.6,
        .startScaleRandomMultiplier = 0.7,
        .fastParticlesRatio = 0.4,
        .fastRandomMultiplier = 1.5,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0});
    coins->setDirectionAngleProperties({.speed = 0.02, .amplitude = 10, .randomMultiplier = 0.1});
    coins->gravityAcceleration = 0.07;
    coins->skewAplitude = 0.2;
    coins->skewTweensDelay = 1000;
    coins->lifetime = 5000;
    coins->scaleSpeedRandomAmplitude = 0.005;
    coins->scaleMin = 0.75;
    coins->scaleMax = 2.5;
    coins->setEmitDirectionAngleProperties(1, -pi / 2, 2 * pi / 3);
    coins->startXAmplitude = 200;
    coins->setPlayProperties(750, 140, 90);
    return coins;
}

void CashBonusProgress::playParticleEffect()
{
    const Ref<ParticleExplosion> coins = createCoins();
    coins->setPosition(83 * pxScale(), 10 * pxScale());
    const double width = std::trunc(1.3 * layoutHelper()->stageWidth());
    const double height = std::trunc(1.6 * layoutHelper()->stageHeight());
    coins->boundsRect = Rect{coins->x() - width / 2, coins->y() - height, width, height + 150};
    coins->addEventListener(COMPLETE, {coins, &View::removeFromParent});
    addChildAt(coins, 0);
    coins->start();
}

void CashBonusProgress::debugSoonDueAgain()
{
    const auto dueIn = [](std::int64_t milliseconds) {
        bonus().setTakeInterval(milliseconds);
        bonus().setNextTakeTime(TimeService::serverTimeMs() + milliseconds);
        if (Player* player = Player::current())
            player->setNextPeriodicTimeValue(bonus().nextTakeTime());
    };
    // The countdown first starts at half an hour, and after 4 seconds it jumps to 2 seconds. The
    // interval changes along with the due time, so the fill starts from empty both times.
    dueIn(1'800'000);
    animationClock.delayedCall(4, {this, [dueIn] { dueIn(2000); }});
}
