// The trophy of a page: grey until the page is complete, and what it gives.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class AnimatedImageAssetContainer;
class CollectionPage;
class TooltipTrigger;
class XTextField;

class TrophyRenderer : public ListItemRenderer {
public:
    TrophyRenderer();
    ~TrophyRenderer() override;

    /// None while it shows nothing.
    CollectionPage* collectionPage() const;

protected:
    void initialize() override;
    void draw() override;

private:
    void updateTooltipToBonus(const std::string& collectionName, const protocol::ModificatorMessage* effect);

    Ref<AnimatedImageAssetContainer> image_;
    Ref<XTextField> collectionNameLabel_;
    Ref<TooltipTrigger> tooltipTrigger_;
};
