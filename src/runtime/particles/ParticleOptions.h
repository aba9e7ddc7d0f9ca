// The settings of a particle emitter, stored as XML in .pex files.
#pragma once
#include "runtime/drawing/DrawList.h"
#include "runtime/drawing/Geometry.h"

class Xml;

struct ParticleColor {
    double red, green, blue, alpha; // 0 to 1
    bool operator==(const ParticleColor&) const = default;
};

/// Angles are in degrees, clockwise from the right. A variance is the maximum random deviation in either direction.
struct ParticleOptions {
    /// Numbers that are missing in the file read as 0, not as the defaults below. Missing colours and flags keep their
    /// defaults. Throws std::runtime_error, naming `file`, for an unknown blend factor.
    static ParticleOptions read(const Xml& description, std::string_view file);
    /// Writes the XML, with numbers rounded to two decimals. Leaves out the spawn and fade times, although read()
    /// accepts them.
    std::string write() const;

    enum Kind { gravityKind, radialKind };

    int emitterType = gravityKind;
    int maxParticles = 0;
    double duration = 0; // seconds of emission; -1 is endless
    double emissionRate = 0; // particles per second; 0 keeps `maxParticles` alive. Not stored in files
    double lifespan = 1; // seconds
    double lifespanVariance = 0;

    Point sourcePosition{}, sourcePositionVariance{};
    double angle = 0, angleVariance = 0;
    bool emitAngleAlignedRotation = false; // rotates each particle to its emission angle

    // A gravity emitter launches its particles and then accelerates them.
    double speed = 0, speedVariance = 0;
    Point gravity{};
    double radialAcceleration = 0, radialAccelerationVariance = 0;
    double tangentialAcceleration = 0, tangentialAccelerationVariance = 0;

    // A radial emitter moves its particles in orbits around itself, from the maximum radius to the minimum.
    double maxRadius = 0, maxRadiusVariance = 0;
    double minRadius = 0, minRadiusVariance = 0;
    double rotatePerSecond = 0, rotatePerSecondVariance = 0;

    double startParticleSize = 10, startParticleSizeVariance = 0; // width
    double finishParticleSize = 10, finishParticleSizeVariance = 0;
    double rotationStart = 0, rotationStartVariance = 0;
    double rotationEnd = 0, rotationEndVariance = 0;
    ParticleColor startColor{1, 1, 1, 1}, startColorVariance{0, 0, 0, 0};
    ParticleColor finishColor{1, 1, 1, 1}, finishColorVariance{0, 0, 0, 0};
    /// `spawnTime` is how long a new particle takes to grow from nothing to its full size.
    double spawnTime = 0, fadeInTime = 0, fadeOutTime = 0; // seconds

    BlendFactor blendFuncSource = BlendFactor::one;
    BlendFactor blendFuncDestination = BlendFactor::oneMinusSourceAlpha;

    // The fields below are only read from and written to files. They have no effect: our particles use a
    // single texture and are always tinted. `excactBounds` is misspelled in the file format too.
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
