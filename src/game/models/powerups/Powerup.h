// The names and textures of power-ups and their rarities. Daub power-ups mark cells at once. The others put a bonus on
// a cell of each card, which the player gets by daubing that cell.
#pragma once

struct Powerup {
    static constexpr const char* X2 = "x2"; // doubles the card's rewards for some seconds
    static constexpr const char* DAUB = "daub"; // daubs a random cell of each card
    static constexpr const char* DOUBLE_DAUB = "doubleDaub"; // two cells
    static constexpr const char* TRIPLE_DAUB = "tripleDaub"; // three cells
    static constexpr const char* CASH = "cash";
    static constexpr const char* XP = "xp"; // experience points
    static constexpr const char* INSTABINGO = "instabingo"; // gives a bingo when its cell is daubed
    static constexpr const char* MINIGAME = "minigame"; // gives free spins or scratch cards
    static constexpr const char* SCORE = "score"; // points for the tournament

    static constexpr const char* RARITY_NORMAL = "rarityNormal";
    static constexpr const char* RARITY_MAGIC = "rarityMagic";
    static constexpr const char* RARITY_RARE = "rarityRare";

    static constexpr std::array allPowerUps{
        X2, DAUB, CASH, XP, INSTABINGO, MINIGAME, SCORE, DOUBLE_DAUB, TRIPLE_DAUB};
    static constexpr std::array allRarities{RARITY_NORMAL, RARITY_MAGIC, RARITY_RARE};

    // Texture names in the common atlas; empty for unknown names

    /// The icon used in the store and in rewards.
    static std::string getTexture(std::string_view name);
    /// The icon used on a card cell. `isGray` selects the grey icon, shown until the player collects the power-up.
    static std::string getCellTexture(std::string_view name, bool isGray = false);
    /// The card image that represents a rarity.
    static std::string getCardTexture(std::string_view rarity);

    /// Returns the display name, such as "NORMAL".
    static std::string getRarityName(std::string_view rarity);
    /// Returns two lines of tooltip text, with colour tags.
    static std::string getHintForPowerup(std::string_view name);

    static std::string debugGetRandom();
};
