#include "host/Round.h"

#include <numeric>

namespace host {

namespace {

    constexpr std::uint32_t COLUMN_RANGE = 15;

    using Pattern = std::vector<int>;

    std::vector<Pattern> makePatterns()
    {
        std::vector<Pattern> patterns{{0, 4, 20, 24}};
        Pattern falling, rising;
        for (int i = 0; i < SIDE; ++i) {
            Pattern row, column;
            for (int k = 0; k < SIDE; ++k) {
                row.push_back(i * SIDE + k);
                column.push_back(k * SIDE + i);
            }
            patterns.push_back(row);
            patterns.push_back(column);
            falling.push_back(i * SIDE + i);
            rising.push_back(i * SIDE + SIDE - 1 - i);
        }
        patterns.push_back(falling);
        patterns.push_back(rising);
        return patterns;
    }

    bool has(std::span<const std::uint32_t> numbers, std::uint32_t number)
    {
        return std::ranges::find(numbers, number) != numbers.end();
    }

}

Card dealCard(std::uint32_t id, Dice& dice)
{
    Card card;
    card.id = id;
    for (int column = 0; column < SIDE; ++column) {
        std::array<std::uint32_t, COLUMN_RANGE> range;
        std::iota(range.begin(), range.end(), std::uint32_t(column) * COLUMN_RANGE + 1);
        dice.shuffle(range);
        for (int row = 0; row < SIDE; ++row)
            card.numbers[std::size_t(row * SIDE + column)] = range[std::size_t(row)];
    }
    card.numbers[FREE_CELL] = 0;
    return card;
}

Card cardFrom(const protocol::CardMessage& message)
{
    Card card;
    card.id = message.card_id();
    for (int i = 0; i < std::min(message.numbers_size(), SIDE * SIDE - 1); ++i)
        card.numbers[std::size_t(i < FREE_CELL ? i : i + 1)] = message.numbers(i);
    return card;
}

protocol::CardMessage toMessage(const Card& card)
{
    protocol::CardMessage message;
    message.set_card_id(card.id);
    for (const std::uint32_t number : card.numbers)
        if (number)
            message.add_numbers(number);
    return message;
}

bool wins(const Card& card, const Daubs& daubs, std::span<const std::uint32_t> called)
{
    static const std::vector<Pattern> patterns = makePatterns();
    if (daubs.instant && has(card.numbers, daubs.instant) && has(called, daubs.instant))
        return true;
    return std::ranges::any_of(patterns, [&](const Pattern& pattern) {
        return std::ranges::all_of(pattern, [&](int cell) {
            const std::uint32_t number = card.numbers[std::size_t(cell)];
            return cell == FREE_CELL || has(daubs.magic, number)
                || (has(daubs.numbers, number) && has(called, number));
        });
    });
}

}
