#include "game/features/results/ChestAwardView.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/DelayCallUtils.h"
#include "game/core/LayoutHelper.h"
#include "game/features/chests/ChestPartsView.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/Clock.h"

namespace {

constexpr const char* BUNDLE = "ChestAwardView";
constexpr double DRUM_ROLL = 2; // seconds before the chest appears
constexpr double CHEST_SCALE = 0.78;

Ref<ParticleExplosion> burstStars()
{
    auto stars =
        make<ParticleExplosion>(AtlasAsset::LoadingAtlas(), "misc/white_star", std::vector<Color>(), 30);
    stars->setProperties({.maxEmitterRadius = int(70 * pxScale()),
        .speed = 3,
        .scaleSpeed = -0.02,
        .rotationSpeed = 0.07,
        .randomMultiplier = 1});
    stars->setFineProperties({.startScale = 1, .startScaleRandomMultiplier = 0.2});
    return stars;
}

/// Creates stars that drift towards the spot where the chest will appear.
Ref<ParticleExplosion> inwardStars()
{
    auto stars = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "icons/star", std::vector<Color>{WHITE});
    stars->setProperties({.maxEmitterRadius = int(80 * pxScale()),
        .speed = -0.1,
        .scaleSpeed = -0.018,
        .rotationSpeed = 0.01,
        .randomMultiplier = 0.7,
        .onlyPositiveDistance = true});
    stars->setFineProperties({.startScale = 0.2,
        .startScaleRandomMultiplier = 0.1,
        .fastParticlesRatio = 0.2,
        .fastRandomMultiplier = 1.6});
    stars->setAccelerationProperties(-0.02);
    stars->onlyPositiveSpeed = false;
    return stars;
}

Ref<View> emptyPlace(bool showAlertSign)
{
    auto place = make<View>();
    place->addChild(UIConstructor::icon("controls/chest/no_chest"));
    place->centerPivot();
    if (showAlertSign)
        place->addChild(UIConstructor::icon("controls/chest/no_slot_sign"))
            ->setPosition(77 * pxScale(), 57 * pxScale());
    return place;
}

}

ChestAwardView::ChestAwardView(Callback<> completeShowFunction)
    : completeShow_(std::move(completeShowFunction))
    , stars_(addChild(burstStars()))
    , waitingStars_(addChild(inwardStars()))
{
}

ChestAwardView::~ChestAwardView() = default;

void ChestAwardView::show(int winChestType, double delay, bool showAlertSign)
{
    winChestType_ = winChestType;
    showAlertSign_ = showAlertSign;
    if (winChestType)
        announce(delay);
    animationClock.delayedCall(delay, {this, &ChestAwardView::showChest});
}

void ChestAwardView::announce(double delay)
{
    waitingStars_->play(0, 20);
    if (showAlertSign_)
        return;
    const auto roll = animationClock.delayedCall(delay - DRUM_ROLL,
        {this, [] { SoundManager::instance()->playSfx(SoundAsset::RoundResultsChestsV3()); }});
    DelayCallUtils::add(roll, BUNDLE);
}

void ChestAwardView::showChest()
{
    const bool won = winChestType_ && !showAlertSign_;
    if (chest_)
        animationClock.tween(chest_, 0.1, Ease::out).to(SCALE, 0).onComplete({chest_, &View::destroy});
    auto holder = make<View>();
    if (won)
        holder
            ->addChild(make<ChestPartsView>(
                winChestType_, CHEST_SCALE, ChestPartsView::InitState::shown, 0, -28 * pxScale()))
            ->setScale(1);
    else
        holder->addChild(emptyPlace(showAlertSign_));
    chest_ = addChild(holder);
    chest_->setScale(0.4);
    chest_->setAlpha(0);
    animationClock.tween(chest_, 0.2, Ease::outBack).to(SCALE, 1).to(ALPHA, 1);
    waitingStars_->stop();
    if (won)
        burst();
}

void ChestAwardView::burst()
{
    animationClock.delayedCall(0.01, {this, [this] { stars_->play(250, 70, 20); }});
    if (!skipsFinishEffect_)
        completeShow_();
}

void ChestAwardView::appear(double delay, double finishScale)
{
    setScaleY(0);
    animationClock.tween(this, 0.05, Ease::in)
        .to(SCALE_X, 1.2 * finishScale)
        .to(SCALE_Y, 0.8 * finishScale)
        .after(delay + 0.05)
        .then(0.05, Ease::in)
        .to(SCALE_X, finishScale)
        .to(SCALE_Y, finishScale);
}

void ChestAwardView::hide(double delay)
{
    SoundManager::instance()->stopSfx(SoundAsset::RoundResultsChestsV3());
    DelayCallUtils::cleanBundle(BUNDLE);
    animationClock.removeTweens(this);
    for (View* part : std::initializer_list<View*>{stars_, waitingStars_, chest_})
        if (part)
            animationClock.tween(part, 0.3, Ease::inBack).to(SCALE, 0).after(delay);
    animationClock.delayedCall(delay + 0.05, {this, &ChestAwardView::splash});
}

void ChestAwardView::splash()
{
    auto splash = addChild(make<AnimationContainer>(MovieClipAsset::PackBase()));
    splash->setScale(2);
    splash->playTimeline("splash", false, false, 24);
    splash->setReverse(true);
    splash->goToAndPlay(splash->totalFrames());
    animationClock.tween(splash, 0.1).to(SCALE, 0).after(0.25);
}
