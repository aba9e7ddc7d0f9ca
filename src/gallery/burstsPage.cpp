#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/lobby/CashBonusProgress.h"
#include "game/features/round/card/CellDaubEffect.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/display/Quad.h"

namespace {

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
    auto coins = CashBonusProgress::createCoins();
    coins->setScale(0.45);
    coins->setY(70);
    addField(sheet, "cash bonus coins", index++)->addChild(coins);
    repeated(coins, 2.5, [coins = coins.get()] { coins->start(); }, 0.1);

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
    repeated(confetti, 5, [confetti = confetti.get()] { confetti->play(400, 150, 110); });
}};

}
