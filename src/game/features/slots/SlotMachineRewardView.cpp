#include "game/features/slots/SlotMachineRewardView.h"

#include "game/features/slots/slotsLayout.h"
#include "game/models/slots/SlotsModel.h"

namespace {

constexpr std::size_t SHORTEST_STRIP = 4; // a shorter one would leave gaps in the window

}

SlotMachineRewardView::SlotMachineRewardView(Ref<SlotMachineReward> reward)
    : Image(textureOf(reward->rewardType)), reward(std::move(reward))
{
    centerPivot();
}

Texture SlotMachineRewardView::textureOf(std::string_view rewardType)
{
    const std::string name = SlotMachineRewardType::getRewardTexture(rewardType);
    return name.empty() ? AtlasAsset::getEmptyTexture() : slots::texture(name);
}

std::vector<Ref<SlotMachineRewardView>> SlotMachineRewardView::getRewardViews(const SlotsModel& model)
{
    std::vector<Ref<SlotMachineReward>> rewards = model.reelRewards();
    shuffle(rewards);
    std::vector<Ref<SlotMachineRewardView>> views;
    while (!rewards.empty() && views.size() < SHORTEST_STRIP)
        for (const Ref<SlotMachineReward>& reward : rewards)
            views.push_back(make<SlotMachineRewardView>(reward));
    return views;
}
