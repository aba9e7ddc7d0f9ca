#include "game/features/round/card/CellDaubEffect.h"

#include "game/core/LayoutHelper.h"
#include "game/models/skinning/SkinningData.h"
#include "game/models/skinning/SkinningDauberData.h"
#include "game/ui/effects/FFParticlesView.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/random.h"

namespace {

struct Kind {
    std::string_view type;
    ParticleProperties properties;
    ParticleWobble wobble = {.speed = 0, .amplitude = 0};
    double speedAcceleration = 0;
    ParticleFineProperties fine = {.startScale = 1.2,
        .startScaleRandomMultiplier = 1,
        .fastParticlesRatio = 0,
        .fastRandomMultiplier = 0,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0};
    double startAngleMultiplier = 1;
    double startFade = 1;
    struct {
        std::uint32_t milliseconds, maxParticles, startParticles, minEmissionTime;
    } play;
};

const std::array kinds{
    Kind{.type = CellDaubEffect::EXPLOSION,
        .properties = {.speed = 6, .scaleSpeed = -0.055, .rotationSpeed = 0, .randomMultiplier = 0.1},
        .speedAcceleration = -0.16,
        .play = {150, 30, 15, 0}},
    Kind{.type = CellDaubEffect::EXPLOSION_WAVE,
        .properties = {.minEmitterRadius = 49,
            .speed = 0.9,
            .scaleSpeed = -0.019,
            .rotationSpeed = 0.03,
            .randomMultiplier = 0.1},
        .wobble = {.speed = 0.1, .amplitude = 14},
        .play = {550, 25, 2, 60}},
    Kind{.type = CellDaubEffect::EXPLOSION_WAVE_INSIDE,
        .properties = {.minEmitterRadius = 40,
            .speed = 3,
            .scaleSpeed = -0.018,
            .rotationSpeed = 0.03,
            .randomMultiplier = 0.1,
            .onlyPositiveDistance = true},
        .wobble = {.speed = 0.09, .amplitude = 18},
        .speedAcceleration = -0.08,
        .play = {350, 20, 2, 20}},
    Kind{.type = CellDaubEffect::VOLUME_SPARKLING,
        .properties = {.minEmitterRadius = 40,
            .maxEmitterRadius = 100,
            .speed = 0,
            .scaleSpeed = -0.043,
            .rotationSpeed = 0,
            .fadeSpeed = 0.06,
            .randomMultiplier = 0.7,
            .onlyPositiveDistance = true},
        .fine = {.startScale = 2.3,
            .startScaleRandomMultiplier = 0.7,
            .fastParticlesRatio = 0.4,
            .fastRandomMultiplier = 1.6},
        .startAngleMultiplier = 0,
        .startFade = 0.01,
        .play = {950, 15, 5, 100}},
    Kind{.type = CellDaubEffect::WHIRLPOOL,
        .properties = {.minEmitterRadius = 49,
            .speed = 1,
            .scaleSpeed = -0.019,
            .rotationSpeed = 0.03,
            .fadeSpeed = 0.05,
            .randomMultiplier = 0.1},
        .wobble = {.speed = 0.4, .amplitude = 0, .directionAngleSpeed = 0.05},
        .startFade = 0.01,
        .play = {650, 25, 0, 80}},
};

std::vector<Texture> texturesOf(const AtlasAsset* atlas, const std::vector<std::string>& names)
{
    std::vector<Texture> textures;
    for (const std::string& name : names)
        textures.push_back(atlas->getTexture(name));
    return textures;
}

Ref<ParticleExplosion> explosion(AtlasAsset* atlas, const std::vector<std::string>& textures,
    const Kind& kind, const CellDaubEffect::Options& options)
{
    auto sparks = make<ParticleExplosion>(atlas, textures, options.colors);
    sparks->getMirvoParticleFunction = options.getParticlesFunction;
    // Keep references to the textures, because a previewed dauber may be unloaded while the effect is running.
    if (!options.getParticlesFunction)
        sparks->getMirvoParticleFunction = [held = texturesOf(atlas, textures)] {
            return make<MirvoParticleItem>(
                held[held.size() == 1 ? 0 : std::size_t(randomIndex(held.size()))]);
        };
    ParticleProperties properties = kind.properties;
    properties.minEmitterRadius = int(properties.minEmitterRadius * pxScale());
    properties.maxEmitterRadius = int(properties.maxEmitterRadius * pxScale());
    sparks->setProperties(properties);
    sparks->setFineProperties(kind.fine);
    sparks->setDirectionAngleProperties(kind.wobble);
    sparks->setAccelerationProperties(kind.speedAcceleration);
    sparks->setEmitDirectionAngleProperties(kind.startAngleMultiplier);
    sparks->setFadeProperties(kind.startFade);
    sparks->setPlayProperties(
        kind.play.milliseconds, kind.play.maxParticles, kind.play.startParticles, kind.play.minEmissionTime);
    sparks->addEventListener(View::COMPLETE, {sparks, &View::removeFromParent});
    return sparks;
}

}

void CellDaubEffect::showCurrent(View* container, bool x2, double x, double y)
{
    const SkinningDauberData* dauber = gameManager()->skinningData()->dauberSkin();
    show(container, dauber->atlas(), dauber->getParticlesTextureNames(x2), dauber->particleAnimation(), x, y,
        {});
}

View* CellDaubEffect::show(View* container, AtlasAsset* atlas, const std::vector<std::string>& textures,
    std::string_view type, double x, double y, const Options& options)
{
    Ref<View> view;
    if (type == CUSTOM_FF_PARTICLES) {
        view = make<FFParticlesView>(texturesOf(atlas, textures), options.settings);
    } else {
        const auto kind = std::ranges::find(kinds, type, &Kind::type);
        if (kind == kinds.end())
            return nullptr;
        view = explosion(atlas, textures, *kind, options);
    }
    view->setPosition(x, y);
    container->addChild(view);
    if (options.callPlay)
        play(view);
    return view;
}

void CellDaubEffect::play(View* view)
{
    if (auto* sparks = dynamic_cast<ParticleExplosion*>(view))
        sparks->start();
    else if (auto* particles = dynamic_cast<FFParticlesView*>(view))
        particles->play();
}

void CellDaubEffect::stop(View* view)
{
    if (auto* sparks = dynamic_cast<ParticleExplosion*>(view))
        sparks->stop();
    else if (auto* particles = dynamic_cast<FFParticlesView*>(view))
        particles->stop();
}

const char* CellDaubEffect::getNextEffectType(std::string_view type)
{
    const auto found =
        std::ranges::find(typesList, type, [](const char* each) { return std::string_view(each); });
    return found == typesList.end() || found + 1 == typesList.end() ? typesList.front() : *(found + 1);
}
