// One particle of a ParticleExplosion: a small picture, and how it moves.
#pragma once
#include "runtime/display/Image.h"

/// Takes no touches, and turns and grows about its middle.
class MirvoParticleItem : public Image {
public:
    explicit MirvoParticleItem(Texture texture, Color tint = WHITE);

    double easeInValueRatio() const { return valueRatio * valueRatio * valueRatio; }
    double overallDirectionAngle() const { return directionAngle + directionAngleShift; }

    // Angles are radians, lengths those of the emitter, and speeds those of one frame.
    std::int64_t createTime = 0; // as uptime() says
    double directionAngle = 0; // of its flight, seen from the emitter
    double distance = 0; // flown since the start, along the direction
    double speed = 0, speedAcceleration = 0;
    double scaleSpeed = 0, scaleAcceleration = 0;
    double rotationSpeed = 0;
    double gravityAcceleration = 0; // how fast it falls
    double gravityAccelerationValue = 0; // how far it has fallen
    double directionAngleShift = 0; // its wobble: now, its phase, and its most
    double directionAngleShiftValue = 0;
    double directionAngleShiftAmplitude = 0;
    std::uint32_t startX = 0, startY = 0;
    std::int64_t startSkewTweenTime = 0; // when it begins to skew
    double skewSpeedX = 0, skewSpeedY = 0;
    double valueRatio = 0; // how far its acceleration has eased off, from 0 to 1
};
