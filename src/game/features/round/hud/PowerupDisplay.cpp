/*
 * Keeps the charge of the power-up meter and animates its picture after it. advance() raises
 * charge_ at once, picks the power-up on the last step and starts the fill tween, whose end calls
 * showFull(). A tap goes through onTap() and usePowerup() to discharge(), which zeroes the charge
 * and blocks further daubs until the fill has drained. Because the state runs ahead of the
 * picture, a tap can fire before the fill looks full. reset() must run before a round, since it
 * also subscribes to power-up changes, and stripListeners() undoes that.
 */
#include "game/features/round/hud/PowerupDisplay.h"

#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/DelayCallUtils.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/UsePowerup.h"
#include "game/features/round/hud/PowerupMask.h"
#include "game/features/store/ShowStore.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/models/powerups/PowerupModel.h"
#include "runtime/controls/Button.h"
#include "runtime/core/angle.h"
#include "runtime/display/Quad.h"

namespace {

using std::numbers::pi;

// The delayed puffs are filed under this name, so discharge() and reset() can drop the pending
// ones together.
constexpr const char* DELAY_CALLS_BUNDLE = "PowerupDisplay";
constexpr double SIDE = 158; // design pixels (720p)
constexpr double SHAKE_CYCLE_TIME = 2;

// Lets the clock tween the fill through setProgress(), as it does with SCALE or ALPHA.
constexpr auto PROGRESS = property<&PowerupDisplay::progress, &PowerupDisplay::setProgress>;

Ref<Image> centred(std::string_view name)
{
    auto image = make<Image>(commonTexture(name));
    image->centerPivot();
    image->setPosition(SIDE / 2 * pxScale(), SIDE / 2 * pxScale());
    image->setTouchable(false);
    return image;
}

/// Sets the icon's texture and centres it, with the pivot slightly below its centre.
void setIcon(Image* icon, const Texture& texture)
{
    icon->setTexture(texture);
    // The new texture may differ in size from the old one, and without this it would be squeezed
    // into the old bounds.
    icon->readjustSize();
    // The pivot sits a sixth of the height below the centre, and the y below moves down by the
    // same sixth. For a texture 60 high the pivot is at 40 and lies 10 below the meter's middle,
    // so the picture stays centred but rocks and grows around a lower point.
    icon->setPivot(texture.width() / 2, texture.height() * (0.5 + 1.0 / 6));
    icon->setY((SIDE / 2) * pxScale() + texture.height() / 6);
}

// Two tweens run side by side and both last 0.34 s: one swells the view and the other rocks it by
// up to 4 degrees. Both end at rest, so the shake can be repeated. The swelling also brings in an
// icon whose scale was 0.
void shakeTween(View* view)
{
    constexpr double maxAngle = radians(4);
    animationClock.removeTweens(view);
    animationClock.tween(view, 0.17).to(SCALE, 1.1).then(0.17).to(SCALE, 1);
    animationClock.tween(view, 0.05, Ease::out)
        .to(ROTATION, -0.4 * maxAngle)
        .then(0.08, Ease::out)
        .to(ROTATION, 0.6 * maxAngle)
        .then(0.08, Ease::out)
        .to(ROTATION, -maxAngle)
        .then(0.08, Ease::out)
        .to(ROTATION, 0.6 * maxAngle)
        .then(0.05, Ease::out)
        .to(ROTATION, 0);
}

void popIn(View* view)
{
    animationClock.removeTweens(view);
    view->setScale(0);
    animationClock.tween(view, 0.1, Ease::outBack).to(SCALE, 1).after(0.04);
}

void shrinkAway(View* view)
{
    animationClock.removeTweens(view);
    animationClock.tween(view, 0.05).to(SCALE, 0);
}

TutorialManager& tutorial()
{
    return *gameManager()->tutorialManager();
}

PowerupModel& powerups()
{
    return *gameManager()->powerupModel();
}

}

