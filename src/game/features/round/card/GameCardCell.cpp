#include "game/features/round/card/GameCardCell.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/round/GameScreenController.h"
#include "game/features/round/card/CellDaubEffect.h"
#include "game/features/round/card/CellPowerupIcon.h"
#include "game/features/round/card/DaubHintAnimationSynchronizer.h"
#include "game/features/round/card/DaubMark.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/round/card/MagicDaubView.h"
#include "game/features/round/card/X2DaubFlame.h"
#include "game/logging/sosTrace.h"
#include "game/models/GameHintsManager.h"
#include "game/models/game/GameData.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/skinning/SkinningCardData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "runtime/core/time.h"

namespace {

// A wrong mark blinks and then disappears.
constexpr double WRONG_MARK_TIME = 0.8;
constexpr double BLINK_TIME = 0.13;
constexpr int BLINK_STEPS = 5;

const GameData& gameData()
{
    return *gameManager()->gameData();
}

XTextFieldStyle minigameTextStyle(std::int32_t type)
{
    const auto style = [](Color color, Color edge) {
        return XTextFieldStyle::getWalrus(32, color).setShadow(1.2, edge).setStroke(0.25, edge);
    };
    switch (type) {
    case protocol::SCRATCH_LOW:
        return style(0xbaff00, 0x257000);
    case protocol::SCRATCH_HIGH:
        return style(0xe3b8ff, 0x4d018d);
    case protocol::SPIN_5:
    case protocol::SPIN_10:
    case protocol::SPIN_25:
    case protocol::SPIN_50:
        return style(0xfff600, 0xd00019);
    default:
        sosTrace("Could not find style for minigame type " + std::to_string(type), SOSLog::ERROR);
        return style(WHITE, 0xc70009);
    }
}

}

GameCardCell::GameCardCell(int index, std::uint32_t number, GameCard* card)
    : index_(index), number_(number), card_(card)
{
}

GameCardCell::~GameCardCell() = default;

void GameCardCell::dispose()
{
    dropCallbacks();
    removeDaubHintAnimation();
    for (const Ref<View>& view : {Ref<View>(numberLabel_), Ref<View>(mark_), Ref<View>(powerupIcon_),
             Ref<View>(magicDaub_), Ref<View>(x2Flame_)})
        if (view)
            view->destroy();
    numberLabel_ = nullptr;
    mark_ = nullptr;
    powerupIcon_ = nullptr;
    magicDaub_ = nullptr;
    x2Flame_ = nullptr;
}

void GameCardCell::setCellSize(const Rect& area, Point numberShift)
{
    area_ = area;
    numberShift_ = numberShift;
    placeNumber();
    placeHint();
    if (mark_)
        mark_->place();
    if (powerupIcon_)
        powerupIcon_->place();
    if (magicDaub_)
        magicDaub_->place();
    if (x2Flame_)
        x2Flame_->setPosition(middle().x, middle().y);
}

void GameCardCell::createCellNumber(bool disposePrevious, bool markedStyle)
{
    if (numberLabel_ && !disposePrevious)
        return;
    if (numberLabel_)
        numberLabel_->destroy();
    numberLabel_ = make<XTextField>(area_.width, area_.height,
        markedStyle ? card_->dauberSkin()->markedCellTextStyle() : card_->cardSkin()->cellTextStyle(),
        std::to_string(number_));
    numberLabel_->setVisible(!x2Flame_);
    card_->cellLayerTextFields()->addChild(numberLabel_);
    placeNumber();
}

void GameCardCell::placeNumber()
{
    if (!numberLabel_)
        return;
    numberLabel_->setSize(area_.width, area_.height);
    numberLabel_->centerPivot();
    numberLabel_->setPosition(middle().x + numberShift_.x, middle().y + numberShift_.y);
}

void GameCardCell::setMarked(bool marked)
{
    if (marked == marked_)
        return;
    marked_ = marked;
    animationClock.cancel(blink_);
    createCellNumber(true, marked);
    showMark(marked);
}

void GameCardCell::showMark(bool shown, bool animate)
{
    if (shown == bool(mark_))
        return;
    if (!shown)
        return std::exchange(mark_, nullptr)->destroy();
    mark_ = make<DaubMark>(card_, this);
    if (animate && numberLabel_->stage())
        mark_->stamp();
    else
        mark_->showInstantly();
}

