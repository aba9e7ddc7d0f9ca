// The names of the objective kinds, and the texts that describe them on a quest card.
#pragma once
#include "game/models/quests/QuestOptions.h"

struct QuestObjective {
    static constexpr const char* COLLECT_N_BINGOS = "collectNBingos";
    static constexpr const char* N_BINGO_IN_ROUND = "nBingoInRound";
    static constexpr const char* USE_N_POWERUPS = "useNPowerups"; // fire them at the cards
    static constexpr const char* CLAIM_N_POWERUPS = "claimNPowerups"; // daub the cells that hold them
    static constexpr const char* OPEN_N_CHESTS = "openNChests";
    static constexpr const char* N_DAUBS = "nDaubs";
    // Daubs in a row. Rounds do not report them, so this objective makes no progress.
    static constexpr const char* N_DAUB_STREAKS = "nDaubStreaks";
    static constexpr const char* COLLECT_N_POINTS = "collectNPoints";
    static constexpr const char* PLAY_N_GAMES = "playNGames";
    static constexpr const char* BURN_N_CARDS = "burnNCards";
    static constexpr const char* COLLECT_N_CARDS = "collectNCards";
    static constexpr const char* WIN_N_CASH_IN_SCRATCH_CARD = "winNCashInScratchCard";
    static constexpr const char* OBTAIN_N_CASH_FROM_CHEST = "obtainNCashFromChest";
    static constexpr const char* OBTAIN_N_POWERUPS_FROM_CHEST = "obtainNPowerupsFromChest";
    static constexpr const char* OBTAIN_N_CUSTOMIZERS_FROM_CHEST = "obtainNCustomizersFromChest";

    static constexpr std::array objectives{COLLECT_N_BINGOS, N_BINGO_IN_ROUND, USE_N_POWERUPS,
        CLAIM_N_POWERUPS, OPEN_N_CHESTS, N_DAUBS, N_DAUB_STREAKS, COLLECT_N_POINTS, PLAY_N_GAMES,
        BURN_N_CARDS, COLLECT_N_CARDS, WIN_N_CASH_IN_SCRATCH_CARD, OBTAIN_N_CASH_FROM_CHEST,
        OBTAIN_N_POWERUPS_FROM_CHEST, OBTAIN_N_CUSTOMIZERS_FROM_CHEST};

    /// Returns the sentence for a quest card, such as "OPEN 3 CHESTS", as markup that shows the target ("3") in
    /// `targetColor`. `type` is one of the names above. `options` can add a condition, such as the
    /// type of chest.
    static std::string getTargetStringByType(std::string_view type, std::int32_t quantity,
        const std::string& targetColor = "#FFFFFF", const QuestOptions& options = QuestOptions());
};
