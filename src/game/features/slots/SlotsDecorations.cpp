/*
 * Animates the gear, the two arrows, the flares and the sparkles around the machine and throws
 * particle bursts. startSpinMotion sets endless motions going; stopSpinMotion replaces those of
 * the gear and the arrows with closing tweens, and the flares stop by themselves once spinning_ is
 * false. The four flares share one parent, so moving and fading that parent drives them all.
 * Bursts are independent of the spin and remove themselves.
 */
#include "game/features/slots/SlotsDecorations.h"

#include "game/features/slots/slotsLayout.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double GEAR_STEP = radians(22.5);
constexpr double RIGHT_ARROW_DELAY = 0.3;
constexpr double FLARE_TOP = 242, FLARE_PATH = 275;
constexpr std::array FLARE_XS{354.0, 543.0, 737.0, 926.0};
constexpr double SPARKLE_TIME = 0.77;
constexpr double SPEED_PARTICLES_DEGREES = -105; // up, past the cat's face

Ref<Image> createArrow(Point at, double direction)
{
    auto arrow = make<Image>(slots::texture("slots/arrow"));
    // The pivot is the texture's left end, so the arrow turns about it. A direction of -1 mirrors
    // the arrow around the same point.
    arrow->alignPivot(HAlign::left, VAlign::center);
    arrow->setScaleX(direction);
    place(arrow, at);
    return arrow;
}

void rockArrow(Image* arrow, double delay)
{
    // Gives the angles their sign, so the left arrow goes to 18 degrees and the right one to -18.
    // The scale must stay 1 or -1, or the angles would change with it.
    const double direction = arrow->scaleX();
    animationClock.removeTweens(arrow);
    animationClock.tween(arrow, 0.6)
        .to(ROTATION, direction * radians(18))
        .after(delay)
        .then(0.3)
        .to(ROTATION, direction * radians(24))
        .swing(Tween<Image>::WITHOUT_END);
}

void releaseArrow(Image* arrow, double delay)
{
    animationClock.removeTweens(arrow);
    animationClock.tween(arrow, 1.8, Ease::outElastic).to(ROTATION, 0).after(delay);
}

/// Adds an emitter that throws particles in a fan around `degrees` and removes itself afterwards.
ParticleExplosion* addFountain(
    View* parent, AtlasAsset* atlas, const char* texture, Point at, double degrees, double scale)
{
    auto* burst = parent->addChild(make<ParticleExplosion>(atlas, texture));
    place(burst, at);
    // The shrinking speed is proportional to the start scale: 0.0144 for 0.8 and 0.0054 for 0.3.
    burst->setProperties({.maxEmitterRadius = 20,
        .speed = 8,
        .scaleSpeed = -0.018 * scale,
        .rotationSpeed = 0.06,
        .randomMultiplier = 0.5});
    burst->setFineProperties(
        {.startScale = scale, .startScaleRandomMultiplier = 0.3 * scale, .fastRandomMultiplier = 1.3});
    burst->setEmitDirectionAngleProperties(1, radians(degrees), radians(55));
    burst->gravityAcceleration = 0.15;
    burst->addEventListener(View::COMPLETE, {burst, &View::removeFromParent});
    return burst;
}

}

SlotsDecorations::SlotsDecorations()
    : gear_(slots::centeredImage("slots/gear"))
    , leftArrow_(createArrow(slots::LEFT_ARROW, 1))
    , rightArrow_(createArrow(slots::RIGHT_ARROW, -1))
{
    setTouchable(false);
    gear_->setTouchable(false);
    place(gear_, slots::GEAR);
    for (const double x : FLARE_XS)
        place(flares_->addChild(slots::centeredImage("slots/flare")), {x, FLARE_TOP});
    addChild(flares_)->setAlpha(0);
    addChild(leftArrow_);
    addChild(rightArrow_);
    addSparkles("slots/spark_blue",
        {{352, 102}, {430, 100}, {520, 66}, {590, 40}, {334, 160}, {348, 206}, {470, 204}, {600, 204},
            {334, 440}, {348, 548}, {316, 572}, {450, 564}, {580, 564}},
        700);
    addSparkles(
        "slots/spark_yellow", {{740, 56}, {926, 104}, {800, 204}, {932, 250}, {932, 548}, {962, 574}}, 600);
}

