/*
 * Maps power-up and rarity names to what the player sees: icons, card images, display names and
 * tooltips. Two constant tables hold the data; lookOf() and lookOfRarity() search them, and the
 * public methods turn a null result into a fallback string. getCellTexture() doesn't use the
 * tables, because it builds its path from the power-up's name. Apart from debugGetRandom(),
 * results depend on the arguments alone.
 */
#include "game/models/powerups/Powerup.h"

#include "runtime/core/random.h"

namespace {

struct PowerupLook {
    std::string_view name;
    std::string_view icon;
    std::string_view hint;
};

// Rows are found by name, so their order doesn't matter. The icon is a separate field because it
// can differ from the name: "x2" has the icon "2x", and "doubleDaub" has "double_daub".
constexpr std::array powerupLooks{
    PowerupLook{Powerup::CASH, "cash",
        "<font color=\"#c42de7\">EXTRA CASH</font> - adds bonus cash\n"
        "onto your cards!"},
    PowerupLook{Powerup::INSTABINGO, "instabingo",
        "<font color=\"#c42de7\">InstaBingo</font> - marks a number,\n"
        "DAUB IT TO GET A BINGO!"},
    PowerupLook{Powerup::MINIGAME, "minigame",
        "<font color=\"#ff9f00\">Minigame Pass</font> - adds a free scratch\n"
        "or spin for you to claim on cards!"},
    PowerupLook{Powerup::SCORE, "score",
        "<font color=\"#c42de7\">EXTRA SCORE</font> - adds bonus score\n"
        "points onto your cards!"},
    PowerupLook{Powerup::X2, "2x",
        "<font color=\"#ff9f00\">2X</font> - doubles all payouts from\n"
        "your cards for a limited time!"},
    PowerupLook{Powerup::XP, "xp",
        "<font color=\"#009dff\">EXTRA XP</font> - adds bonus\n"
        "experience onto your cards!"},
    PowerupLook{Powerup::DAUB, "daub",
        "<font color=\"#009dff\">Single Daub</font> - marks 1 number\n"
        "off of each of your cards!"},
    PowerupLook{Powerup::DOUBLE_DAUB, "double_daub",
        "<font color=\"#009dff\">DOUBLE Daub</font> - marks 2 number\n"
        "off of each of your cards!"},
    PowerupLook{Powerup::TRIPLE_DAUB, "triple_daub",
        "<font color=\"#009dff\">TRIPLE Daub</font> - marks 3 number\n"
        "off of each of your cards!"},
};

struct RarityLook {
    std::string_view rarity;
    std::string_view name;
    std::string_view card;
};

constexpr std::array rarityLooks{
    RarityLook{Powerup::RARITY_NORMAL, "NORMAL", "cards/energy_green"},
    RarityLook{Powerup::RARITY_MAGIC, "MAGIC", "cards/energy_blue"},
    RarityLook{Powerup::RARITY_RARE, "RARE", "cards/energy_orange"},
};

// The result points into the constant table, so it stays valid, but callers must test it for null.
const PowerupLook* lookOf(std::string_view name)
{
    const auto found = std::ranges::find(powerupLooks, name, &PowerupLook::name);
    return found == powerupLooks.end() ? nullptr : &*found;
}

const RarityLook* lookOfRarity(std::string_view rarity)
{
    const auto found = std::ranges::find(rarityLooks, rarity, &RarityLook::rarity);
    return found == rarityLooks.end() ? nullptr : &*found;
}

}

std::string Powerup::getTexture(std::string_view name)
{
    const PowerupLook* look = lookOf(name);
    return look ? "powerup/icons/" + std::string(look->icon) : "";
}

std::string Powerup::getCellTexture(std::string_view name, bool isGray)
{
    // This returns before `isGray` is read, so both states share one texture.
    if (name == INSTABINGO)
        return "card/powerups/instabingo";
    // Daub power-ups are never placed on a cell. They get the cash texture.
    const bool hasOwnTexture = name == MINIGAME || name == SCORE || name == X2 || name == XP;
    // The name doubles as the last part of the path, so renaming a constant needs a renamed
    // texture: a grey "xp" gives "card/powerups_gray/xp".
    return (isGray ? "card/powerups_gray/" : "card/powerups/") + std::string(hasOwnTexture ? name : CASH);
}

std::string Powerup::getCardTexture(std::string_view rarity)
{
    const RarityLook* look = lookOfRarity(rarity);
    return look ? std::string(look->card) : "";
}

std::string Powerup::getRarityName(std::string_view rarity)
{
    const RarityLook* look = lookOfRarity(rarity);
    // Unlike getCardTexture(), this shows an unknown rarity in the result: "foo" gives "unknown
    // foo".
    return look ? std::string(look->name) : "unknown " + std::string(rarity);
}

std::string Powerup::getHintForPowerup(std::string_view name)
{
    const PowerupLook* look = lookOf(name);
    return look ? std::string(look->hint) : "";
}

std::string Powerup::debugGetRandom()
{
    // The indexes 0, 1 and 2 give X2, the rest DAUB.
    return randomIndex(5) < 3 ? X2 : DAUB;
}
