// Hints that show the called numbers on the player's cards: whether there are any, how they look, and what they cost.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// They are free in a player's first rounds. Later each set of cards takes one that he has bought.
class GameHintsManager : public EventDispatcher {
public:
    /// So many have been added.
    static constexpr EventType<std::int32_t> EVENT_CHANGE_ADD{"EVENT_GAME_HINTS_ADD"};

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    bool isEnabled() const;
    /// The cards that the player holds have taken their hint already.
    bool isEnabledForCurrentRound() const;

    bool isEnabledOnServer() const { return isEnabledOnServer_; }
    /// So many rounds are free.
    std::uint32_t freeDaubHintRounds() const { return freeDaubHintRounds_; }
    /// Of one hint, in cash
    std::uint32_t hintPrice() const { return hintPrice_; }
    /// Bought, and not used yet.
    std::int32_t purchasedDaubHint() const;

    /// Of the animation on a cell: it grows fainter while the player learns the game.
    double cellHintAlpha() const;
    /// How often it plays; 0 is without end.
    int cellAnimationRepeatCount() const;

    /// A round with these cards is over, or the player leaves it. Who has no cards uses no hint.
    void useDaubHint(const std::string& gameId);
    /// False when the player cannot pay.
    bool purchase(std::int32_t count);
    void add(std::int32_t count);

private:
    void setPurchasedDaubHint(std::int32_t count);

    bool isEnabledOnServer_ = true;
    std::uint32_t freeDaubHintRounds_ = 0;
    std::uint32_t hintPrice_ = 0;
    std::string lastGameId_; // the cards that took the last hint
};