// The order of the children is the stacking order, with the icons above the fill and its overlay.
// fill_ comes before mask_ because the mask takes its radius from the fill's texture, plus a tenth
// so that it doesn't cut the rim.
PowerupDisplay::PowerupDisplay()
    : fill_(addChild(centred("powerup/powerup_energy")))
    , mask_(make<PowerupMask>(1.1 * fill_->texture().width() / 2))
    , radius_(addChild(make<View>()))
    , overlay_(addChild(centred("powerup/powerup_overlay")))
    , iconBg_(addChild(centred("powerup/icon_bg")))
    , energyIcon_(addChild(centred("powerup/icons/energy")))
    , powerupIcon_(addChild(centred("powerup/icons/energy")))
{
    const double side = SIDE * pxScale();
    setSizeInternal(side, side);
    // The mask's position is in the fill's own coordinates, whose origin is the texture's top left
    // corner and not its pivot.
    mask_->setPosition(fill_->texture().width() / 2, fill_->texture().height() / 2);
    fill_->setMask(mask_);
    for (const char* name : {"powerup/bar_radius_light", "powerup/bar_radius_mark"})
        radius_->addChild(centred(name));
    // Both images are centred in this container, so turning it around its middle carries the
    // radial line around the meter.
    radius_->setPivot(side / 2, side / 2);
    radius_->setPosition(side / 2, side / 2);
    radius_->setTouchable(false);
    radius_->setAlpha(0);

    // An invisible quad gives the button the size of the icon's background, so only that middle
    // part takes taps.
    auto area = make<Quad>(iconBg_->width(), iconBg_->height());
    area->setAlpha(0);
    tapArea_ = addChild(make<Button>(area));
    tapArea_->setPosition((side - iconBg_->width()) / 2, (side - iconBg_->height()) / 2);
    tapArea_->addEventListener(TRIGGERED, {this, &PowerupDisplay::onTap});
    refreshIconAndBg(false);
    refreshHandCursor();
}

PowerupDisplay::~PowerupDisplay() = default;

// Stops the sound of a full meter when the game reloads.
void PowerupDisplay::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (!shown)
        SoundManager::instance()->stopSfxLoop(SoundAsset::PowerUpActivateLoop(), 0.2);
}

double PowerupDisplay::progress() const
{
    return mask_->progress();
}

void PowerupDisplay::setProgress(double progress)
{
    mask_->setProgress(progress);
    // The line turns with the edge of the fill: a progress of 0.25 is a quarter turn.
    radius_->setRotation(2 * pi * progress);
}

void PowerupDisplay::advance()
{
    // Daubs are dropped, not saved up, while the meter is full or draining.
    if (isDischarging_ || isFull())
        return;
    // discharge() leaves the magenta texture on the fill, so each new charge puts the normal one
    // back.
    fill_->setTexture(commonTexture("powerup/powerup_energy"));
    if (powerups().powerupsTotal() <= 0) {
        iconBg_->setTexture(commonTexture("powerup/no_energy_icon_bg"));
        return tweenEmptyEnergy();
    }
    // The power-up must be chosen as soon as the charge is full, because isFull() already lets a
    // tap through while the fill is still rising.
    const int previousCharge = charge_++;
    if (isFull())
        choosePowerup();
    // showFull() is called after every step and returns at once unless the meter is full.
    tweenProgress(previousCharge, 0.6, 0.5, Ease::out, {this, &PowerupDisplay::showFull});
}

void PowerupDisplay::choosePowerup()
{
    // In the tutorial the choice depends on how many were used in this round, which gives a fixed
    // sequence instead of a random one.
    activePowerup_ = tutorial().allTutorialLevelsPassed() ? powerups().getRandomPowerup()
                                                          : tutorial().getPowerup(usedCount_);
    if (GameUI* ui = GameUI::current(); ui && !tutorial().isPowerupStepPassed())
        ui->tutorialStepShowPowerupBall();
}

void PowerupDisplay::onTap()
{
    // Must come before the step is completed, because usePowerup() hides the tutorial's hint only
    // while the step isn't passed.
    usePowerup();
    tutorial().completePowerupStep();
}

