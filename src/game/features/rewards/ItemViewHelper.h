// Pictures of rewards.
#pragma once
#include "game/ui/widgets/XTextField.h"

class CommodityItem;

struct ItemViewHelper {
    /// Its x and y are the middle of the picture. None for no item and for what has no picture. Where the picture says
    /// how much it is, or there is but one, the label's text changes.
    static Ref<View> getQuestRewardView(const CommodityItem* item, XTextField* countLabel);
    /// Dust that the player has got, as a card.
    static Ref<View> getDustForTotalDialogView(const std::string& text);
};
