#include "game/features/inventory/bubbles/Card3DFlipView.h"

#include "game/assets/AnimationContainer.h"
#include "game/core/LayoutHelper.h"
#include "game/features/collections/cards/CardItemRenderer.h"
#include "game/features/collections/viewParts.h"
#include "game/ui/UIConstructor.h"

Card3DFlipView::Card3DFlipView()
{
    setSize(176 * pxScale(), 214 * pxScale());
}

Card3DFlipView::~Card3DFlipView() = default;

void Card3DFlipView::setItem(CustomizerItemBase* item)
{
    if (item == item_)
        return;
    item_ = item;
    invalidate(DATA);
}

void Card3DFlipView::initialize()
{
    auto loadingFace = make<View>();
    loadingFace->addChild(viewParts::clearArea(WIDTH, HEIGHT));
    cover_ = loadingFace->addChild(UIConstructor::icon("dialogs/inventory_card_cover"));
    loadingAnimation_ = loadingFace->addChild(make<AnimationContainer>(MovieClipAsset::PackBase()));
    place(loadingAnimation_, 64, 84);

    assetContainer_ = addChild(make<FlipImageAssetContainer>());
    assetContainer_->setPivot(HAlign::center, VAlign::center);
    assetContainer_->setImageSize(WIDTH, HEIGHT);
    assetContainer_->setScale(CardItemRenderer::CARD_SCALE);
    assetContainer_->setPosition(ownWidth() / 2, ownHeight() / 2);
    assetContainer_->setLoadingSkin(std::move(loadingFace));
}

void Card3DFlipView::draw()
{
    if (!isInvalid(DATA))
        return;
    assetContainer_->setVisible(item_.get() != nullptr);
    if (!item_)
        return assetContainer_->setSource({});
    const bool loading = !item_->uiAsset()->loaded();
    assetContainer_->setSource(Ref(item_->uiAsset()));
    loadingAnimation_->setVisible(loading);
    cover_->setColors(loading ? std::optional(combined(contrast(-0.5), lighter(-0.5))) : std::nullopt);
    if (loading)
        loadingAnimation_->playTimeline("loading_white", true, true, 24);
}
