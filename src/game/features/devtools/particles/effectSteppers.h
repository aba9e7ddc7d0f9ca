// The numeric inputs of the particle editor. Each edits the ParticleExplosion parameter named by its key.
// The misspelt keys are the parameters' real names.
#pragma once
#include "runtime/controls/ValueRange.h"

/// `column` is the column of the editor, from 0. `range` is {minimum, maximum, step}.
struct EffectStepper {
    std::size_t column;
    const char* label;
    const char* key;
    ValueRange range;
};

inline constexpr std::size_t EFFECT_STEPPER_COLUMNS = 4;

inline constexpr EffectStepper EFFECT_STEPPERS[]{
    {0, "start scale", "startScale", {0, 4, 0.1}},
    {0, "speed", "speed", {-8, 8, 0.1}},
    {0, "scaleSpeed", "scaleSpeed", {-0.5, 0.5, 0.001}},
    {0, "start fade", "startFade", {0, 1, 0.05}},
    {0, "fade speed", "fadeSpeed", {0, 0.2, 0.02}},
    {0, "speed acceler", "speedAcceleration", {-1, 1, 0.01}},
    {0, "scale acceler", "scaleAcceleration", {-0.1, 0.1, 0.00025}},
    {0, "gravity", "gravityAcceleration", {-0.3, 0.3, 0.01}},
    {0, "skew amplitude", "skewAplitude", {0, 2, 0.025}},
    {1, "minEmitterRadius", "minEmitterRadius", {0, 300, 1}},
    {1, "maxEmitterRadius", "maxEmitterRadius", {0, 300, 1}},
    {1, "start particles", "startParticlesCount", {0, 60, 1}},
    {1, "emit time", "playMilliseconds", {0, 1800, 20}},
    {1, "max particles", "maxParticles", {0, 60, 1}},
    {1, "emission time", "minEmissionTime", {0, 500, 20}},
    {2, "emitDirectionAngle", "emitDirectionAngle", {0, 360, 1}},
    {2, "emitAngleAmplitude", "emitAngleAmplitude", {0, 360, 1}},
    {2, "rotation speed", "rotationSpeed", {-30, 30, 1}},
    {2, "start angle multiplier", "startAngleMultiplier", {-3, 3, 0.005}},
    {2, "direction angle shift speed", "directionAngleShiftSpeed", {-10, 10, 1}},
    {2, "direction angle shift amplitide", "directionAngleShiftAmplitide", {-100, 100, 1}},
    {2, "direction angle speed", "directionAngleSpeed", {-10, 10, 0.005}},
    {3, "random multiplier", "randomMultiplier", {-5, 5, 0.005}},
    {3, "fastParticlesRatio", "fastParticlesRatio", {-5, 5, 0.005}},
    {3, "fastRandomMultiplier", "fastRandomMultiplier", {-10, 10, 0.005}},
    {3, "fastRotationRatio", "fastRotationRatio", {-10, 10, 0.005}},
    {3, "fastRotationMult", "fastRotationMultiplier", {-10, 10, 0.005}},
    {3, "startScaleRandomMult", "startScaleRandomMultiplier", {-10, 10, 0.005}},
    {3, "startFadeRandomMult", "startFadeRandomMultiplier", {-10, 10, 0.005}},
    {3, "dirAngleShiftAmplitRandMult", "directionAngleShiftAmplitideRandomMultiplier", {-10, 10, 0.005}},
};
