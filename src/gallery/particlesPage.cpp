#include "gallery/GalleryPage.h"
#include "runtime/display/Quad.h"
#include "runtime/particles/ParticleSystem.h"
#include "runtime/storage/Xml.h"
#include "runtime/storage/files.h"

namespace {

/// Returns a white texture whose alpha is given by a function.
template <class Opacity>
Texture drawn(Opacity opacity)
{
    constexpr int size = 32;
    Bitmap bitmap(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const double value = opacity((x + 0.5) * 2 / size - 1, (y + 0.5) * 2 / size - 1);
            std::fill_n(bitmap.at(x, y), 4, std::uint8_t(std::clamp(value, 0.0, 1.0) * 255));
        }
    return Texture(std::move(bitmap));
}

void emit(GallerySheet& sheet, const char* name, double x, double y, const Texture& image,
    const ParticleOptions& options)
{
    sheet.caption(name, x - 140, y - 130);
    addAt(&sheet, make<Quad>(280, 240, 0x4a2a8c), x - 140, y - 110);
    auto system = make<ParticleSystem>(image, options);
    addAt(&sheet, system, x, y + 10)->start();
}

const GalleryPage particles{"particles", [](GallerySheet& sheet) {
    const Texture flake = drawn([](double x, double y) { return 1.5 - 1.5 * std::hypot(x, y); });
    const Texture arrow =
        drawn([](double x, double y) { return 12 * (0.9 - std::abs(y) * 2 - std::abs(x)) * (x > -0.9); });
    emit(sheet, "gravity emitter", 180, 170, flake,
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
    emit(sheet, "radial emitter", 490, 170, flake,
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
    emit(sheet, "additive blending", 800, 170, flake,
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
    emit(sheet, "rotated to their direction", 1110, 170, arrow,
        {.maxParticles = 24,
            .duration = -1,
            .lifespan = 1.6,
            .angleVariance = 180,
            .emitAngleAlignedRotation = true,
            .speed = 60,
            .tangentialAcceleration = 60,
            .startParticleSize = 24,
            .finishParticleSize = 24});
    emit(sheet, "multiply blending", 490, 470, flake,
        {.maxParticles = 40,
            .duration = -1,
            .lifespan = 1.5,
            .angleVariance = 180,
            .speed = 70,
            .startParticleSize = 50,
            .finishParticleSize = 50,
            .startColor = {1, 0.3, 0.3, 1},
            .finishColor = {0.3, 1, 1, 1},
            .blendFuncSource = BlendFactor::destinationColor,
            .blendFuncDestination = BlendFactor::oneMinusSourceAlpha});
    const std::string file = programFolder() + "pack/particles/snow.pex";
    ParticleOptions snow = ParticleOptions::read(Xml::parse(readFile(file)), file);
    snow.sourcePosition = {0, -130};
    snow.sourcePositionVariance.x = 130;
    snow.lifespan = 4;
    emit(sheet, "snow from the content pack", 180, 470, flake, snow);
}};

}
