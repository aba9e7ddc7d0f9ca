#include "game/features/chests/ChestPartsView.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "game/ui/widgets/AlertSignView.h"

namespace {

/// Lengths are in design pixels.
struct ChestLook {
    std::string_view name;
    double bottomX, bottomY; // offset of the body from the lid
    double lift; // raises both halves
};

constexpr std::array chestLooks{
    ChestLook{"gold", 2, 66, 0},
    ChestLook{"silver", 1, 65, 0},
    ChestLook{"bronze", 1, 56, -5},
    ChestLook{"super", 1, 79, 15},
    ChestLook{"super", 1, 79, 15},
};

constexpr int MAX_JUMPS_COUNT = 3;

void setHalf(Image* image, const ChestLook& look, std::string_view half)
{
    const Texture texture =
        commonTexture("dialogs/chest/chest_" + std::string(look.name) + "_" + std::string(half));
    image->setTexture(texture);
    image->readjustSize();
    image->setPivot(texture.width() / 2, texture.height() / 2 + look.lift * pxScale());
}

/// A half rises stretched, lands squashed below its rest position, and settles.
struct Bounce {
    double stretchX, stretchY;
    double up, upTime, down, downTime, settleTime;
};

/// Returns the landing tween. The high opacity target makes a hidden half opaque almost at once.
Tween<Image>& bounce(Image* half, double restY, const Bounce& path, double delay)
{
    auto& landing = animationClock.tween(half, path.upTime, Ease::out)
                        .to(SCALE_X, path.stretchX)
                        .to(SCALE_Y, path.stretchY)
                        .to(Y, restY - path.up * pxScale())
                        .to(ALPHA, 30)
                        .after(delay)
                        .then(path.downTime, Ease::out)
                        .to(SCALE_X, 1.12)
                        .to(SCALE_Y, 0.92)
                        .to(Y, restY + path.down * pxScale());
    landing.then(path.settleTime, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1).to(Y, restY);
    return landing;
}

void collapse(Image* half, double y, double delay)
{
    animationClock.removeTweens(half);
    animationClock.tween(half, 0.3, Ease::inBack)
        .to(SCALE_X, 0.2)
        .to(Y, y)
        .after(delay)
        .then(0.05, Ease::out)
        .to(Y, y + 30 * pxScale())
        .to(ALPHA, 0);
}

}

ChestPartsView::ChestPartsView(
    int chestType, double baseScale, InitState initState, double shiftX, double shiftY)
    : chestType_(chestType), baseScale_(baseScale), initState_(initState), shiftX_(shiftX), shiftY_(shiftY)
{
    addChild(parts_)->setScale(baseScale);
    bottomImage_ = parts_->addChild(make<Image>(Texture()));
    topImage_ = parts_->addChild(make<Image>(Texture()));
    buildHalves();
}

ChestPartsView::~ChestPartsView() = default;

void ChestPartsView::setType(int type)
{
    if (std::exchange(chestType_, type) == type)
        return;
    animationClock.removeTweens(topImage_);
    animationClock.removeTweens(bottomImage_);
    buildHalves();
}

void ChestPartsView::buildHalves()
{
    const ChestLook& look = chestLooks[std::size_t(std::clamp(chestType_, 1, int(chestLooks.size())) - 1)];
    bottomY_ = shiftY_ + look.bottomY * pxScale();
    setHalf(bottomImage_, look, "bottom");
    bottomImage_->setPosition(shiftX_ + look.bottomX * pxScale(), bottomY_);
    setHalf(topImage_, look, "top");
    topImage_->setPosition(shiftX_, shiftY_);
    const bool hidden = initState_ == InitState::preJump;
    for (const auto& half : {topImage_, bottomImage_}) {
        half->setAlpha(hidden ? 0 : 1);
        half->setScaleX(hidden ? 0.77 : 1);
        half->setScaleY(hidden ? 1.1 : 1);
        if (hidden)
            half->setY(half->y() + 33 * pxScale());
    }
    setScale(baseScale_);
}

// Jumps

void ChestPartsView::show(double delay)
{
    if (initState_ == InitState::preJump)
        dropIn(delay);
    scheduleJump(delay + 1, true);
}

void ChestPartsView::dropIn(double delay)
{
    bounce(topImage_, shiftY_, {0.86, 1.2, 40, 0.13, 43, 0.15, 0.15}, delay);
    bounce(bottomImage_, bottomY_, {0.96, 1.1, -5, 0.15, 33, 0.1, 0.15}, delay);
    ++jumpsCount_;
}

void ChestPartsView::jump(double delay, bool playSound)
{
    auto& landing = bounce(topImage_, shiftY_, {0.86, 1.1, 36, 0.15, 22, 0.2, 0.2}, delay);
    if (playSound)
        landing.onStart({this, [] { SoundManager::instance()->playSfx(SoundAsset::ChestClickHit()); }});
    bounce(bottomImage_, bottomY_, {0.86, 1.1, 20, 0.15, 10, 0.19, 0.23}, delay);
    if (++jumpsCount_ < MAX_JUMPS_COUNT)
        scheduleJump(1, playSound);
}

void ChestPartsView::scheduleJump(double delay, bool playSound)
{
    animationClock.cancel(jumpDelayCallId_);
    jumpDelayCallId_ = animationClock.delayedCall(delay, {this, [this, playSound] { jump(0, playSound); }});
}

