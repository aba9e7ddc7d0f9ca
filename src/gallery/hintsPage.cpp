#include "gallery/GalleryPage.h"
#include "gallery/repeated.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/tutorial/TutorialHand.h"
#include "game/ui/effects/Spotlight.h"

namespace {

struct Target {
    const char* image;
    double x, y; // centre, as a fraction of the stage
    Point hand; // offset of the hand, as a fraction of the image
    double turn;
    bool fromTheRight;
};

constexpr std::array targets{
    Target{"buy_cards/button_play", 0.28, 0.3, {-0.4, 0}, 0, false},
    Target{"bars/rank", 0.72, 0.3, {0.3, 0}, 0, true},
    Target{"powerup/icon_bg", 0.5, 0.72, {-0.3, 0.3}, -std::numbers::pi / 4, false},
};

const GalleryPage page{"hints", [](GallerySheet& sheet) {
    const double width = layoutHelper()->stageWidth(), height = layoutHelper()->stageHeight();
    sheet.addBackground();
    std::vector<Rect> holes;
    std::vector<Ref<TutorialHand>> hands;
    for (const Target& target : targets) {
        auto image =
            addAt(&sheet, make<Image>(commonTexture(target.image)), target.x * width, target.y * height);
        image->centerPivot();
        const double imageWidth = image->width(), imageHeight = image->height();
        holes.push_back({image->x() - 0.6 * imageWidth, image->y() - 0.6 * imageHeight, 1.2 * imageWidth,
            1.2 * imageHeight});
        auto hand = make<TutorialHand>();
        hand->setPosition(image->x() + target.hand.x * imageWidth, image->y() + target.hand.y * imageHeight);
        hand->setRotation(target.turn);
        hand->setScaleX(target.fromTheRight ? -1 : 1);
        hands.push_back(hand);
    }
    auto spotlight =
        sheet.addChild(make<Spotlight>(Point{width / 2, height / 2}, Point{0.7 * width, 0.9 * height}, true));
    for (const auto& hand : hands) {
        sheet.addChild(hand);
        hand->point(0.5);
    }
    repeated(spotlight, 2.2, [spotlight, holes, next = std::size_t(0)]() mutable {
        spotlight->show(holes[next++ % holes.size()], 0.4);
    });
}, GalleryPage::Stage::game};

}
