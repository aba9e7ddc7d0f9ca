// Scratch cards: what they cost, and the free ones that the player has.
#pragma once
#include "runtime/core/EventDispatcher.h"

class ScratchCardModel : public EventDispatcher {
public:
    static constexpr EventType<> CHANGE{"change"};
    // The two kinds of cards
    static constexpr const char* X20_CARD_TYPE = "normal";
    static constexpr const char* X50_CARD_TYPE = "high_rate";

    using Account = google::protobuf::RepeatedPtrField<protocol::CommodityItemMessage>;

    void deserializeConfig(
        const google::protobuf::RepeatedPtrField<protocol::ScratchLotteryDataMessage>& scratchLotteries,
        std::uint32_t minCashCount);
    /// In cash
    std::int32_t getPricePerScratch(const std::string& type) const;
    /// From so much cash on the lobby offers games while the player waits.
    std::int32_t minimumCashCount() const { return minimumCashCount_; }

    void deserializeBonusScratches(const Account& account);
    void addBonusScratchesToAccount(Account& account) const;

    std::int32_t bonusScratchesLow() const { return bonusScratchesLow_; }
    std::int32_t bonusScratchesHigh() const { return bonusScratchesHigh_; }
    std::int32_t totalBonusScratches() const { return bonusScratchesLow_ + bonusScratchesHigh_; }
    bool hasBonusScratch(std::string_view type) const;
    void addBonusScratch(std::string_view cardType, std::int32_t quantity);

private:
    std::map<std::string, std::int32_t> priceByType_;
    std::int32_t minimumCashCount_ = 100;
    std::int32_t bonusScratchesLow_ = 0;
    std::int32_t bonusScratchesHigh_ = 0;
};
