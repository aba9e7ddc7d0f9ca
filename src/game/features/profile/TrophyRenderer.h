// The trophy of a collection page, as an item of the profile's list. Grey until the page is complete. A tooltip
// describes the trophy's bonus.
#pragma once
#include "runtime/controls/ListItemRenderer.h"

class AnimatedImageAssetContainer;
class CollectionPage;
class TooltipTrigger;
class XTextField;

class TrophyRenderer : public ListItemRenderer {
public:
    /// The size of a trophy's image in design pixels.
    static constexpr int IMAGE_WIDTH = 144, IMAGE_HEIGHT = 190;

    TrophyRenderer();
    ~TrophyRenderer() override;

    /// Returns null if the renderer has no data.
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
