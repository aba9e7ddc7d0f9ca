#include "game/features/store/chests/ChestStoreContent.h"

#include "game/features/store/chests/ChestPanel.h"
#include "game/features/store/chests/DescriptionPanel.h"
#include "game/features/store/storeViews.h"

using namespace storeViews;

ChestStoreContent::ChestStoreContent(double animationDelay)
{
    callAfter(animationDelay, {this, &ChestStoreContent::showPanels});
}

void ChestStoreContent::showPanels()
{
    DescriptionPanel* description = addChild(make<DescriptionPanel>());
    place(description, 446, 16);
    description->animateAppearance(0.27);
    ChestPanel* chest = addChild(make<ChestPanel>());
    place(chest, 16, 16);
    chest->animateAppearance(0.24);
}
