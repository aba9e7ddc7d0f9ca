#include "gallery/FairShelf.h"
#include "gallery/GalleryPage.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/rewards/AwardImageAssetContainer.h"
#include "game/ui/widgets/AnimatedImageAssetContainer.h"
#include "game/ui/widgets/FlipImageAssetContainer.h"
#include "game/ui/widgets/PreloaderXImageWrapper.h"
#include "game/ui/widgets/RemoteImageCache.h"
#include "testing/loadFromPack.h"

namespace {

Rect cardArea()
{
    return {0, 0, AwardImageAssetContainer::WIDTH * pxScale(), AwardImageAssetContainer::HEIGHT * pxScale()};
}

/// Returns a loaded customizer image.
Ref<ImageAsset> imageOf(const std::string& name)
{
    auto image = make<ImageAsset>("customizers/" + name + ".png");
    loadFromPack({image});
    return image;
}

/// Each card appears with a different transition.
void showCards(FairShelf& shelf)
{
    const auto add = [&shelf](Ref<ImageAssetContainer> card, const char* image, const char* remark) {
        card->setScale(0.8);
        card->setLoadingSkin(commonTexture("cards/gold_bg"));
        card->setSource(imageOf(image));
        shelf.add(std::move(card), remark, cardArea());
    };
    add(make<ImageAssetContainer>(), "voiceovers/default", "plain");
    auto grows = make<AnimatedImageAssetContainer>();
    grows->forceAnimationOnSet = true;
    add(std::move(grows), "daubers/classic_blue", "scales in");
    auto flips = make<FlipImageAssetContainer>();
    flips->forceAnimationOnSet = true;
    add(std::move(flips), "cards/midnight", "flips");
}

void showAwards(FairShelf& shelf)
{
    for (const auto& [image, glow, number] : {std::tuple("daubers/classic_red", "cards/card_glow_cian", ""),
             {"cards/classic_blue", "cards/card_glow_blue", ""},
             {"cards/lantern", "cards/card_glow_gold", "x12"}}) {
        auto award = make<AwardImageAssetContainer>(imageOf(image), glow, number);
        award->setScale(0.8);
        shelf.add(std::move(award), "", cardArea());
    }
}

void showAvatars(GallerySheet& sheet, FairShelf& shelf)
{
    const auto add = [&shelf](const std::string& address, const char* remark) {
        auto image = make<PreloaderXImageWrapper>(AtlasAsset::getEmptyTexture(), address, true);
        image->setWidth(150 * pxScale());
        image->setHeight(150 * pxScale());
        shelf.add(std::move(image), remark);
    };
    for (const char* name : {"1", "2", "3"}) {
        const std::string address = "https://players/" + std::string(name);
        RemoteImageCache::instance()->add(
            address, sheet.loadTexture("720/images/avatars/" + std::string(name) + ".png"));
        add(address, "cached");
    }
    add("", "no address");
    add("http://192.0.2.1/", "unreachable");
}

const GalleryPage page{"pictures", [](GallerySheet& sheet) {
    FairShelf shelf(sheet);
    shelf.startRow(240);
    showCards(shelf);
    showAwards(shelf);
    shelf.startRow(190);
    showAvatars(sheet, shelf);
}, GalleryPage::Stage::game};

}
