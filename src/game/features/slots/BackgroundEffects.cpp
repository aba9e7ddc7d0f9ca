#include "game/features/slots/BackgroundEffects.h"

#include "game/audio/SoundManager.h"
#include "game/features/slots/slotsLayout.h"
#include "game/ui/DisposalUtils.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/random.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double FULL_TURN = 2 * std::numbers::pi;
constexpr int RAYS = 12;
constexpr int ENDLESS = Tween<View>::WITHOUT_END;

/// Drops the last row and column. Enlarged, they would blend with the atlas's clear margin and show a seam
/// where the mirrored copies meet.
Texture seamless(std::string_view name)
{
    const Texture texture = slots::texture(name);
    const Rect whole = texture.framed();
    return texture.cut({0, 0, whole.width - 1, whole.height - 1});
}

}

void BackgroundEffects::showWinEffect(SlotsAnimationState::Type type, bool isShort)
{
    clean();
    type_ = type;
    background_ = addChild(make<View>());
    if (type == SlotsAnimationState::HELL)
        showHellEffect(isShort);
    else
        showHeavenEffect();
}

void BackgroundEffects::showHeavenEffect()
{
    background_->setPosition(ownWidth() / 2, ownHeight() / 2);
    background_->setAlpha(0);
    background_->addChild(make<Quad>(ownWidth(), ownHeight(), 0x000066))->centerPivot();
    for (const Point sign : {Point{1, 1}, {-1, 1}, {1, -1}, {-1, -1}}) {
        Image* quarter = background_->addChild(make<Image>(seamless("slots/heaven_glory")));
        quarter->alignPivot(HAlign::right, VAlign::bottom);
        quarter->setTint(0x94f6fa);
        quarter->setScaleX(9 * sign.x);
        quarter->setScaleY(9 * sign.y);
    }
    animationClock.tween(background_, 0.5).to(ALPHA, 1).after(0.1);
    topRays_ = addRays(1, FULL_TURN);
    bottomRays_ = addRays(0.3, -FULL_TURN);
    SoundManager::instance()->playSfx(SoundAsset::SlotsHeavensGates(), 0.2);
}

View* BackgroundEffects::addRays(double alpha, double turn)
{
    View* rays = addChild(make<View>());
    rays->setPosition(ownWidth() / 2, ownHeight() / 2);
    rays->setAlpha(0);
    const Texture texture = slots::texture("slots/ray");
    const double scale = 1.1 * std::hypot(ownWidth(), ownHeight()) / 2 / texture.width();
    for (int i = 0; i < RAYS; ++i) {
        Image* ray = rays->addChild(make<Image>(texture));
        ray->alignPivot(HAlign::right, VAlign::center);
        ray->setRotation(i * FULL_TURN / RAYS);
        ray->setScale(scale);
        ray->setAlpha(alpha);
    }
    animationClock.tween(rays, 0.3).to(ALPHA, 1);
    animationClock.tween(rays, 6).to(ROTATION, turn).repeat(ENDLESS);
    return rays;
}

void BackgroundEffects::showHellEffect(bool isShort)
{
    for (const double side : {1, -1}) {
        Image* half = background_->addChild(make<Image>(seamless("slots/hell_glory")));
        half->alignPivot(HAlign::right, VAlign::bottom);
        half->setScaleX(side);
    }
    background_->setPosition(ownWidth() / 2, ownHeight());
    background_->setScale(0);
    animationClock.tween(background_, 0.3)
        .to(SCALE, 4.8)
        .then(0.3)
        .to(SCALE, 4.2)
        .then(0.6)
        .to(Y, ownHeight() + 140 * pxScale())
        .swing(ENDLESS);
    showHellParticles(isShort ? 850 : 2000);
    SoundManager* sounds = SoundManager::instance();
    sounds->playSfx(SoundAsset::SlotsFireBurning(), 0.2);
    sounds->playSfx(randomDouble() > 0.5 ? SoundAsset::SlotsCatMeow_1() : SoundAsset::SlotsCatMeow_2(), 0.1);
}

void BackgroundEffects::showHellParticles(std::uint32_t milliseconds)
{
    auto* smoke = addChild(make<ParticleExplosion>(AtlasAsset::ScratchCardAtlas(), "slots/red_puff"));
    smoke->setProperties(
        {.speed = 12, .scaleSpeed = -0.0025, .rotationSpeed = 0.03, .randomMultiplier = 0.4});
    smoke->setFineProperties({.startScale = 0.6,
        .startScaleRandomMultiplier = 0.7,
        .fastParticlesRatio = 0.4,
        .fastRandomMultiplier = 1.5,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0,
        .startXAmplitude = int(0.8 * ownWidth())});
    smoke->setDirectionAngleProperties({.speed = 0.02, .amplitude = 10, .randomMultiplier = 0.1});
    smoke->setAccelerationProperties(-0.13);
    smoke->gravityAcceleration = 0.07;
    smoke->setEmitDirectionAngleProperties(1, -FULL_TURN / 4, FULL_TURN / 3);
    smoke->setPosition(0.1 * ownWidth(), ownHeight());
    smoke->play(milliseconds, 60, 20, 30);
}

void BackgroundEffects::completeEffect()
{
    const Callback<> cleanLayer{this, &BackgroundEffects::clean};
    if (type_ == SlotsAnimationState::HELL) {
        animationClock.removeTweens(background_);
        animationClock.tween(background_, 0.5).to(SCALE, 0).onComplete(cleanLayer);
    } else if (type_ == SlotsAnimationState::HEAVEN) {
        animationClock.tween(background_, 0.4).to(ALPHA, 0);
        animationClock.tween(topRays_, 0.2).to(ALPHA, 0).after(0.3);
        animationClock.tween(bottomRays_, 0.2).to(ALPHA, 0).after(0.3).onComplete(cleanLayer);
    }
}

void BackgroundEffects::clean()
{
    DisposalUtils::destroy(this);
    background_ = topRays_ = bottomRays_ = nullptr;
    type_.reset();
}
