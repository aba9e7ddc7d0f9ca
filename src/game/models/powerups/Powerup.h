// The names of power-ups and of their rarities, and how they look.
#pragma once

struct Powerup {
    static constexpr const char* X2 = "x2";
    static constexpr const char* DAUB = "daub";
    static constexpr const char* DOUBLE_DAUB = "doubleDaub";
    static constexpr const char* TRIPLE_DAUB = "tripleDaub";
    static constexpr const char* CASH = "cash";
    static constexpr const char* XP = "xp";
    static constexpr const char* INSTABINGO = "instabingo";
    static constexpr const char* MINIGAME = "minigame";
    static constexpr const char* SCORE = "score";

    static constexpr const char* RARITY_NORMAL = "rarityNormal";
    static constexpr const char* RARITY_MAGIC = "rarityMagic";
    static constexpr const char* RARITY_RARE = "rarityRare";

    static constexpr std::array allPowerUps{
        X2, DAUB, CASH, XP, INSTABINGO, MINIGAME, SCORE, DOUBLE_DAUB, TRIPLE_DAUB};
    static constexpr std::array allRarities{RARITY_NORMAL, RARITY_MAGIC, RARITY_RARE};

    // Textures of the common atlas; empty for names that there are not

    /// Where it is bought and won.
    static std::string getTexture(std::string_view name);
    /// On a cell of a bingo card.
    static std::string getCellTexture(std::string_view name, bool isGray = false);
    /// The card that stands for a rarity.
    static std::string getCardTexture(std::string_view rarity);

    /// As players read it: "NORMAL"
    static std::string getRarityName(std::string_view rarity);
    /// Two lines for a tooltip, with tags for its colour.
    static std::string getHintForPowerup(std::string_view name);

    /// For trying things out.
    static std::string debugGetRandom();
};