void PowerupDisplay::usePowerup()
{
    if (!isFull()) {
        if (powerups().powerupsTotal() <= 0)
            make<ShowStore>(ShowStore::POWERUPS_MODE, false)->execute();
        return;
    }
    // The stock can have changed since the power-up was chosen, so it is checked again. If none is
    // left, nothing fires, but the meter still empties. During the tutorial, power-ups fire
    // without being owned.
    const bool isOwned = activePowerup_ && powerups().getPowerupCount(*activePowerup_) > 0;
    if (isOwned || !tutorial().allTutorialLevelsPassed())
        make<UsePowerup>(activePowerup_.value_or(""))->execute();
    // Clears activePowerup_, so it has to follow the use above.
    discharge();
    ++usedCount_;
    if (GameUI* ui = GameUI::current(); ui && !tutorial().isPowerupStepPassed())
        ui->tutorialStepHidePowerupBall();
    SoundManager::instance()->stopSfxLoop(SoundAsset::PowerUpActivateLoop(), 0.2);
}

void PowerupDisplay::discharge()
{
    // An early tap can come before the puffs of the full meter, which would otherwise burst from
    // an empty one.
    DelayCallUtils::cleanBundle(DELAY_CALLS_BUNDLE);
    showLightRing(0);
    if (whitePuffs_)
        whitePuffs_->stop();
    if (shine_) {
        // The shine turns without end, so its tween has to be removed before it can shrink away.
        animationClock.removeTweens(shine_);
        animationClock.tween(shine_, 0.15, Ease::out).to(SCALE, 2).then(0.25, Ease::in).to(SCALE, 0);
    }
    fill_->setTexture(commonTexture("powerup/powerup_magenta"));
    // The charge must be zero before the refresh calls below, which choose the icon and cursor by
    // isFull().
    charge_ = 0;
    activePowerup_.reset();
    isDischarging_ = true;
    refreshIconAndBg(true);
    refreshHandCursor();
    // The charge is falling from 3 to 0, so tweenProgress() aims at 0 and leaves out the
    // full-charge effects. Daubs count again after 0.8 s.
    tweenProgress(FULL_CHARGE_STEPS, 0.8, 0.5, Ease::linear, {this, [this] { isDischarging_ = false; }});
}

void PowerupDisplay::reset()
{
    SoundManager::instance()->stopSfxLoop(SoundAsset::PowerUpActivateLoop(), 0.2);
    DelayCallUtils::cleanBundle(DELAY_CALLS_BUNDLE);
    animationClock.cancel(progressTween_);
    animationClock.cancel(nextShake_);
    for (View* view : {static_cast<View*>(radius_), static_cast<View*>(overlay_),
             static_cast<View*>(energyIcon_), static_cast<View*>(powerupIcon_), static_cast<View*>(shine_)})
        if (view)
            animationClock.removeTweens(view);
    for (ParticleExplosion* emitter : {greenPuffs_.get(), whitePuffs_.get()})
        if (emitter)
            emitter->stop();
    if (shine_)
        shine_->setScale(0);
    activePowerup_.reset();
    usedCount_ = charge_ = 0;
    // The tween that would have cleared this flag has just been cancelled, so it is cleared by
    // hand. Otherwise the meter could stay blocked.
    isDischarging_ = false;
    setProgress(0);
    radius_->setAlpha(0);
    overlay_->setScale(1);
    refreshIconAndBg(false);
    refreshHandCursor();
    powerups().addEventListener(PowerupModel::EVENT_UPDATE, {this, &PowerupDisplay::onPowerupsChanged});
}

void PowerupDisplay::stripListeners()
{
    powerups().removeEventListener(PowerupModel::EVENT_UPDATE, {this, &PowerupDisplay::onPowerupsChanged});
}

void PowerupDisplay::onPowerupsChanged()
{
    // Acts only on the change from no power-ups to some. reset() then updates hasPowerups_, so
    // later changes in the stock don't wipe a charge that is under way.
    if (stage() && !hasPowerups_ && powerups().powerupsTotal() > 0)
        reset();
}

