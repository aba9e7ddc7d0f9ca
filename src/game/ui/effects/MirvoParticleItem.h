// One particle of a ParticleExplosion: an image and its motion state. Mirvo is the game's name.
#pragma once
#include "runtime/display/Image.h"

/// ParticleExplosion updates the fields in every frame. The image is untouchable, with a centred pivot.
class MirvoParticleItem : public Image {
public:
    explicit MirvoParticleItem(Texture texture, Color tint = WHITE);

    /// Returns `valueRatio` with a cubic ease-in: the result rises slowly at first, then faster.
    double easeInValueRatio() const { return valueRatio * valueRatio * valueRatio; }
    double overallDirectionAngle() const { return directionAngle + directionAngleShift; }

    // Angles are in radians, lengths in the ParticleExplosion's coordinates, and speeds per frame.
    std::int64_t createTime = 0; // uptime in milliseconds
    double directionAngle = 0; // flight direction
    double distance = 0; // from the start point, along the flight direction
    double speed = 0, speedAcceleration = 0;
    double scaleSpeed = 0, scaleAcceleration = 0;
    double rotationSpeed = 0;
    double gravityAcceleration = 0; // despite its name, the current falling speed
    double gravityAccelerationValue = 0; // despite its name, the distance fallen so far
    double directionAngleShift = 0; // the wobble's current offset from directionAngle
    double directionAngleShiftValue = 0; // the wobble's phase
    double directionAngleShiftAmplitude = 0; // the wobble's amplitude
    std::uint32_t startX = 0, startY = 0; // the start point
    std::int64_t startSkewTweenTime = 0; // the uptime, in milliseconds, at which the particle begins to skew
    double skewSpeedX = 0, skewSpeedY = 0;
    /// ParticleExplosion can reduce `speedAcceleration` to 0 over a period of time. This is the part of that period
    /// that has passed, from 0 to 1.
    double valueRatio = 0;
};