void GameCardCell::disableMarked()
{
    if (!marked_)
        return;
    animationClock.cancel(blink_);
    blink_ = animationClock.delayedCall(WRONG_MARK_TIME, {this, [this] { blinkMark(1); }});
}

void GameCardCell::blinkMark(int step)
{
    const bool shown = step % 2 == 0;
    createCellNumber(true, shown);
    showMark(shown, false);
    if (step == BLINK_STEPS)
        marked_ = false;
    else
        blink_ = animationClock.delayedCall(BLINK_TIME, {this, [this, step] { blinkMark(step + 1); }});
}

void GameCardCell::addCash(double holdUpDelay, const std::string& tweenStyle)
{
    addPowerup(Powerup::CASH, gameData().cashPowerupQuantity(), holdUpDelay, tweenStyle);
}

void GameCardCell::addPoints(double holdUpDelay, const std::string& tweenStyle)
{
    addPowerup(Powerup::SCORE, gameData().pointPowerupQuantity(), holdUpDelay, tweenStyle);
}

void GameCardCell::addXP(double holdUpDelay, const std::string& tweenStyle)
{
    addPowerup(Powerup::XP, gameData().xpPowerupQuantity(), holdUpDelay, tweenStyle);
}

void GameCardCell::addX2(double holdUpDelay, const std::string& tweenStyle)
{
    addPowerup(Powerup::X2, 0, holdUpDelay, tweenStyle);
}

void GameCardCell::addInstantBingo(double holdUpDelay, const std::string& tweenStyle)
{
    addPowerup(Powerup::INSTABINGO, 0, holdUpDelay, tweenStyle);
}

void GameCardCell::addMinigame(
    double holdUpDelay, const std::string& tweenStyle, const Minigame& minigameDrop)
{
    minigameDrop_ = minigameDrop;
    addPowerup(Powerup::MINIGAME, 0, holdUpDelay, tweenStyle);
}

void GameCardCell::addPowerup(
    const std::string& powerup, std::uint32_t quantity, double holdUpDelay, const std::string& tweenStyle)
{
    activePowerup_ = powerup;
    powerupQuantity_ = std::int32_t(quantity);
    powerupIcon_ = make<CellPowerupIcon>(card_, this);
    powerupIcon_->appear(holdUpDelay, tweenStyle);
}

void GameCardCell::addMagicDaub()
{
    activePowerup_ = Powerup::DAUB;
    daubed_ = marked_ = true;
    removeDaubHintAnimation();
    magicDaub_ = make<MagicDaubView>(card_, this);
    magicDaub_->appear();
}

void GameCardCell::daub()
{
    daubed_ = true;
    removeDaubHintAnimation();
    if (activePowerup_ == Powerup::X2)
        return collectX2();
    if (activePowerup_ == Powerup::INSTABINGO)
        return;
    if (!activePowerup_.empty())
        return collectPowerup();
    const bool x2 = card_->isX2Active();
    CellDaubEffect::showCurrent(card_->cellLayerAnimations(), x2, middle().x, middle().y);
    popText("+" + std::to_string(gameData().daubXP() * (x2 ? 2 : 1)) + " XP",
        x2 ? XTextFieldStyle::CellDaubFlyUpXP_X2 : card_->dauberSkin()->cellDaubFlyUpXPStyle(), 0.06);
}

void GameCardCell::collectPowerup()
{
    if (!powerupIcon_)
        return;
    std::exchange(powerupIcon_, nullptr)->collect();

    std::int32_t amount = powerupQuantity_ * (card_->isX2Active() ? 2 : 1);
    std::string word = " XP";
    XTextFieldStyle style = XTextFieldStyle::CellFlyUpXP;
    if (activePowerup_ == Powerup::CASH) {
        word = " Cash";
        style = XTextFieldStyle::CellFlyUpCash;
    } else if (activePowerup_ == Powerup::SCORE) {
        word = amount <= 1 ? " Point" : " Points";
        style = XTextFieldStyle::CellFlyUpScore;
    } else if (activePowerup_ == Powerup::MINIGAME) {
        amount = minigameDrop_.quantity; // x2 does not apply
        word = " " + minigameDrop_.getDropString() + (amount > 1 ? "s" : "");
        style = minigameTextStyle(minigameDrop_.type);
    }
    popText(StringUtils::upperCase("+" + (amount > 0 ? std::to_string(amount) : "") + word), style, 0.7);
}

