// What happens in the game, for those who count it.
#pragma once

class StakeData;

class IQuestNotifier {
public:
    virtual ~IQuestNotifier() = default;

    /// Negative when the player has spent it. `source` tells what for.
    virtual void cashCollected(std::int32_t /*quantity*/, const std::string& /*source*/) { }
    /// In a round that is over.
    virtual void scoreEarned(std::int32_t /*score*/, StakeData*) { }
};
