// How particles are born, fly and fade. Files with the ending .pex hold it as XML.
#pragma once
#include "runtime/drawing/DrawList.h"
#include "runtime/drawing/Geometry.h"

class Xml;

struct ParticleColor {
    double red, green, blue, alpha; // 0 to 1
    bool operator==(const ParticleColor&) const = default;
};

/// Angles are degrees, clockwise from the right. A variance is the most that chance adds or takes off.
struct ParticleOptions {
    /// Throws std::runtime_error for a blend factor that does not exist. Everything else that is missing or wrong
    /// reads as 0. `file` stands in the message.
    static ParticleOptions read(const Xml& description, std::string_view file);
    /// Reads back to the same options, numbers to two decimals, without the times of spawning and fading.
    std::string write() const;

    enum Kind { gravityKind, radialKind };

    int emitterType = gravityKind;
    int maxParticles = 0;
    double duration = 0; // seconds of emission; -1 is without end
    double emissionRate = 0; // particles a second; 0 keeps `maxParticles` alive. Not in files
    double lifespan = 1; // seconds
    double lifespanVariance = 0;

    Point sourcePosition{}, sourcePositionVariance{};
    double angle = 0, angleVariance = 0;
    bool emitAngleAlignedRotation = false; // the picture turns with the direction of its flight

    // A gravity emitter throws its particles, and pulls them afterwards.
    double speed = 0, speedVariance = 0;
    Point gravity{};
    double radialAcceleration = 0, radialAccelerationVariance = 0;
    double tangentialAcceleration = 0, tangentialAccelerationVariance = 0;

    // A radial one turns them about itself, from the largest radius to the smallest.
    double maxRadius = 0, maxRadiusVariance = 0;
    double minRadius = 0, minRadiusVariance = 0;
    double rotatePerSecond = 0, rotatePerSecondVariance = 0;

    double startParticleSize = 10, startParticleSizeVariance = 0; // width
    double finishParticleSize = 10, finishParticleSizeVariance = 0;
    double rotationStart = 0, rotationStartVariance = 0;
    double rotationEnd = 0, rotationEndVariance = 0;
    ParticleColor startColor{1, 1, 1, 1}, startColorVariance{0, 0, 0, 0};
    ParticleColor finishColor{1, 1, 1, 1}, finishColorVariance{0, 0, 0, 0};
    double spawnTime = 0, fadeInTime = 0, fadeOutTime = 0; // seconds

    BlendFactor blendFuncSource = BlendFactor::one;
    BlendFactor blendFuncDestination = BlendFactor::oneMinusSourceAlpha;

    // Kept for the files only: our particles show one picture, and colours always count.
    bool tinted = false, premultipliedAlpha = true, excactBounds = false;

    struct Animation {
        bool isAnimated = false;
        int firstFrame = 0;
        int lastFrame = 0;
        int loops = 0;
        bool randomStartFrames = false;
        bool operator==(const Animation&) const = default;
    } animation{};

    bool operator==(const ParticleOptions&) const = default;
};
