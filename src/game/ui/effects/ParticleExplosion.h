// A particle emitter for bursts and streams of stars, confetti, puffs and sparks.
//
//     auto stars = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "icons/star");
//     stars->setProperties({.maxEmitterRadius = 30, .speed = 6.5});
//     stars->addEventListener(View::COMPLETE, {stars, &View::removeFromParent});
//     stars->play(170, 25, 10);
//
// Particles move once per frame at 60 fps, and speeds are per frame. Angles are in radians unless noted; 0 points right
// and a quarter turn points down.
#pragma once
#include "game/ui/effects/MirvoParticleItem.h"

#include <numbers>

class AtlasAsset;

// Each of these structs is passed to a setter of ParticleExplosion, which changes all the settings in it at once. A
// field that you omit is set to the default given here. Without the call, the defaults of ParticleExplosion apply.

struct ParticleProperties {
    /// Particles start at a random distance from the emitter, between `minEmitterRadius` and the sum of both values.
    int minEmitterRadius = 0, maxEmitterRadius = 0;
    double speed = 4;
    double scaleSpeed = -0.02;
    double rotationSpeed = 0.03;
    double fadeSpeed = 0; // added to the alpha; negative fades out
    double randomMultiplier = 0; // random increase of the first three speeds: 0.5 adds up to 50%
    bool onlyPositiveDistance = false; // stops particles from passing through the emitter
};

/// Random variation: a share of the particles fly or spin faster. With the values below, half of them fly twice as
/// fast, and half of them spin four times as fast.
struct ParticleFineProperties {
    /// The scale at launch, and the largest random addition to it.
    double startScale = 1, startScaleRandomMultiplier = 0;
    double fastParticlesRatio = 0.5, fastRandomMultiplier = 2;
    double fastRotationRatio = 0.5, fastRotationMultiplier = 4;
    int startYAmplitude = 0, startXAmplitude = 0; // the largest random offset of the start, down and right
};

/// Wobble of the flight direction, and an optional steady turn.
struct ParticleWobble {
    double speed = 0.03; // how fast the direction swings to and fro; 0 disables the wobble
    int amplitude = 10; // degrees
    double randomMultiplier = 0; // the largest random addition to the amplitude, in radians
    double directionAngleSpeed = 0; // the steady turn
};

class ParticleExplosion : public View {
public:
    static constexpr double DOUBLE_PI = 2 * std::numbers::pi;

    /// Each particle gets a random texture and tint; repeat an entry to make it more likely. `startParticlesCount` - 1
    /// particles (none if it is 0) are preallocated.
    ParticleExplosion(AtlasAsset* atlas, std::vector<std::string> textures, std::vector<Color> colors = {},
        std::uint32_t startParticlesCount = 0);
    ParticleExplosion(AtlasAsset* atlas, std::string texture, std::vector<Color> colors = {},
        std::uint32_t startParticlesCount = 0);

    void setProperties(const ParticleProperties& properties);
    void setFineProperties(const ParticleFineProperties& properties);
    void setDirectionAngleProperties(const ParticleWobble& wobble);
    /// Emits within an arc of `emitAngleAmplitude` centred on `emitDirectionAngle`; an amplitude of -1 emits
    /// in all directions. Each particle starts with a random rotation of up to `startAngleMultiplier` full
    /// turns.
    void setEmitDirectionAngleProperties(
        double startAngleMultiplier = 1, double emitDirectionAngle = 0, double emitAngleAmplitude = -1);
    /// Sets the alpha of new particles and its random variation.
    void setFadeProperties(double startFade = 1, double startFadeRandomMultiplier = 0);
    void setAccelerationProperties(double speedAcceleration = 0, double scaleAcceleration = 0);
    /// Stores the arguments of play() for start().
    void setPlayProperties(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
        std::uint32_t startParticlesCount = 0, std::uint32_t minEmissionTime = 0);

    /// Emits at most one particle per frame, more than `minEmissionTime` milliseconds apart, while fewer than
    /// `maxParticles` are alive. A duration of 0 emits forever. `startParticlesCount` - 1 particles (none if it is 0)
    /// appear immediately. Dispatches COMPLETE when no particle is left.
    void play(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
        std::uint32_t startParticlesCount = 0, std::uint32_t minEmissionTime = 0);
    /// Plays with the values from setPlayProperties().
    void start();
    /// Stops emitting by setting `maxParticles` to 0. To emit again, call play(); start() keeps the 0.
    void stop() { maxParticles = 0; }
    /// Whether it is still emitting particles or moving those that it has emitted.
    bool isPlaying() const;
    std::size_t particleCount() const { return activeParticles_.size(); }