// Animations

void PowerupDisplay::moveProgress(double target, double time, Ease curve, Callback<> onComplete)
{
    // Keeps a single tween on the fill, for example when a second daub comes before the first step
    // has finished rising.
    animationClock.cancel(progressTween_);
    progressTween_ =
        animationClock.tween(this, time, curve).to(PROGRESS, target).onComplete(std::move(onComplete)).id();
}

void PowerupDisplay::tweenProgress(
    int previousCharge, double time, double overlayTime, Ease curve, Callback<> onComplete)
{
    // charge_ already has its new value, so the targets are 1/3, 2/3 and 1, or 0 after a
    // discharge.
    const double target = double(charge_) / FULL_CHARGE_STEPS;
    moveProgress(target, time, curve, std::move(onComplete));
    flashRadius(previousCharge == 0 ? 0.1 : 0, 0.2 * time, 0.55 * time, 0.2 * time);
    swellOverlay(0.8 * overlayTime, 0.2 * overlayTime);
    shakeTween(energyIcon_);
    if (previousCharge < charge_ && isFull())
        showFullChargeAnimations(time);
}

void PowerupDisplay::tweenEmptyEnergy()
{
    // Borrows the discharge flag to ignore daubs for the 0.75 s of this animation. charge_ itself
    // stays unchanged.
    isDischarging_ = true;
    moveProgress(0.25, 0.15, Ease::out,
        {this, [this] { moveProgress(0, 0.6, Ease::linear, {this, [this] { isDischarging_ = false; }}); }});
    flashRadius(0.1, 0.1, 0.1, 0.1);
    swellOverlay(0.1, 0.1);
    shakeTween(energyIcon_);
    DelayCallUtils::add(animationClock.delayedCall(0.1,
                            {this, [this] { puffs(emptyPuffs_, {0xff3b4e, 0xffd84a})->play(60, 12, 12); }}),
        DELAY_CALLS_BUNDLE);
}

void PowerupDisplay::flashRadius(double delay, double in, double hold, double out)
{
    animationClock.removeTweens(radius_);
    animationClock.tween(radius_, in, Ease::out).to(ALPHA, 1).after(delay).then(out).to(ALPHA, 0).after(hold);
}

void PowerupDisplay::swellOverlay(double up, double down)
{
    animationClock.removeTweens(overlay_);
    animationClock.tween(overlay_, up, Ease::out).to(SCALE, 1.03).then(down, Ease::in).to(SCALE, 1);
}

void PowerupDisplay::showFull()
{
    // A tap may have emptied the meter, and a step below the last one ends here too.
    if (!isFull())
        return;
    refreshIconAndBg(true, true);
    refreshHandCursor();
    SoundManager::instance()->playSfxLoop(SoundAsset::PowerUpActivateLoop(), 1.99, 0.2, 0.4);
}

void PowerupDisplay::showFullChargeAnimations(double time)
{
    // The effects are spread around the end of the fill. With a time of 0.6 s the ring starts at
    // 0.36 s, the green puffs and the shine at 0.6 s and the white puffs at 1 s.
    showLightRing(0.6 * time);
    // Takes a pointer to the member, not the emitter, because puffs() creates the emitter on first
    // use and has to store it there.
    const auto burst = [this](double delay, Ref<ParticleExplosion> PowerupDisplay::* emitter, Color color) {
        DelayCallUtils::add(
            animationClock.delayedCall(
                delay, {this, [this, emitter, color] { puffs(this->*emitter, {color})->play(150, 20, 14); }}),
            DELAY_CALLS_BUNDLE);
    };
    burst(time, &PowerupDisplay::greenPuffs_, 0x98e95c);
    burst(time + 0.4, &PowerupDisplay::whitePuffs_, WHITE);

    if (!shine_) {
        shine_ = centred("effects/shine");
        addChildBelow(shine_, iconBg_);
    }
    // The shine is kept between charges, so its old tweens, size and angle are cleared before it
    // is shown again.
    animationClock.removeTweens(shine_);
    shine_->setScale(0);
    shine_->setRotation(0);
    animationClock.tween(shine_, 0.2, Ease::out)
        .to(SCALE, 2)
        .to(ROTATION, pi / 4)
        .after(time)
        .then(0.25, Ease::inOut)
        .to(SCALE, 1.1)
        .to(ROTATION, pi / 2)
        .onComplete({this, &PowerupDisplay::turnShine});
}

