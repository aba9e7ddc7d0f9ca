#include "game/models/quests/QuestStyle.h"

#include "runtime/core/random.h"
#include "runtime/storage/digest.h"

namespace {

const QuestStyle* pickRandom(const std::vector<std::uint32_t>& colors, bool listed)
{
    const auto all = QuestStyle::allStyles();
    std::vector<const QuestStyle*> candidates;
    for (const QuestStyle& style : all)
        if ((std::ranges::find(colors, style.backgroundColor) != colors.end()) == listed)
            candidates.push_back(&style);
    if (candidates.empty())
        return &all[std::size_t(randomIndex(all.size()))];
    return candidates[std::size_t(randomIndex(candidates.size()))];
}

}

QuestStyle::QuestStyle(std::uint32_t backgroundColor, std::uint32_t progressColor, std::string textColor)
    : backgroundColor(backgroundColor)
    , progressColor(progressColor)
    , textColor(std::move(textColor))
    , hash(md5(std::to_string(backgroundColor) + std::to_string(progressColor) + this->textColor))
{
}

std::span<const QuestStyle> QuestStyle::allStyles()
{
    static const QuestStyle styles[] = {
        {PURPLE, 0x2BE400, "#ffff00"},
        {BLUE, 0x2BE400, "#ffff00"},
        {GREEN, 0xFF00F0, "#ffff00"},
        {RED, 0xFFDE00, "#ffff00"},
        {DARK_BLUE, 0xFFCE87, "#ffff00"},
        {YELLOW, 0x00C0FF, "#ffff00"},
        {DEEP_BLUE, 0xFFDE00, "#ffff00"},
        {PINK, 0x00E4FF, "#ffff00"},
        {ORANGE, 0x5FEEFF, "#ffff00"},
    };
    return styles;
}

const QuestStyle* QuestStyle::getByHash(std::string_view hash)
{
    const auto all = allStyles();
    const auto found = std::ranges::find(all, hash, &QuestStyle::hash);
    return found == all.end() ? nullptr : &*found;
}

const QuestStyle* QuestStyle::getRandomWidthNewBackgroundColor(
    const std::vector<std::uint32_t>& excludedColors)
{
    return pickRandom(excludedColors, false);
}

const QuestStyle* QuestStyle::getRandomAmongBackgroundColors(const std::vector<std::uint32_t>& colors)
{
    return pickRandom(colors, true);
}
