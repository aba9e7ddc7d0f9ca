// Factories for the views that represent rewards.
#pragma once
#include "game/ui/widgets/XTextField.h"

class CommodityItem;

struct ItemViewHelper {
    /// Returns the image of a quest's reward, with a centred origin. Returns null if the item is null or has no
    /// image. The caller sets `countLabel` to the quantity, such as "X5". The function changes the label to "5" for
    /// cash, and clears it for a chest or a customizer set.
    static Ref<View> getQuestRewardView(const CommodityItem* item, XTextField* countLabel);
    /// Returns a card that shows dust, for the "YOU GOT:" grid of CommodityTakeOutDialog. `text` is the amount of dust,
    /// such as "128". It appears in the card's corner.
    static Ref<View> getDustForTotalDialogView(const std::string& text);
};
