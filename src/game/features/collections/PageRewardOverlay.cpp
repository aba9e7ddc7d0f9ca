#include "game/features/collections/PageRewardOverlay.h"

#include "game/core/LayoutHelper.h"
#include "game/features/collections/CollectionContainer.h"
#include "game/features/collections/PageRewardBubbleContent.h"
#include "game/features/collections/bubbles/SpeechBubble.h"
#include "game/features/collections/viewParts.h"

void PageRewardOverlay::initialize()
{
    overlayTrigger_ = addChild(viewParts::dimButton());
    overlayTrigger_->addEventListener(TRIGGERED, {this, [this] { setVisible(false); }});
    content_ = make<PageRewardBubbleContent>();
    bubble_ = addChild(make<SpeechBubble>(content_));
    bubble_->setTail(SpeechBubble::Side::bottom);
}

void PageRewardOverlay::showOverlayForPage(
    CollectionPage* collectionPage, CollectionContainer* collectionContainer)
{
    collectionContainer_ = collectionContainer;
    setVisible(true);
    invalidate(SIZE);
    validate();
    content_->setCollectionPage(collectionPage);
    bubble_->pop();
}

void PageRewardOverlay::updateData(CollectionPage* collectionPage)
{
    if (!collectionPage || collectionPage->comingSoon())
        setVisible(false);
    else if (content_)
        content_->setCollectionPage(collectionPage);
}

void PageRewardOverlay::draw()
{
    if (!isInvalid(SIZE) || !collectionContainer_)
        return;
    overlayTrigger_->setSize(ownWidth(), ownHeight());
    const Point button = collectionContainer_->planeTo(this)(collectionContainer_->getPrizeInfoButtonPoint());
    bubble_->setPosition(button.x, button.y - 32 * pxScale());
}