void GameCardCell::popText(const std::string& text, const XTextFieldStyle& style, double delay)
{
    auto label = make<XTextField>(290 * pxScale(), 50 * pxScale(), style, text);
    label->setTouchable(false);
    label->centerPivot();
    label->setPosition(middle().x, area_.y + 0.05 * area_.height);
    label->setScaleY(0);
    card_->topLayerAnimations()->addChild(label);
    animationClock.tween(label, 0.77, Ease::out).to(Y, label->y() - 28 * pxScale()).after(delay);
    animationClock.tween(label, 0.15, Ease::outBack)
        .to(SCALE_Y, 1)
        .after(delay)
        .then(0.1, Ease::out)
        .to(SCALE_X, 1.12)
        .to(SCALE_Y, 1.12)
        .after(0.6)
        .then(0.07, Ease::in)
        .to(SCALE_Y, 0)
        .onComplete({label, &View::destroy});
}

void GameCardCell::collectX2()
{
    numberLabel_->setVisible(false);
    if (powerupIcon_)
        std::exchange(powerupIcon_, nullptr)->destroy();
    if (x2Flame_)
        x2Flame_->destroy();
    x2Flame_ = make<X2DaubFlame>();
    x2Flame_->setPosition(middle().x, middle().y);
    card_->topLayerAnimations()->addChild(x2Flame_);
    x2FinishTime_ = card_->gameScreenController()->getX2FinishTime(card_->index());
    animationClock.cancel(burning_);
    burning_ = animationClock.everyFrame({this, &GameCardCell::burnDown});
}

void GameCardCell::burnDown()
{
    const std::int64_t left = x2FinishTime_ - uptime();
    if (left > 0)
        x2Flame_->setAnimationScale(0.6 + 0.4 * double(left) / gameData().x2TimeMs());
    else
        extinguish();
}

void GameCardCell::extinguish()
{
    animationClock.cancel(burning_);
    std::exchange(x2Flame_, nullptr)->destroy();
    numberLabel_->setVisible(true);
}

void GameCardCell::playDaubHintAnimation()
{
    const GameHintsManager& hints = *gameManager()->gameHintsManager();
    if (!daubHint_) {
        daubHint_ = make<AnimationContainer>(MovieClipAsset::PackBase(), false, true, "daub_hint");
        daubHint_->setTouchable(false);
        daubHint_->dispatchOnCompleteTimeline = true;
        daubHint_->setRepeatCount(hints.cellAnimationRepeatCount());
        daubHint_->setAlpha(hints.cellHintAlpha());
        daubHint_->addEventListener(View::COMPLETE, {this, &GameCardCell::removeDaubHintAnimation});
        card_->cellLayerAnimations()->addChild(daubHint_);
        placeHint();
    }
    daubHint_->stop();
    DaubHintAnimationSynchronizer::registerDaubHintSynchroneTarget(daubHint_);
}

void GameCardCell::placeHint()
{
    if (daubHint_)
        daubHint_->setPosition(middle().x - std::floor(129.7 * pxScale() / 2) + 2 * pxScale(),
            middle().y - std::floor(130.15 * pxScale() / 2) + 2 * pxScale());
}

void GameCardCell::removeDaubHintAnimation()
{
    if (!daubHint_)
        return;
    const auto hint = std::exchange(daubHint_, nullptr);
    DaubHintAnimationSynchronizer::unRegisterDaubHintSynchroneSource(hint);
    hint->destroy();
}

void GameCardCell::changeStyleTextures(bool toX2)
{
    if (mark_)
        mark_->refresh(toX2);
    if (magicDaub_)
        magicDaub_->refresh(toX2);
}

void GameCardCell::refreshSkinTextures()
{
    changeStyleTextures(card_->isX2Active());
    if (!magicDaub_)
        createCellNumber(true, marked_);
    if (x2Flame_)
        x2Flame_->refreshSkinTextures();
}