    /// Deletes the particles that are stored for reuse, so that the next ones are created from scratch.
    void cleanParticlesPool() { particlePool_.clear(); }

    /// An optional factory for particles that are not plain atlas images. Mirvo is only a name prefix.
    std::function<Ref<MirvoParticleItem>()> getMirvoParticleFunction;

    // Applied to each particle at launch
    int minEmitterRadius = 0, maxEmitterRadius = 0;
    std::uint32_t startXAmplitude = 0, startYAmplitude = 0;
    double startAngleMultiplier = 1;
    double speed = 4;
    double randomMultiplier = 0;
    double fastParticlesRatio = 0, fastRandomMultiplier = 0;
    double fastRotationRatio = 0, fastRotationMultiplier = 0;
    double directionAngleShiftAmplitideRandomMultiplier = 0;
    double startScale = 1, startScaleRandomMultiplier = 0;
    double scaleSpeed = -0.02, scaleSpeedRandomAmplitude = 0, scaleAcceleration = 0;
    double startFade = 1, startFadeRandomMultiplier = 0;
    double skewAplitude = 0; // the range of the random speed at which a particle skews; 0 disables skew
    std::int32_t skewTweensDelay = 0; // milliseconds from a particle's launch until it begins to skew

    // These also affect particles in flight.
    double speedAcceleration = 0;
    double speedAccelerationEasingSpeed = 0; // how fast the acceleration eases towards 0; 0 keeps it constant
    /// The acceleration eases only while it is between these limits; with the defaults, it never does.
    double speedAccelerationMin = 0, speedAccelerationMax = 0;
    /// The first stops particles from flying back towards the emitter, the second from passing through it.
    bool onlyPositiveSpeed = true, onlyPositiveDistance = false;
    double gravityAcceleration = 0;
    double directionAngleSpeed = 0;
    double scaleMin = 0, scaleMax = 1000; // limits of the scale; a particle that shrinks to 0 dies
    double fadeSpeed = 0;
    std::int32_t lifetime = std::numeric_limits<std::int32_t>::max(); // milliseconds
    std::optional<Rect> boundsRect; // particles die outside it

    // For play()
    std::uint32_t playMilliseconds = 0, maxParticles = 0, startParticlesCount = 0, minEmissionTime = 0;

    /// Returns a numeric parameter by name for live tuning, or null if the name is unknown.
    static const Property<ParticleExplosion>* parameter(std::string_view name);

    // In whole degrees. The direction angle shift is the wobble (see ParticleWobble).
    int emitDirectionAngle() const;
    void setEmitDirectionAngle(int degrees);
    int emitAngleAmplitude() const;
    void setEmitAngleAmplitude(int degrees);
    int rotationSpeed() const;
    void setRotationSpeed(int degrees);
    int directionAngleShiftSpeed() const;
    void setDirectionAngleShiftSpeed(int degrees);
    int directionAngleShiftAmplitide() const;
    void setDirectionAngleShiftAmplitide(int degrees);

protected:
    void stageChanged(bool shown) override;

private:
    Ref<MirvoParticleItem> makeParticle() const;
    void launch(MirvoParticleItem& particle) const;
    void chooseSpeeds(MirvoParticleItem& particle) const;
    void emitParticle();
    void advance();
    void move(MirvoParticleItem& particle) const;
    void accelerate(MirvoParticleItem& particle) const;
    bool isDead(const MirvoParticleItem& particle, std::int64_t now) const;

    Ref<AtlasAsset> atlasAsset_;
    std::vector<std::string> textures_;
    std::vector<Color> colors_;
    std::vector<Ref<MirvoParticleItem>> activeParticles_, particlePool_;
    double emitDirectionAngle_ = 0, emitAngleAmplitude_ = DOUBLE_PI;
    double rotationSpeed_ = 0.03;
    double directionAngleShiftSpeed_ = 0, directionAngleShiftAmplitide_ = 0; // 0 disables wobble
    std::int64_t emitFinishTime_ = 0, lastCreateTime_ = 0;
};
