#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/round/card/CellDaubEffect.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/display/Quad.h"

namespace {

using std::numbers::pi;
using Names = std::vector<std::string>;

struct Burst {
    const char* name;
    Names textures;
    void (*set)(ParticleExplosion&);
    double scale = 0.7;
    double y = 0; // offset from the centre of its field
    double delay = 0; // so that all effects peak at the same time
};

const std::vector<Burst> bursts{
    {"cash bonus coins", {"icons/cash_1", "icons/cash_2"},
        [](ParticleExplosion& burst) {
    burst.setProperties({.speed = 17, .scaleSpeed = -0.0025, .randomMultiplier = 0.4});
    burst.setAccelerationProperties(-0.35);
    burst.speedAccelerationEasingSpeed = 0.015;
    burst.speedAccelerationMin = -2;
    burst.speedAccelerationMax = -0.1;
    burst.setFineProperties({.startScale = 0.6,
        .startScaleRandomMultiplier = 0.7,
        .fastParticlesRatio = 0.4,
        .fastRandomMultiplier = 1.5,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0});
    burst.setDirectionAngleProperties({.speed = 0.02, .amplitude = 10, .randomMultiplier = 0.1});
    burst.gravityAcceleration = 0.07;
    burst.skewAplitude = 0.2;
    burst.skewTweensDelay = 1000;
    burst.lifetime = 5000;
    burst.scaleSpeedRandomAmplitude = 0.005;
    burst.scaleMin = 0.75;
    burst.scaleMax = 2.5;
    burst.setEmitDirectionAngleProperties(1, -pi / 2, 2 * pi / 3);
    burst.startXAmplitude = 200;
    burst.boundsRect = Rect{-400, -800, 800, 950};
    burst.setPlayProperties(750, 140, 90);
}, 0.45, 70, 0.1},
    {"puffs", {"effects/puff_ball"},
        [](ParticleExplosion& burst) {
    burst.setProperties({.speed = 2.8, .scaleSpeed = -0.003, .fadeSpeed = -0.008});
    burst.setFineProperties({.startScale = 0.4,
        .startScaleRandomMultiplier = 0.7,
        .fastParticlesRatio = 0,
        .fastRandomMultiplier = 0,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0,
        .startYAmplitude = 56});
    burst.setDirectionAngleProperties({.speed = 0.04, .amplitude = 4});
    burst.setEmitDirectionAngleProperties(1, 0, 0);
    burst.setPlayProperties(0, 16, 0, 180);
}, 0.7, -28},
    {"chest smoke", {"effects/green_puff"},
        [](ParticleExplosion& burst) {
    burst.setProperties({.minEmitterRadius = 30, .speed = 3.8, .scaleSpeed = -0.001, .rotationSpeed = 0});
    burst.setFineProperties({.startScale = 0.5,
        .fastParticlesRatio = 0,
        .fastRandomMultiplier = 0,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0});
    burst.setAccelerationProperties(-0.06, -0.00025);
    burst.setEmitDirectionAngle(90);
    burst.setEmitAngleAmplitude(235);
    burst.setDirectionAngleShiftSpeed(3);
    burst.setDirectionAngleShiftAmplitide(7);
    burst.setPlayProperties(0, 16, 3, 250);
}, 0.9, -30},
};

const std::vector<Color> rainbow{0xffd84a, 0xff9577, 0xffa7d1, 0x80d7ff, 0x98e95c};

constexpr double width = 300, height = 194;

/// Adds a dark, clipped field with its origin at the centre.
View* addField(GallerySheet& sheet, const char* name, int index)
{
    const double x = 26 + index % 4 * (width + 10), y = 34 + index / 4 * (height + 32);
    sheet.caption(name, x, y - 14);
    addAt(&sheet, make<Quad>(width, height, 0x4a2a8c), x, y);
    auto window = make<View>();
    auto shape = make<Quad>(width, height);
    shape->setPosition(-width / 2, -height / 2);
    window->setMask(shape);
    return addAt(&sheet, window, x + width / 2, y + height / 2);
}

const GalleryPage page{"bursts", [](GallerySheet& sheet) {
    int index = 0;
    for (const char* type : CellDaubEffect::typesList) {
        if (type == CellDaubEffect::CUSTOM_FF_PARTICLES)
            continue;
        View* at = addField(sheet, type, index++)->addChild(make<View>());
        at->setScale(0.7);
        const bool sparkles = type == CellDaubEffect::VOLUME_SPARKLING;
        repeated(at, 2.5, [at, type, sparkles] {
            CellDaubEffect::show(at, AtlasAsset::CommonAtlas(), {sparkles ? "effects/star" : "icons/star"},
                type, 0, 0, {.colors = sparkles ? std::vector<Color>() : rainbow});
        }, type == CellDaubEffect::EXPLOSION ? 0.25 : 0);
    }
    for (const Burst& each : bursts) {
        View* at = addField(sheet, each.name, index++);
        auto burst = at->addChild(make<ParticleExplosion>(AtlasAsset::CommonAtlas(), each.textures));
        burst->setScale(each.scale);
        burst->setY(each.y);
        each.set(*burst);
        if (burst->playMilliseconds == 0)
            burst->start();
        else
            repeated(burst, 2.5, [burst] { burst->start(); }, each.delay);
    }
    View* small = addField(sheet, "stars and squares", index++);
    repeated(
        small, 2.5, [small] { EffectsManager::showParticleColoredStarsAndSquares(small, 0.8, 0, 0); }, 0.25);
    for (const int type : {EffectsManager::COLORED_STARS_SQUARES_LOZENGE_TYPE_MEDIUM,
             EffectsManager::COLORED_STARS_SQUARES_LOZENGE_TYPE_BIG}) {
        View* stars = addField(sheet, type == 0 ? "stars, squares and lozenges" : "the same, large", index++);
        repeated(stars, 2.5, [stars, type] {
            EffectsManager::showParticleColoredStarsSquaresLozenge(stars, 0.4, 0, 0, type);
        }, 0.1);
    }
    auto confetti = EffectsManager::getConfettiParticleExplosion();
    confetti->setScale(0.45);
    addField(sheet, "confetti", index)->addChild(confetti);
    repeated(confetti, 4, [confetti = confetti.get()] { confetti->play(400, 150, 110); });
}};

}
