#include "game/models/quests/QuestObjective.h"

#include "game/core/StringUtils.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/powerups/Powerup.h"
#include "game/models/room/CardPattern.h"

namespace {

std::string ordinal(std::int32_t number)
{
    constexpr std::array irregular{"0", "1ST", "2ND", "3RD"};
    return number >= 0 && number <= 3 ? irregular[std::size_t(number)] : std::to_string(number) + "TH";
}

std::string numberWords(std::int32_t number)
{
    return StringUtils::upperCase(StringUtils::numberToNounString(number));
}

/// Builds the text of each objective kind.
struct TargetText {
    std::string bingos() const
    {
        if (options.hasCondition("top"))
            return "WIN " + colored(ordinal(options.number(1)) + " PLACE") + " \nIN A ROUND " + count
                + plural(" TIME");
        if (options.hasCondition("pattern"))
            return "GET "
                + colored(count + " " + StringUtils::upperCase(CardPattern::getStringName(options.text(1))))
                + " BINGO";
        if (options.hasCondition("x2"))
            return "GET " + colored(count + plural(" BINGO")) + "  DURING " + colored("2X")
                + "  POWER-UP BONUS";
        if (options.hasCondition("card_boost"))
            return "GET " + colored(count + plural(" BINGO")) + " " + boostMode();
        return "GET " + colored(count) + plural(" BINGO");
    }

    std::string bingosInRound() const
    {
        const std::int32_t needed = options.number(0);
        return "ACHIEVE " + colored(std::to_string(needed) + (needed > 1 ? " BINGOS" : " BINGO"))
            + " IN ONE ROUND";
    }

    std::string usePowerups() const
    {
        std::string target = count;
        if (options.hasCondition("rarity"))
            target += " " + rarityName() + " ";
        else if (options.hasCondition("powerup"))
            target = " " + StringUtils::upperCase(options.text(1)) + " " + count;
        return "USE " + colored(target) + plural(" POWER-UP");
    }

    std::string claimPowerups() const
    {
        std::string target = count;
        if (options.hasCondition("rarity"))
            target += " " + rarityName();
        else if (options.hasCondition("powerup"))
            target += " " + StringUtils::upperCase(options.text(1));
        return "COLLECT " + colored(target + plural(" POWER-UP BONUS", "ES")) + " FROM CARDS";
    }

    std::string openChests() const
    {
        return "OPEN " + colored(count) + (options.text(0).empty() ? "" : chestName()) + plural(" CHEST");
    }

    std::string daubs() const
    {
        if (options.hasCondition("number"))
            return "DAUB " + colored("NUMBER " + options.text(1) + " ") + " " + numberWords(quantity)
                + plural(" TIME");
        return "DAUB " + colored(numberWords(quantity)) + plural(" TIME");
    }

    std::string points() const { return "ATTAIN " + colored(count) + " SCORE" + boostMode(); }

    std::string games() const
    {
        const std::int32_t cards = options.minCards();
        return "PLAY " + colored(count) + (cards > 0 ? " " + numberWords(cards) + plural(" CARD") : "")
            + plural(" ROUND") + boostMode();
    }

    std::string burnCards() const
    {
        return "BURN " + cardsOfKind().value_or(colored(count) + " OF ANYTHING");
    }

    std::string collectCards() const
    {
        return "GAIN "
            + cardsOfKind().value_or(colored(" " + count + " INVENTORY/COLLECTION ") + plural("ITEM"));
    }

    std::string scratchCash() const
    {
        if (options.hasCondition("minCash"))
            return "GET " + colored(std::to_string(options.number(1)) + " OR MORE ")
                + "CASH FROM ONE SCRATCH";
        return "WIN " + colored(count + " CASH") + " IN SCRATCH CARD";
    }

    std::string chestCash() const
    {
        return "EARN " + colored(count + " CASH") + " FROM" + chestName() + plural(" CHEST");
    }

    std::string chestPowerups() const
    {
        return "GAIN " + colored(count + " POWER-UPS") + " FROM" + chestName() + plural(" CHEST");
    }

    std::string chestCustomizers() const
    {
        return "GAIN " + colored(count + plural(" INVENTORY ITEM")) + " FROM" + chestName() + " CHESTS";
    }

    std::string colored(const std::string& text) const
    {
        return "<font color='" + color + "'>" + text + "</font>";
    }
    std::string plural(const std::string& word, const char* ending = "S") const
    {
        return quantity > 1 ? word + ending : word;
    }
    std::string rarityName() const { return StringUtils::upperCase(Powerup::getRarityName(options.text(1))); }

    std::string chestName() const
    {
        return options.chestType() == -1 ? "" : " " + ChestsData::chestTypeToString(options.chestType());
    }

    std::string boostMode() const
    {
        return options.hasCondition("card_boost")
            ? " IN " + colored("CARD BOOST X" + options.text(1)) + " MODE"
            : "";
    }

    std::optional<std::string> cardsOfKind() const
    {
        if (options.hasCondition("collection"))
            return colored(count + " COLLECTIBLE ") + plural("CARD");
        if (options.hasCondition("customizer"))
            return colored(count + " INVENTORY ") + plural("ITEM");
        return {};
    }

    std::int32_t quantity;
    const std::string& color;
    const QuestOptions& options;
    std::string count = std::to_string(quantity);
};

constexpr std::pair<std::string_view, std::string (TargetText::*)() const> TEXTS[] = {
    {QuestObjective::COLLECT_N_BINGOS, &TargetText::bingos},
    {QuestObjective::N_BINGO_IN_ROUND, &TargetText::bingosInRound},
    {QuestObjective::USE_N_POWERUPS, &TargetText::usePowerups},
    {QuestObjective::CLAIM_N_POWERUPS, &TargetText::claimPowerups},
    {QuestObjective::OPEN_N_CHESTS, &TargetText::openChests},
    {QuestObjective::N_DAUBS, &TargetText::daubs},
    {QuestObjective::COLLECT_N_POINTS, &TargetText::points},
    {QuestObjective::PLAY_N_GAMES, &TargetText::games},
    {QuestObjective::BURN_N_CARDS, &TargetText::burnCards},
    {QuestObjective::COLLECT_N_CARDS, &TargetText::collectCards},
    {QuestObjective::WIN_N_CASH_IN_SCRATCH_CARD, &TargetText::scratchCash},
    {QuestObjective::OBTAIN_N_CASH_FROM_CHEST, &TargetText::chestCash},
    {QuestObjective::OBTAIN_N_POWERUPS_FROM_CHEST, &TargetText::chestPowerups},
    {QuestObjective::OBTAIN_N_CUSTOMIZERS_FROM_CHEST, &TargetText::chestCustomizers},
};

}

std::string QuestObjective::getTargetStringByType(
    std::string_view type, std::int32_t quantity, const std::string& targetColor, const QuestOptions& options)
{
    for (const auto& [name, build] : TEXTS)
        if (name == type)
            return (TargetText{quantity, targetColor, options}.*build)();
    return "UNKNOWN TARGET: " + std::string(type);
}
