// Shows what completing a page gives: its prizes, its trophy and its permanent bonus.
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
    Ref<PageRewardPrizeDisplay> cashPlayerValueView_, energyPlayerValueView_;
    Ref<ImageAssetContainer> trophyImage_;
};
