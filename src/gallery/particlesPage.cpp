#include "gallery/GalleryPage.h"
#include "runtime/display/Quad.h"
#include "runtime/particles/ParticleSystem.h"

namespace {

void emit(GallerySheet& sheet, const char* name, double x, double y, const char* picture,
    const ParticleOptions& options)
{
    sheet.caption(name, x - 140, y - 130);
    place(&sheet, make<Quad>(280, 240, 0x231650), x - 140, y - 110);
    auto system = make<ParticleSystem>(sheet.texture("common", picture), options);
    place(&sheet, system, x, y + 10)->start();
}

const GalleryPage particles{"particles", [](GallerySheet& sheet) {
    const char* flake = "effects/snowflake_2";
    emit(sheet, "thrown, and falling", 180, 170, flake,
        {.maxParticles = 60,
            .duration = -1,
            .lifespan = 1,
            .lifespanVariance = 0.3,
            .angle = 270,
            .angleVariance = 25,
            .speed = 260,
            .speedVariance = 60,
            .gravity = {0, 420},
            .startParticleSize = 26,
            .finishParticleSize = 8,
            .startColor = {1, 0.9, 0.4, 1},
            .finishColor = {1, 0.3, 0.3, 0}});
    emit(sheet, "about the middle", 500, 170, flake,
        {.emitterType = ParticleOptions::radialKind,
            .maxParticles = 80,
            .duration = -1,
            .lifespan = 1.5,
            .angleVariance = 180,
            .maxRadius = 100,
            .rotatePerSecond = 160,
            .startParticleSize = 6,
            .finishParticleSize = 30,
            .startColor = {0.4, 0.8, 1, 0},
            .finishColor = {0.8, 0.5, 1, 1}});
    emit(sheet, "added to what is beneath", 820, 170, flake,
        {.maxParticles = 60,
            .duration = -1,
            .lifespan = 1,
            .angleVariance = 180,
            .speed = 60,
            .startParticleSize = 70,
            .finishParticleSize = 20,
            .startColor = {1, 0.5, 0.1, 0.5},
            .finishColor = {0.8, 0.1, 0.1, 0},
            .blendFuncSource = BlendFactor::sourceAlpha,
            .blendFuncDestination = BlendFactor::one});
    emit(sheet, "sliding round, turned as they fly", 1100, 170, "arrow",
        {.maxParticles = 24,
            .duration = -1,
            .lifespan = 1.6,
            .angleVariance = 180,
            .emitAngleAlignedRotation = true,
            .speed = 60,
            .tangentialAcceleration = 60,
            .startParticleSize = 24,
            .finishParticleSize = 24});
    emit(sheet, "snow", 180, 470, flake,
        {.maxParticles = 300,
            .duration = -1,
            .emissionRate = 30,
            .lifespan = 5,
            .sourcePosition = {0, -130},
            .sourcePositionVariance = {130, 0},
            .angle = 90,
            .angleVariance = 20,
            .speed = 45,
            .speedVariance = 15,
            .startParticleSize = 10,
            .startParticleSizeVariance = 7,
            .finishParticleSize = 3});
}};

}
