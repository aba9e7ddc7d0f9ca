// A burst or a stream of small pictures: stars, confetti, puffs, sparks.
//
//     auto stars = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "icons/star");
//     stars->setProperties({.maxEmitterRadius = 30, .speed = 6.5});
//     stars->addEventListener(View::COMPLETE, {stars, &View::removeFromParent});
//     stars->play(170, 25, 10);
//
// Particles move by frames, 60 a second; speeds are those of one frame. Angles are radians unless they are said to be
// degrees; 0 points to the right and a quarter of a turn down.
#pragma once
#include "game/ui/effects/MirvoParticleItem.h"

#include <numbers>

class AtlasAsset;

// What belongs together is set together; what is left out takes the value that stands here.

struct ParticleProperties {
    int minEmitterRadius = 0, maxEmitterRadius = 0; // with a most of 0 all start on a ring
    double speed = 4;
    double scaleSpeed = -0.02;
    double rotationSpeed = 0.03;
    double fadeSpeed = 0;
    double randomMultiplier = 0; // how much chance adds to the speeds
    bool onlyPositiveDistance = false; // none flies through the middle
};

/// Some particles are fast, and some turn fast.
struct ParticleFineProperties {
    double startScale = 1, startScaleRandomMultiplier = 0;
    double fastParticlesRatio = 0.5, fastRandomMultiplier = 2;
    double fastRotationRatio = 0.5, fastRotationMultiplier = 4;
    int startYAmplitude = 0, startXAmplitude = 0;
};

/// They wobble on their way, and may turn steadily.
struct ParticleWobble {
    double speed = 0.03;
    int amplitude = 10; // degrees
    double randomMultiplier = 0;
    double directionAngleSpeed = 0;
};

class ParticleExplosion : public View {
public:
    static constexpr double DOUBLE_PI = 2 * std::numbers::pi;

    /// Chance picks among the pictures; a name that is there twice comes twice as often. So it does among the
    /// colours, which are multiplied into the pictures. All but one of `startParticlesCount` are made in advance.
    ParticleExplosion(AtlasAsset* atlas, std::vector<std::string> textures, std::vector<Color> colors = {},
        std::uint32_t startParticlesCount = 0);
    ParticleExplosion(AtlasAsset* atlas, std::string texture, std::vector<Color> colors = {},
        std::uint32_t startParticlesCount = 0);

    void setProperties(const ParticleProperties& properties);
    void setFineProperties(const ParticleFineProperties& properties);
    void setDirectionAngleProperties(const ParticleWobble& wobble);
    /// An amplitude of -1 is all around.
    void setEmitDirectionAngleProperties(
        double startAngleMultiplier = 1, double emitDirectionAngle = 0, double emitAngleAmplitude = -1);
    void setFadeProperties(double startFade = 1, double startFadeRandomMultiplier = 0);
    void setAccelerationProperties(double speedAcceleration = 0, double scaleAcceleration = 0);
    void setPlayProperties(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
        std::uint32_t startParticlesCount = 0, std::uint32_t minEmissionTime = 0);

    /// Emits one particle in a frame at most, and the next only after more than `minEmissionTime` milliseconds, as long
    /// as fewer than `maxParticles` live. 0 milliseconds are without end. All but one of `startParticlesCount` are there
    /// at once. COMPLETE comes when none is left.
    void play(std::uint32_t playMilliseconds, std::uint32_t maxParticles,
        std::uint32_t startParticlesCount = 0, std::uint32_t minEmissionTime = 0);
    /// As setPlayProperties() says.
    void start();
    /// Emits no more, also after a new start(), until it is told how many particles may live.
    void stop() { maxParticles = 0; }
    bool isPlaying() const;
    std::size_t particleCount() const { return activeParticles_.size(); }

    /// The next particles are made anew.
    void cleanParticlesPool() { particlePool_.clear(); }

    /// Makes the particles, where they are not simply pictures of the atlas.
    std::function<Ref<MirvoParticleItem>()> getMirvoParticleFunction;

    // Particles take these with them when they start.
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
    double skewAplitude = 0; // 0 is no skew
    std::int32_t skewTweensDelay = 0; // milliseconds

    // These also move particles that are flying already.
    double speedAcceleration = 0;
    double speedAccelerationEasingSpeed = 0; // 0 keeps the acceleration as it is
    double speedAccelerationMin = 0, speedAccelerationMax = 0;
    bool onlyPositiveSpeed = true, onlyPositiveDistance = false;
    double gravityAcceleration = 0;
    double directionAngleSpeed = 0;
    double scaleMin = 0, scaleMax = 1000;
    double fadeSpeed = 0;
    std::int32_t lifetime = std::numeric_limits<std::int32_t>::max(); // milliseconds
    std::optional<Rect> boundsRect; // outside they die

    // For play()
    std::uint32_t playMilliseconds = 0, maxParticles = 0, startParticlesCount = 0, minEmissionTime = 0;

    /// Any of the numbers above and below by its name, for those who tune effects while they play. None for other names.
    static const Property<ParticleExplosion>* parameter(std::string_view name);

    // In whole degrees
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
    bool isOver(const MirvoParticleItem& particle, std::int64_t now) const;

    Ref<AtlasAsset> atlasAsset_;
    std::vector<std::string> textures_;
    std::vector<Color> colors_;
    std::vector<Ref<MirvoParticleItem>> activeParticles_, particlePool_;
    double emitDirectionAngle_ = 0, emitAngleAmplitude_ = DOUBLE_PI;
    double rotationSpeed_ = 0.03;
    double directionAngleShiftSpeed_ = 0, directionAngleShiftAmplitide_ = 0; // 0 is no wobble
    std::int64_t emitFinishTime_ = 0, lastCreateTime_ = 0;
};
