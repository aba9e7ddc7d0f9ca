// The static game tables that the server sends at each sign-in.
#pragma once
#include "game/models/game/DaubStreakData.h"
#include "game/models/game/StakeData.h"
#include "game/models/game/XPLevel.h"

/// Sent by the server, but not used by the game.
struct CardValues {
    std::uint32_t freeScoreCellScoreMin = 5;
    std::uint32_t freeScoreCellScoreMax = 15;
};

class GameData : public Object {
public:
    void deserializeStaticData(const protocol::StaticDataMessage& staticData);

    /// Returns 0 if no levels are loaded.
    std::uint32_t getLevelForXp(std::uint32_t xp) const;
    /// Returns the progress from the current level to the next, from 0 to 1; 1 at the highest level.
    double getRatioForXp(double xp) const;
    /// Clamps to the last level.
    const XPLevel& getLevelData(std::uint32_t level) const;
    /// Returns the total XP at which the level begins.
    std::uint64_t getXpCountForLevel(std::uint32_t level) const { return getLevelData(level).xpCount; }
    /// Returns the cash reward in spite of the name.
    std::uint32_t getRewardTicketsForLevel(std::uint32_t level) const
    {
        return getLevelData(level).cashReward;
    }
    std::uint32_t getRewardPowerups(std::uint32_t level) const { return getLevelData(level).powerupReward; }
    const std::vector<XPLevel>& playerLevels() const { return playerLevels_; }
    std::int32_t maxLevel() const;
    std::uint64_t maxXp() const;

    /// Sorted from lowest to highest.
    const std::vector<Ref<StakeData>>& stakes() const { return stakes_; }
    /// Falls back to the lowest stake if none has this multiplier.
    StakeData* getStakeDataFor(std::int32_t multiplier) const;
    /// Returns the lowest stake.
    StakeData* getDefaultStake() const;

    // The time before the first ball, and the time between later balls, in milliseconds
    std::int32_t firstBallInterval() const { return staticData_.startballinterval(); }
    std::int32_t ballInterval() const { return staticData_.ballinterval(); }
    /// Players who wait in the lobby see an estimate of how many balls have been called. This is the highest estimate.
    std::int32_t ballThreshold() const { return staticData_.ballthreshold(); }

    // What each daub earns, and what a cell with a score, XP or cash power-up gives
    std::uint32_t daubPoints() const { return staticData_.daubpoints(); }
    std::uint32_t daubXP() const { return staticData_.daubxp(); }
    std::uint32_t pointPowerupQuantity() const { return staticData_.pointpowerupquantity(); }
    std::uint32_t xpPowerupQuantity() const { return staticData_.xppowerupquantity(); }
    std::uint32_t cashPowerupQuantity() const { return staticData_.cashpowerupquantity(); }
    /// How long the x2 power-up lasts on a card.
    std::uint32_t x2TimeMs() const { return 30000; }
    const CardValues& cardValues() const { return cardValues_; }
    /// Returns nullopt for a streak of 0 or 1, which earns nothing and shows no text.
    static std::optional<DaubStreakData> getDataByDaubStreak(int streak);

    /// The number of false bingo claims ("bad bingos") per round that the client penalizes itself. The server judges
    /// any later ones.
    std::int32_t badBingoTimerAttempts() const
    {
        return std::int32_t(staticData_.bad_bingo_timer_attempts());
    }

    // The dust that the player gets for burning one card. `rarity` is 1 to 3.
    double getCollectionDustGain(int rarity) const;
    double getCustomizerDustGain(int rarity) const;
    /// The price, in dust, of the chest that the player can buy with dust.
    double dustCostChestConversion() const;

    /// Sent by the server, but not used by the game.
    const std::string& opengraphBasePath() const { return staticData_.opengraph_path(); }
    /// The link shared when inviting friends.
    const std::string& inviteFriendsShareOpengraphURL() const { return staticData_.inviteshareurl(); }

private:
    protocol::StaticDataMessage staticData_; // without its repeated fields, such as the levels
    CardValues cardValues_;
    std::vector<XPLevel> playerLevels_;
    std::vector<Ref<StakeData>> stakes_;
    Ref<StakeData> baseStake_ = make<StakeData>(); // the default until the stakes are loaded
};
