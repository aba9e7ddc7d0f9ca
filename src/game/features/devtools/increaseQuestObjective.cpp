/*
 * Turns a quest's objective type and options into calls on the quest model that count towards the
 * quest. increaseQuestObjective() builds one EventSimulator for the quest, looks the objective up
 * in the EVENTS table and runs the method found there. The methods read the options to choose
 * arguments that the quest's condition accepts, and use plain defaults where it sets none. Nothing
 * here writes to the quest itself: its progress is left to the model's handling of the event.
 */
#include "game/features/devtools/increaseQuestObjective.h"

#include "game/GameManager.h"
#include "game/models/collections/CollectionItem.h"
#include "game/models/game/StakeData.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestObjective.h"
#include "game/models/room/Room.h"
#include "game/models/skinning/CustomizerItemBase.h"

namespace {

// Sent as the place unless the options ask for a top one: "top,3" sends 3 instead.
constexpr std::uint32_t LATE_PLACE = 30;
constexpr const char* ANY_PATTERN = "diagonal";

/// Simulates the gameplay event that one quest counts, so that it meets the condition in the quest's options.
struct EventSimulator {
    void bingo() const
    {
        const Ref<StakeData> stake = stakeForMode();
        if (!stake)
            return;
        model->bingoClaimed(is("x2") || is("card_boost"),
            is("top") ? std::uint32_t(options.number(1)) : LATE_PLACE,
            {is("pattern") ? options.text(1) : ANY_PATTERN}, stake);
    }

    // Claims at least 10 bingos between one start and one end of a round: options "3" give 10
    // claims and "12" gives 12.
    void roundOfBingos() const
    {
        StakeData* stake = roomStake();
        if (!stake)
            return;
        model->roundStart(1, stake);
        for (int left = std::max(10, options.number(0)); left > 0; --left)
            model->bingoClaimed(true, LATE_PLACE, {ANY_PATTERN}, stake);
        model->roundEnd(1, stake);
    }

    void usePowerup() const
    {
        // Empty when no powerup fits the options; then no event is sent.
        if (const auto name = powerup())
            model->powerupUsed(*name);
    }

    void claimPowerup() const
    {
        if (const auto name = powerup())
            model->powerupClaimedFromCard(*name);
    }

    void daub() const { model->daubRegistered(is("number") ? std::uint32_t(options.number(1)) : 1); }
    void daubStreak() const { model->daubStreakProgress(options.number(0)); }

    void score() const
    {
        if (const Ref<StakeData> stake = stakeForMode())
            model->scoreEarned(part, stake);
    }

    // Without options the round is reported with one card; otherwise minCards() supplies the
    // number.
    void round() const
    {
        if (const Ref<StakeData> stake = stakeForMode())
            model->roundEnd(options.empty() ? 1 : options.minCards(), stake);
    }

    void burnCard() const { model->cardBurned(emptyCard(), 1); }
    void collectCard() const { model->cardCollected(emptyCard()); }
    void scratchCardWin() const
    {
        // With "minCash,150" a single win of exactly 150 is sent, whatever the goal is.
        model->cashCollected(is("minCash") ? options.number(1) : part, "scratchCardWin");
    }

    void emptyChest() const { openChest({}); }

    void cashChest() const
    {
        protocol::CommodityItemMessage cash;
        cash.set_type(protocol::CASH);
        cash.set_quantity(part);
        // Two prizes of one part each, so a goal of 60 gives 10 + 10 = 20 in cash.
        openChest({cash, cash});
    }

    void powerupChest() const { openChest({ChestPowerupPack{"1221", {}, part}}); }
    void customizerChest() const
    {
        // The vector repeats one prize, so a part of 10 gives 11 customizers.
        openChest(std::vector<ChestPrize>(std::size_t(part) + 1, make<CustomizerItemBase>()));
    }

    bool is(std::string_view mode) const { return options.hasCondition(mode); }
    void openChest(const std::vector<ChestPrize>& prizes) const
    {
        model->chestOpened(options.number(0), prizes);
    }
    static StakeData* roomStake() { return Room::current() ? Room::current()->stakeData() : nullptr; }

    // Null without a room, except that "card_boost,3" makes a stake of its own with multiplier 3
    // and so needs no room. The returned Ref keeps that new stake alive while the caller uses it.
    Ref<StakeData> stakeForMode() const
    {
        if (!is("card_boost"))
            return roomStake();
        auto stake = make<StakeData>();
        stake->multiplier = options.number(1);
        stake->pointsBonus.clear();
        return stake;
    }

    // "powerup,cash" gives "cash", a rarity gives the first powerup created with a positive count,
    // and other options give "1". The result is empty only when the rarity yields nothing.
    std::optional<std::string> powerup() const
    {
        if (!is("rarity"))
            return is("powerup") ? options.text(1) : "1";
        for (const auto& [name, count] : PowerupModel::createByRarityAndCount(options.text(1), 1))
            if (count > 0)
                return name;
        return {};
    }

    /// The card is freed after this frame.
    ICardData* emptyCard() const
    {
        // Pass the result straight to the model and don't store it.
        if (is("customizer"))
            return make<CustomizerItemBase>().get();
        return make<CollectionItem>(nullptr).get();
    }

    // increaseQuestObjective() fills these fields by position, so their order matters.
    QuestModel* model;
    const QuestOptions& options;
    std::int32_t part; // of the goal, for objectives that sum amounts
};

// An objective without a row here sends nothing. The keys are string views, so they are compared
// by content and not by address.
constexpr std::pair<std::string_view, void (EventSimulator::*)() const> EVENTS[] = {
    {QuestObjective::COLLECT_N_BINGOS, &EventSimulator::bingo},
    {QuestObjective::N_BINGO_IN_ROUND, &EventSimulator::roundOfBingos},
    {QuestObjective::USE_N_POWERUPS, &EventSimulator::usePowerup},
    {QuestObjective::CLAIM_N_POWERUPS, &EventSimulator::claimPowerup},
    {QuestObjective::OPEN_N_CHESTS, &EventSimulator::emptyChest},
    {QuestObjective::N_DAUBS, &EventSimulator::daub},
    {QuestObjective::N_DAUB_STREAKS, &EventSimulator::daubStreak},
    {QuestObjective::COLLECT_N_POINTS, &EventSimulator::score},
    {QuestObjective::PLAY_N_GAMES, &EventSimulator::round},
    {QuestObjective::BURN_N_CARDS, &EventSimulator::burnCard},
    {QuestObjective::COLLECT_N_CARDS, &EventSimulator::collectCard},
    {QuestObjective::WIN_N_CASH_IN_SCRATCH_CARD, &EventSimulator::scratchCardWin},
    {QuestObjective::OBTAIN_N_CASH_FROM_CHEST, &EventSimulator::cashChest},
    {QuestObjective::OBTAIN_N_POWERUPS_FROM_CHEST, &EventSimulator::powerupChest},
    {QuestObjective::OBTAIN_N_CUSTOMIZERS_FROM_CHEST, &EventSimulator::customizerChest},
};

}

void increaseQuestObjective(const QuestBase& quest)
{
    // The division is between integers: a goal of 60 gives a part of 10, while a goal of 4 gives
    // 0, which is raised to 1 so that the amount sent is never zero.
    const EventSimulator simulator{
        gameManager()->questModel(), quest.options(), std::max(1, quest.goal() / 6)};
    for (const auto& [objective, send] : EVENTS)
        if (objective == quest.objectiveType())
            (simulator.*send)();
}
