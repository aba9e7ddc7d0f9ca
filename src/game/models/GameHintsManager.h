// Hints that show the called numbers on the player's cards: whether there are any, and what they cost.
#pragma once
#include "runtime/core/EventDispatcher.h"

class GameHintsManager : public EventDispatcher {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    bool isEnabledOnServer() const { return isEnabledOnServer_; }
    /// So many rounds are free.
    std::uint32_t freeDaubHintRounds() const { return freeDaubHintRounds_; }
    /// Of one hint, in cash
    std::uint32_t hintPrice() const { return hintPrice_; }

private:
    bool isEnabledOnServer_ = true;
    std::uint32_t freeDaubHintRounds_ = 0;
    std::uint32_t hintPrice_ = 0;
};