void ChestPartsView::hide(double delay)
{
    animationClock.cancel(jumpDelayCallId_);
    collapse(topImage_, shiftY_ + 60 * pxScale(), delay);
    collapse(bottomImage_, bottomY_ + 70 * pxScale(), delay);
}

// Effects

void ChestPartsView::showSuperChestShine()
{
    if (superchestGlowContourImage_)
        return;
    superchestGlowContourImage_ = addGlow("dialogs/chest/superchest_glow_contour", 0, -47);
    superchestGlowImage_ = addGlow("dialogs/chest/superchest_glow", 0, -53);
    parts_->addChildBelow(superchestGlowImage_, topImage_);
    superchestGlowKeyholeImage_ = addGlow("dialogs/chest/superchest_glow_keyhole", 68, -14.5);

    Image* shadow = addGlow("dialogs/chest/superchest_shadow", -147, 0);
    shadow->setPivot(0, 0);
    parts_->setChildIndex(shadow, 0);
    animationClock.tween(shadow, 0.15).to(ALPHA, 1);

    addShineParticles();
    pulseShine();
}

/// The offsets are design pixels from the body.
Image* ChestPartsView::addGlow(std::string_view name, double offsetX, double offsetY)
{
    Image* glow = parts_->addChild(UIConstructor::icon(name, 2));
    glow->centerPivot();
    glow->setPosition(bottomImage_->x() + offsetX * pxScale(), bottomImage_->y() + offsetY * pxScale());
    glow->setAlpha(0);
    return glow;
}

void ChestPartsView::addShineParticles()
{
    const auto puffs = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "effects/green_puff");
    puffs->setProperties(
        {.minEmitterRadius = int(30 * pxScale()), .speed = 3.8, .scaleSpeed = -0.001, .rotationSpeed = 0});
    puffs->setFineProperties({.startScale = 0.5, .fastParticlesRatio = 0, .fastRotationRatio = 0});
    puffs->setAccelerationProperties(-0.06, -0.00025);
    puffs->setEmitDirectionAngle(90);
    puffs->setEmitAngleAmplitude(235);
    puffs->setDirectionAngleShiftSpeed(3);
    puffs->setDirectionAngleShiftAmplitide(7);
    puffs->setPosition(topImage_->x(), topImage_->y());
    parts_->addChildBelow(puffs, topImage_);
    puffs->play(0, 16, 3, 250);
    superchestParticles_ = puffs;

    const auto stars = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "effects/star");
    stars->setProperties({.maxEmitterRadius = int(110 * pxScale()),
        .speed = 0,
        .scaleSpeed = -0.025,
        .rotationSpeed = 0,
        .randomMultiplier = 0.04,
        .onlyPositiveDistance = true});
    stars->setFineProperties({.startScale = 0.8,
        .startScaleRandomMultiplier = 0.1,
        .fastParticlesRatio = 0.1,
        .fastRandomMultiplier = 1});
    parts_->addChild(stars);
    stars->play(0, 14, 3, 120);
    superchestStarsParticles_ = stars;
}

void ChestPartsView::pulseShine()
{
    const Callback<> copyAlpha{this, [this] {
        superchestGlowImage_->setAlpha(superchestGlowContourImage_->alpha());
        superchestGlowKeyholeImage_->setAlpha(superchestGlowContourImage_->alpha());
    }};
    animationClock.tween(superchestGlowContourImage_, 0.8)
        .to(ALPHA, 1)
        .onUpdate(copyAlpha)
        .then(1.3, Ease::in)
        .to(ALPHA, 0.3)
        .onUpdate(copyAlpha)
        .onComplete({this, &ChestPartsView::pulseShine});
    animationClock.tween(topImage_, 0.8).to(Y, shiftY_ - 3 * pxScale()).then(1.3, Ease::out).to(Y, shiftY_);
}

void ChestPartsView::clean()
{
    if (!superchestGlowContourImage_)
        return;
    animationClock.removeTweens(superchestGlowContourImage_);
    superchestParticles_->stop();
    superchestStarsParticles_->stop();
}

void ChestPartsView::showSmokeExplosion()
{
    const auto smoke = make<AnimationContainer>(MovieClipAsset::PackBase());
    smoke->setTouchable(false);
    smoke->setScale(2);
    smoke->setY(60 * pxScale() * ownerFactor());
    parts_->addChildAt(smoke, 0);
    smoke->playTimeline("smoke_explosion", true, false, 24);
    smoke->addEventListener(COMPLETE, {smoke, &View::removeFromParent});
}

// Count badge

void ChestPartsView::setCountValueProperties(int x, int y, double scale)
{
    countPosition_ = {double(x), double(y)};
    countScale_ = scale;
}

void ChestPartsView::setCountValue(int value)
{
    if (std::exchange(countValue_, value) == value)
        return;
    if (value <= 0) {
        if (alertSignView_)
            std::exchange(alertSignView_, nullptr)->destroy();
        return;
    }
    if (alertSignView_)
        return alertSignView_->animateText(std::to_string(value));
    alertSignView_ = parts_->addChild(make<AlertSignView>(std::to_string(value)));
    alertSignView_->setTouchable(false);
    alertSignView_->setPosition(countPosition_.x * ownerFactor(), countPosition_.y * ownerFactor());
    alertSignView_->setScale(0);
    animationClock.tween(alertSignView_, 0.25, Ease::outBack).to(SCALE, countScale_ * ownerFactor());
}
