// The colour scheme of a quest card. allStyles() lists all schemes.
#pragma once

struct QuestStyle {
    static constexpr std::uint32_t PURPLE = 0x6B4EA9;
    static constexpr std::uint32_t BLUE = 0x0886EF;
    static constexpr std::uint32_t GREEN = 0x3EB93E;
    static constexpr std::uint32_t RED = 0xD81F27;
    static constexpr std::uint32_t DARK_BLUE = 0x00E4FF; // a light blue, despite the name
    static constexpr std::uint32_t YELLOW = 0xFFDE00;
    static constexpr std::uint32_t DEEP_BLUE = 0x311B91;
    static constexpr std::uint32_t PINK = 0xFF00F0;
    static constexpr std::uint32_t ORANGE = 0xFF8400;

    QuestStyle(std::uint32_t backgroundColor, std::uint32_t progressColor, std::string textColor);

    static std::span<const QuestStyle> allStyles();
    /// Null for an unknown hash.
    static const QuestStyle* getByHash(std::string_view hash);

    /// Returns a random style whose background colour is not in the list. If there is none, returns any random style.
    /// "Width" in the name is a misspelt "With".
    static const QuestStyle* getRandomWidthNewBackgroundColor(
        const std::vector<std::uint32_t>& excludedColors);
    /// Returns a random style whose background colour is in the list. If there is none, returns any random style.
    static const QuestStyle* getRandomAmongBackgroundColors(const std::vector<std::uint32_t>& colors);

    std::uint32_t backgroundColor;
    std::uint32_t progressColor;
    std::string textColor; // "#rrggbb", for markup
    std::string hash; // identifies the style in saved quests
};
