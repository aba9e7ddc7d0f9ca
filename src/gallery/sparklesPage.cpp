#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/assets/AtlasAsset.h"
#include "game/ui/effects/AlphaMask.h"
#include "game/ui/effects/FFParticlesView.h"
#include "game/ui/effects/FlaresShineHelper.h"
#include "game/ui/effects/SquareTweenLines.h"
#include "runtime/core/random.h"
#include "runtime/display/Quad.h"

namespace {

/// Adds a dark, clipped field.
View* addField(GallerySheet& sheet, const char* name, double x, double y, double width, double height)
{
    sheet.caption(name, x, y - 14);
    auto view = make<View>();
    view->addChild(make<Quad>(width, height, 0x4a2a8c));
    view->setMask(make<Quad>(width, height));
    return addAt(&sheet, view, x, y);
}

/// Keeps a helper object alive as long as its view.
struct Owner : View {
    explicit Owner(Ref<Object> helper) : helper(std::move(helper)) { }

    Ref<Object> helper;
};

/// Shows flares at a list of points, in order or at random.
void addFlares(View* over, bool random)
{
    auto flares = make<FlaresShineHelper>(over, commonTexture("effects/star"), 40, 40, 0.9);
    flares->setCoordinatesList({{0, 0}, {50, 70}, {100, 10}, {150, 80}, {210, 0}, {220, 100}}, 0, 0);
    flares->play(90, 0.77, random);
    over->addChild(make<Owner>(flares));
}

constexpr const char* sparks = R"(<particleEmitterConfig>
    <maxParticles value="60"/><particleLifeSpan value="0.7"/><particleLifespanVariance value="0.3"/>
    <duration value="0.35"/><angleVariance value="180"/><speed value="190"/><speedVariance value="80"/>
    <gravity x="0" y="320"/><startParticleSize value="34"/><startParticleSizeVariance value="10"/>
    <finishParticleSize value="4"/><rotationEndVariance value="180"/>
    <startColor red="1" green="1" blue="1" alpha="1"/><finishColor red="1" green="0.6" blue="0.9" alpha="0"/>
    <blendFuncSource value="1"/><blendFuncDestination value="771"/>
    </particleEmitterConfig>)";

const GalleryPage page{"sparkles", [](GallerySheet& sheet) {
    addFlares(addField(sheet, "flares in random order", 26, 34, 300, 180), true);
    addFlares(addField(sheet, "flares in list order", 336, 34, 300, 180), false);

    View* daub = addField(sheet, "daub sparks, three textures", 646, 34, 300, 180);
    auto flying = addAt(daub,
        make<FFParticlesView>(std::vector{commonTexture("icons/star"), commonTexture("icons/square"),
                                  commonTexture("effects/star")},
            std::vector<std::string>{sparks}),
        150, 90);
    repeated(flying, 1.5, [flying] { flying->play(); });

    View* cell = addField(sheet, "shockwave around a cell", 956, 34, 300, 180)->addChild(make<View>());
    addAt(cell, make<Quad>(90, 90, 0xffe9c4), 105, 45);
    repeated(cell, 0.8, [cell] { SquareTweenLines::show(cell, 150, 90, 90, 90, 12, 45, 0.5, 0.6); }, 0.25);

    View* lit = addField(sheet, "spotlight", 26, 250, 1230, 400);
    for (int i = 0; i < 10; ++i)
        addAt(lit, make<Image>(commonTexture("buttons/green_base")), 26 + i % 5 * 244, 68 + i / 5 * 200);
    auto mask = addAt(lit, make<AlphaMask>(128, 100, 236, 110, 1230, 400), 0, 0);
    mask->setAlpha(0.78);
    repeated(mask, 1.2, [mask] {
        const int which = randomIndex(10);
        mask->tween(
            128 + which % 5 * 244, 100 + which / 5 * 200, 260 - which * 8, 90 + which * 8, false, 0.4);
    });
}};

}
