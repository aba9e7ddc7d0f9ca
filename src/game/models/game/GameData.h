// The tables of the game that the server sends with each sign-in.
#pragma once
#include "game/models/game/DaubStreakData.h"
#include "game/models/game/StakeData.h"
#include "game/models/game/XPLevel.h"

/// What a free score cell can hold.
struct CardValues {
    std::uint32_t freeScoreCellScoreMin = 5;
    std::uint32_t freeScoreCellScoreMax = 15;
};

class GameData : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    /// The level that so much experience gives; 0 before there are levels.
    std::uint32_t getLevelForXp(std::uint32_t xp) const;
    /// How far it has brought the player from his level to the next; 1 at the highest.
    double getRatioForXp(double xp) const;
    /// Beyond the last level it is the last one's row.
    const XPLevel& getLevelData(std::uint32_t level) const;
    std::uint64_t getXpCountForLevel(std::uint32_t level) const { return getLevelData(level).xpCount; }
    std::uint32_t getRewardTicketsForLevel(std::uint32_t level) const
    {
        return getLevelData(level).cashReward;
    }
    std::uint32_t getRewardPowerups(std::uint32_t level) const { return getLevelData(level).powerupReward; }
    const std::vector<XPLevel>& playerLevels() const { return playerLevels_; }
    std::int32_t maxLevel() const;
    std::uint64_t maxXp() const;

    /// The lowest first.
    const std::vector<Ref<StakeData>>& stakes() const { return stakes_; }
    /// The lowest stake when there is none with this multiplier.
    StakeData* getStakeDataFor(std::int32_t multiplier) const;
    StakeData* getDefaultStake() const;

    // Milliseconds between balls, and how many balls are counted for those who wait in the lobby
    std::int32_t firstBallInterval() const { return staticData_.startballinterval(); }
    std::int32_t ballInterval() const { return staticData_.ballinterval(); }
    std::int32_t ballThreshold() const { return staticData_.ballthreshold(); }

    // What a daub gives, and a cell with a power-up
    std::uint32_t daubPoints() const { return staticData_.daubpoints(); }
    std::uint32_t daubXP() const { return staticData_.daubxp(); }
    std::uint32_t pointPowerupQuantity() const { return staticData_.pointpowerupquantity(); }
    std::uint32_t xpPowerupQuantity() const { return staticData_.xppowerupquantity(); }
    std::uint32_t cashPowerupQuantity() const { return staticData_.cashpowerupquantity(); }
    /// Milliseconds that a card stays doubled.
    std::uint32_t x2TimeMs() const { return 30000; }
    const CardValues& cardValues() const { return cardValues_; }
    /// None when a streak of this length is not praised.
    static std::optional<DaubStreakData> getDataByDaubStreak(int streak);

    /// False claims in a room that the game punishes itself.
    std::int32_t badBingoTimerAttempts() const
    {
        return std::int32_t(staticData_.bad_bingo_timer_attempts());
    }

    // Dust for burning a card of a rarity from 1 to 3, and of a chest
    double getCollectionDustGain(int rarity) const;
    double getCustomizerDustGain(int rarity) const;
    double dustCostChestConversion() const;

    const std::string& opengraphBasePath() const { return staticData_.opengraph_path(); }
    /// What players share when they invite friends.
    const std::string& inviteFriendsShareOpengraphURL() const { return staticData_.inviteshareurl(); }

private:
    protocol::StaticDataMessage staticData_; // without the tables
    CardValues cardValues_;
    std::vector<XPLevel> playerLevels_;
    std::vector<Ref<StakeData>> stakes_;
    Ref<StakeData> plainStake_ = make<StakeData>();
};
