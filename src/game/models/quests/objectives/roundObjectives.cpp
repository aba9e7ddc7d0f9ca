/*
 * Filters the events of a round for the quests and calls updateProgress() for those that count.
 * Each handler reads the options again at every event, and the two helpers hold the filters that
 * several objectives share. Apart from the bingo counter of CollectNBingosInRound, no handler here
 * keeps state of its own between events.
 */
#include "game/models/quests/objectives/roundObjectives.h"

#include "game/models/game/StakeData.h"
#include "game/models/powerups/PowerupModel.h"

namespace {

// A null stake passes only if there is no requirement: with "card_boost,2", a null stake or a
// multiplier of 1 fails and 2 passes.
bool meetsCardBoost(const QuestOptions& options, const StakeData* stake)
{
    const std::int32_t minMultiplier = options.numberFor("card_boost");
    return minMultiplier <= 0 || (stake && stake->multiplier >= minMultiplier);
}

// An empty option matches everything. If both name and rarity are given, both must match.
bool matchesPowerup(const QuestOptions& options, const std::string& powerup)
{
    const std::string name = options.textFor("powerup"), rarity = options.textFor("rarity");
    return (name.empty() || name == powerup)
        && (rarity.empty() || rarity == PowerupModel::getRarity(powerup));
}

}

void CollectNBingosQuest::bingoClaimed(bool x2Active, std::uint32_t placeInRound,
    const std::vector<std::string>& bingoPatterns, StakeData* stakeData)
{
    // The signed 64-bit type lets the unsigned place be compared by value. With "top,3", place 3
    // counts and place 4 does not.
    const std::int64_t topN = options().numberFor("top");
    if (topN > 0 && placeInRound > topN)
        return;
    if (options().hasCondition("x2") && !x2Active)
        return;
    const std::string pattern = options().textFor("pattern");
    if (!pattern.empty() && std::ranges::find(bingoPatterns, pattern) == bingoPatterns.end())
        return;
    if (meetsCardBoost(options(), stakeData))
        updateProgress(1);
}

void CollectNBingosInRound::bingoClaimed(bool, std::uint32_t, const std::vector<std::string>&, StakeData*)
{
    // The test is for equality so that a round counts once: with option 3, the third bingo counts
    // and the fourth does not. An option below 1 is treated as 1.
    if (++bingosInRound_ == std::max(1, options().number(0)))
        updateProgress(1);
}

void UseNPowerups::powerupUsed(const std::string& powerup)
{
    if (matchesPowerup(options(), powerup))
        updateProgress(1);
}

void ClaimNPowerups::powerupClaimedFromCard(const std::string& powerup)
{
    if (matchesPowerup(options(), powerup))
        updateProgress(1);
}

void NDaubs::daubRegistered(std::uint32_t number)
{
    // -1 accepts all numbers. In 64 bits it cannot equal an unsigned daub number by wrapping
    // around.
    const std::int64_t numberToDaub = options().numberFor("number");
    if (numberToDaub == -1 || numberToDaub == number)
        updateProgress(1);
}

void NDaubStreaks::daubStreakProgress(std::int32_t streak)
{
    if (streak == options().number(0))
        updateProgress(1);
}

void CollectNPoints::scoreEarned(std::int32_t score, StakeData* stakeData)
{
    if (meetsCardBoost(options(), stakeData))
        updateProgress(score);
}

void PlayNGames::roundEnd(std::int32_t numCards, StakeData* stakeData)
{
    if (numCards >= options().minCards() && meetsCardBoost(options(), stakeData))
        updateProgress(1);
}
