#include "game/features/chests/ChestPartsView.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

namespace {

/// Lengths are pixels of the large pictures.
struct ChestLook {
    std::string_view name;
    double bottomX, bottomY; // of the body, seen from the lid
    double lift; // of both
};

constexpr std::array chestLooks{
    ChestLook{"gold", 2, 66, 0},
    ChestLook{"silver", 1, 65, 0},
    ChestLook{"bronze", 1, 56, -5},
    ChestLook{"super", 1, 79, 15},
    ChestLook{"super", 1, 79, 15},
};

constexpr int maxJumpsCount = 3;

Ref<Image> half(const ChestLook& look, std::string_view part)
{
    const std::string name = "dialogs/chest/chest_" + std::string(look.name) + "_" + std::string(part);
    auto image = make<Image>(AtlasAsset::CommonAtlas()->getTexture(name));
    image->setPivot(image->width() / 2, image->height() / 2 + look.lift * pxScale());
    return image;
}

/// Up, down beyond its place, and back.
struct Leap {
    double up, upTime, down, downTime, backTime;
};

Tween<Image>& leap(Image* image, double restY, const Leap& way, double delay)
{
    auto& landing = animationClock.tween(image, way.upTime, Ease::out)
                        .to(SCALE_X, 0.86)
                        .to(SCALE_Y, 1.1)
                        .to(Y, restY - way.up * pxScale())
                        .after(delay)
                        .then(way.downTime, Ease::out)
                        .to(SCALE_X, 1.12)
                        .to(SCALE_Y, 0.92)
                        .to(Y, restY + way.down * pxScale());
    landing.then(way.backTime, Ease::outBack).to(SCALE_X, 1).to(SCALE_Y, 1).to(Y, restY);
    return landing;
}

}

ChestPartsView::ChestPartsView(int chestType, double baseScale, double shiftX, double shiftY)
{
    const ChestLook& look = chestLooks[std::size_t(std::clamp(chestType, 1, int(chestLooks.size())) - 1)];
    topY_ = shiftY;
    bottomY_ = shiftY + look.bottomY * pxScale();
    bottomImage_ = addChild(half(look, "bottom"));
    bottomImage_->setPosition(shiftX + look.bottomX * pxScale(), bottomY_);
    topImage_ = addChild(half(look, "top"));
    topImage_->setPosition(shiftX, topY_);
    setScale(baseScale * baseScale);
}

void ChestPartsView::jump(double delay, bool playSound)
{
    auto& landing = leap(topImage_, topY_, {36, 0.15, 22, 0.2, 0.2}, delay);
    if (playSound)
        landing.onStart({this, [] { SoundManager::instance()->playSfx(SoundAsset::ChestClickHit()); }});
    leap(bottomImage_, bottomY_, {20, 0.15, 10, 0.19, 0.23}, delay);
    if (++jumpsCount_ < maxJumpsCount)
        animationClock.delayedCall(1, {this, [this, playSound] { jump(0, playSound); }});
}
