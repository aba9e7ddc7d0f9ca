// One symbol on a reel of the slot machine.
#pragma once
#include "game/models/slots/SlotMachineReward.h"
#include "runtime/display/Image.h"

class SlotsModel;

/// Its pivot is in its centre.
class SlotMachineRewardView : public Image {
public:
    explicit SlotMachineRewardView(Ref<SlotMachineReward> reward);

    /// Returns the symbols of a new reel: all those of the machine in random order, repeated if they are too few.
    static std::vector<Ref<SlotMachineRewardView>> getRewardViews(const SlotsModel& model);
    /// Returns a blank texture for a type without a symbol.
    static Texture textureOf(std::string_view rewardType);

    const Ref<SlotMachineReward> reward;
};