void SlotsDecorations::addSparkles(std::string_view texture, const std::vector<Point>& points, int intervalMs)
{
    const auto& sparkles =
        sparkles_.emplace_back(make<FlaresShineHelper>(this, slots::texture(texture), 0, 0));
    sparkles->setCoordinatesList(points, 0, 0);
    sparkles->play(intervalMs, SPARKLE_TIME);
}

void SlotsDecorations::stopSparkles()
{
    for (FlaresShineHelper* sparkles : sparkles_)
        sparkles->stop();
}

void SlotsDecorations::startSpinMotion()
{
    spinning_ = true;
    animationClock.removeTweens(gear_);
    // The gear first winds back by 22.5 degrees, and turnGear takes over from there.
    animationClock.tween(gear_, 0.4)
        .to(ROTATION, gear_->rotation() - GEAR_STEP)
        .onComplete({this, &SlotsDecorations::turnGear});
    rockArrow(leftArrow_, 0);
    rockArrow(rightArrow_, RIGHT_ARROW_DELAY);
    // A pass from the last spin may still be running; without this, two chains of passes would
    // move the flares at once.
    animationClock.removeTweens(flares_);
    runFlarePass(0.45);
}

void SlotsDecorations::turnGear()
{
    // A full turn ends at the angle where it began, so the repeats join without a jump.
    animationClock.tween(gear_, 1.7)
        .to(ROTATION, gear_->rotation() + radians(360))
        .repeat(Tween<Image>::WITHOUT_END);
}

void SlotsDecorations::runFlarePass(double delay)
{
    const double path = FLARE_PATH * pxScale();
    flares_->setY(0);
    flares_->setAlpha(0);
    // After stopSpinMotion the running pass still reaches its end, and this call then leaves the
    // flares invisible at the top.
    if (!spinning_)
        return;
    const auto fade = [this, path] {
        const double progress = flares_->y() / path;
        // Fades over the first and last tenth of the path: 0.5 at 5 percent, 1 at 10 percent and
        // 0.5 again at 95 percent.
        flares_->setAlpha(10 * std::min(progress, 1 - progress));
    };
    animationClock.tween(flares_, 0.15)
        .to(Y, path)
        .after(delay)
        .onUpdate({this, fade})
        .onComplete({this, [this] { runFlarePass(0); }});
}

void SlotsDecorations::stopSpinMotion()
{
    spinning_ = false;
    animationClock.removeTweens(gear_);
    animationClock.tween(gear_, 0.4, Ease::out).to(ROTATION, gear_->rotation() + GEAR_STEP);
    releaseArrow(leftArrow_, 0);
    releaseArrow(rightArrow_, RIGHT_ARROW_DELAY);
}

void SlotsDecorations::burstThemeSparks(SlotsAnimationState::Type theme)
{
    const bool hell = theme == SlotsAnimationState::HELL;
    const char* texture = hell ? "slots/spark_yellow" : "slots/spark_blue";
    // Measured from the right, with negative angles upwards, so the two fans are mirror images
    // just above the horizontal.
    for (const double degrees : {-8, -172})
        addFountain(this, AtlasAsset::ScratchCardAtlas(), texture, slots::TOP, degrees, 0.8)
            ->play(hell ? 570 : 870, 30, 6);
}

void SlotsDecorations::burstSpeedParticles(int animationFps)
{
    if (animationFps < 64)
        return;
    constexpr std::uint32_t milliseconds = 370;
    // At 70 frames per second the stars get 10 and 5, at 90 they get 20 and 6.
    const bool fastest = animationFps >= 86;
    addFountain(this, AtlasAsset::CommonAtlas(), "icons/star", slots::LEVER, SPEED_PARTICLES_DEGREES, 0.7)
        ->play(milliseconds, fastest ? 20 : 10, fastest ? 6 : 5);
    addFountain(
        this, AtlasAsset::ScratchCardAtlas(), "slots/gear", slots::LEVER, SPEED_PARTICLES_DEGREES, 0.3)
        ->play(milliseconds, fastest ? 12 : 6, fastest ? 5 : 2);
}
