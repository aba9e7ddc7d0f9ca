// Daub hints, which highlight called numbers on the player's cards: their availability, appearance and price.
#pragma once
#include "runtime/core/EventDispatcher.h"

/// Hints are free in a player's first rounds. After that, each round uses up one purchased hint, however many cards
/// the player has. The hint is used up when the player leaves the round or the round ends. Cards bought while another
/// round is running are an exception: their hint is used up when that round ends, before their own round begins.
class GameHintsManager : public EventDispatcher {
public:
    /// Dispatched by add(), with the number of hints added.
    static constexpr EventType<std::int32_t> EVENT_CHANGE_ADD{"EVENT_GAME_HINTS_ADD"};

    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    /// Whether the player has hints: free ones, purchased ones, or one already used up for the current cards. Always
    /// false if the static data disables hints.
    bool isEnabled() const;
    /// Whether a purchased hint has already been used up for the player's current cards. These cards then show hints
    /// even if no purchased hints are left.
    bool isEnabledForCurrentRound() const;

    /// Whether the static data enables daub hints.
    bool isEnabledOnServer() const { return isEnabledOnServer_; }
    /// The number of first rounds that never use up a purchased hint. Later rounds use one up if the player has any. Up
    /// to the eighth round, hints appear even if the player has none.
    std::uint32_t freeDaubHintRounds() const { return freeDaubHintRounds_; }
    /// The cash price of one hint.
    std::uint32_t hintPrice() const { return hintPrice_; }
    /// The number of purchased, unused hints.
    std::int32_t purchasedDaubHint() const;

    /// The alpha of a cell's hint animation. It is 1 in a new player's first rounds, then decreases with each round
    /// until the eighth, and is 1 again from the ninth round on.
    double cellHintAlpha() const;
    /// How many times a cell's hint animation plays; 0 means forever.
    int cellAnimationRepeatCount() const;

    /// Consumes a purchased hint. Called when the player leaves a round, and when any round ends, even if the player's
    /// cards are for the next one. `gameId` is Player::cardsIdsHash(), which identifies the player's cards. Does
    /// nothing without cards, if these cards have already consumed a hint, or in the first freeDaubHintRounds() rounds.
    void useDaubHint(const std::string& gameId);
    /// Buys hints for cash. Returns false if the player cannot afford them.
    bool purchase(std::int32_t count);
    /// Adds hints without charging for them.
    void add(std::int32_t count);

private:
    void setPurchasedDaubHint(std::int32_t count);

    bool isEnabledOnServer_ = true;
    std::uint32_t freeDaubHintRounds_ = 0;
    std::uint32_t hintPrice_ = 0;
    std::string lastGameId_; // identifies the cards that consumed the last hint
};