void PowerupDisplay::turnShine()
{
    // A full turn ends on the picture it began with, so the repeats join without a jump.
    animationClock.tween(shine_, 2.6)
        .to(ROTATION, shine_->rotation() + 2 * pi)
        .repeat(Tween<View>::WITHOUT_END);
}

void PowerupDisplay::showLightRing(double delay)
{
    const Ref<Image> ring = centred("powerup/bar_o");
    // The ring is on the stage during the delay, so it stays transparent until its tween starts.
    // It fades out 0.27 s after that and destroys itself at 0.3 s, so no member has to hold it.
    ring->setAlpha(0);
    ring->setScale(1.9);
    addChildBelow(ring, iconBg_);
    animationClock.tween(ring, 0.3, Ease::out)
        .to(SCALE, 2.7)
        .after(delay)
        .onStart({ring, [ring = ring.get()] {
        ring->setAlpha(1);
    }}).onComplete({ring, &View::destroy});
    animationClock.tween(ring, 0.12).to(ALPHA, 0).after(delay + 0.15);
}

ParticleExplosion* PowerupDisplay::puffs(Ref<ParticleExplosion>& emitter, std::vector<Color> colors)
{
    // The emitter is created once and reused, so the colours passed in later calls have no effect.
    if (!emitter) {
        emitter = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "effects/puff_ball", std::move(colors));
        emitter->setProperties({.minEmitterRadius = int(30 * pxScale()),
            .speed = 3.4 * pxScale(),
            .scaleSpeed = -0.025,
            .randomMultiplier = 0.6});
        emitter->setPosition(SIDE / 2 * pxScale(), SIDE / 2 * pxScale());
        addChildBelow(emitter, iconBg_);
    }
    return emitter;
}

void PowerupDisplay::refreshIconAndBg(bool animate, bool withShake)
{
    hasPowerups_ = powerups().powerupsTotal() > 0;
    iconBg_->setTexture(
        commonTexture(isFull() || hasPowerups_ ? "powerup/icon_bg" : "powerup/no_energy_icon_bg"));
    // A pending shake would scale the power-up icon back up after it has been hidden.
    animationClock.cancel(nextShake_);
    Image *shown = energyIcon_, *hidden = powerupIcon_;
    if (isFull()) {
        std::swap(shown, hidden);
        setIcon(powerupIcon_, commonTexture(Powerup::getTexture(activePowerup_.value_or(""))));
    } else {
        setIcon(
            energyIcon_, commonTexture(hasPowerups_ ? "powerup/icons/energy" : "powerup/icons/no_energy"));
    }
    if (!animate) {
        shown->setScale(1);
        hidden->setScale(0);
        return;
    }
    shrinkAway(hidden);
    // The first shake also makes the icon appear, so popIn() isn't needed in this case.
    if (withShake)
        startShakeCycle();
    else
        popIn(shown);
}

void PowerupDisplay::startShakeCycle()
{
    shakeTween(powerupIcon_);
    // Schedules itself again every 2 s until nextShake_ is cancelled.
    nextShake_ = animationClock.delayedCall(SHAKE_CYCLE_TIME, {this, &PowerupDisplay::startShakeCycle});
}

void PowerupDisplay::refreshHandCursor()
{
    // Shows the hand only where a tap has an effect: firing a power-up or opening the store.
    tapArea_->setHandCursor(isFull() || powerups().powerupsTotal() <= 0);
}
