// Factories for the views that represent rewards.
#pragma once
#include "game/ui/widgets/XTextField.h"

class CommodityItem;

struct ItemViewHelper {
    /// Returns a view with a centred origin, or null if the item is null or has no image. Sets the label to the
    /// plain quantity for cash, and clears it for a chest or a customizer set.
    static Ref<View> getQuestRewardView(const CommodityItem* item, XTextField* countLabel);
    /// Returns an award card for an amount of dust.
    static Ref<View> getDustForTotalDialogView(const std::string& text);
};
