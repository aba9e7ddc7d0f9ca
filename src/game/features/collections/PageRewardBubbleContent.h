// The content of PageRewardOverlay's speech bubble: what the player gets for completing a collection page (prizes, a
// trophy and a permanent bonus).
#pragma once
#include "game/models/collections/CollectionPage.h"
#include "runtime/controls/Control.h"

class ImageAssetContainer;
class PageRewardPrizeDisplay;
class XTextField;

class PageRewardBubbleContent : public Control {
public:
    PageRewardBubbleContent();

    CollectionPage* collectionPage() const { return collectionPage_; }
    void setCollectionPage(CollectionPage* page);

protected:
    void initialize() override;
    void draw() override;

private:
    Ref<CollectionPage> collectionPage_;
    Ref<XTextField> pageNameLabel_, permanentBonusLabel_;
    // The prizes: cash and power-ups
    Ref<PageRewardPrizeDisplay> cashPrize_, powerupsPrize_;
    Ref<ImageAssetContainer> trophyImage_;
};
