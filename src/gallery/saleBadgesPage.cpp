#include "gallery/FairShelf.h"
#include "gallery/GalleryPage.h"
#include "game/features/offers/SaleBadgeView.h"
#include "game/models/offers/OfferBadgeType.h"

namespace {

const GalleryPage page{"saleBadges", [](GallerySheet& sheet) {
    using enum SaleBadgeView::Type;
    FairShelf shelf(sheet);
    const ValueDataTable colors = OfferBadgeType::defaultTable();
    for (const auto& [type, height] :
        {std::pair(TYPE_BIG, 190), {TYPE_BIG_BORDERED, 170}, {TYPE_SMALL, 110}}) {
        shelf.startRow(height, 150);
        for (const double percent : {5, 70, 100, 600, 1200})
            shelf.add(make<SaleBadgeView>(type, colors, percent, Texture(), "", nullptr, 1, 100));
        shelf.add(make<SaleBadgeView>(type, colors, 0, Texture(), "free!"))->showJump(3000, 0);
    }
}, GalleryPage::Stage::game};

const GalleryPage previewPage{"saleBadgeTypes", [](GallerySheet& sheet) {
    FairShelf background(sheet);
    SaleBadgeView::debugPreviewAllBadges(&sheet);
}, GalleryPage::Stage::game};

}
