// The names and textures of power-ups and their rarities. The three daub power-ups daub cells for the player. Each of
// the others puts a bonus on one cell of every card, and the player gets the bonus by daubing that cell.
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

    // Texture names in the common atlas

    /// The icon used in the store and in rewards. Empty for an unknown name.
    static std::string getTexture(std::string_view name);
    /// The icon used on a card cell. `isGray` selects the grey icon, shown while the bonus waits for the player to daub
    /// the cell.
    static std::string getCellTexture(std::string_view name, bool isGray = false);
    /// The card image that represents a rarity. Empty for an unknown rarity.
    static std::string getCardTexture(std::string_view rarity);

    /// Returns the display name, such as "NORMAL".
    static std::string getRarityName(std::string_view rarity);
    /// Returns two lines of tooltip text, with colour tags.
    static std::string getHintForPowerup(std::string_view name);

    /// Returns X2 or DAUB at random, for the developer tools.
    static std::string debugGetRandom();
};
