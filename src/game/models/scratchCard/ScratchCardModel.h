// Sells scratch cards, and holds their outcome tables and the player's free cards ("bonus scratches").
#pragma once
#include "game/models/scratchCard/ScratchResult.h"
#include "game/models/scratchCard/ScratchResultChanceTable.h"
#include "runtime/core/EventDispatcher.h"

class ScratchCardModel : public EventDispatcher {
public:
    /// The player has bought a card, or the bonus scratches have been read from the player's record.
    static constexpr EventType<> CHANGE{"change"};
    // The two kinds of cards, which the player knows as 20X and 50X
    static constexpr const char* X20_CARD_TYPE = "normal";
    static constexpr const char* X50_CARD_TYPE = "high_rate";

    /// The player's belongings as stored by the server.
    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    void deserializeConfig(
        const google::protobuf::RepeatedPtrField<protocol::ScratchLotteryDataMessage>& scratchLotteries,
        std::uint32_t minCashCount);
    /// Whether the kind has a usable outcome table.
    bool isPlayable(const std::string& type) const;
    /// Returns the price in cash, or 0 if the kind has no outcome table.
    std::int32_t getPricePerScratch(const std::string& type) const;
    /// The minimum cash balance for the lobby to open the mini-games by itself. The lobby does this when the player has
    /// bought cards and has to wait for another round to end.
    std::int32_t minimumCashCount() const { return minimumCashCount_; }

    void deserializeBonusScratches(const Account& account);
    void addBonusScratchesToAccount(Account& account) const;

    std::int32_t bonusScratchesLow() const { return bonusScratchesLow_; } // 20X cards
    std::int32_t bonusScratchesHigh() const { return bonusScratchesHigh_; } // 50X cards
    std::int32_t totalBonusScratches() const;
    bool hasBonusScratch(std::string_view type) const;
    void addBonusScratch(std::string_view cardType, std::int32_t quantity);

    /// Whether the player has a bonus scratch of the kind or enough cash.
    bool canAfford(const std::string& cardType) const;
    /// Draws a card and pays for it, with a bonus scratch if there is one. Returns null and takes nothing if the
    /// player cannot afford it or the kind has no usable outcome table.
    Ref<ScratchResult> buyScratchCard(const std::string& cardType);

    /// Whether the player has ever opened the scratch card window.
    bool wasShownForPlayer() const;
    void markScratchCardAsShownForPlayer();
    /// Whether to offer scratch cards to the player. True if wasShownForPlayer(), or if the player has more cash than
    /// minimumCashCount(); exactly that amount is not enough here.
    bool shouldShowScratchCard() const;

private:
    Ref<ScratchResult> drawCard(const std::string& cardType) const;
    void pay(const std::string& cardType);

    std::map<std::string, ScratchResultChanceTable> chanceTableByType_;
    std::int32_t minimumCashCount_ = 100;
    std::int32_t bonusScratchesLow_ = 0;
    std::int32_t bonusScratchesHigh_ = 0;
};
