#include "game/models/gifts/GiftGenerationStrategy.h"

#include "runtime/core/numbers.h"
#include "runtime/core/random.h"

namespace {

/// Returns the total cash of the first `count` gifts.
std::int32_t target(int count)
{
    return count == 0 ? 0 : toInt32(std::round(std::pow(10.1 * (count - 1), 0.75) + 10));
}

}

std::int32_t GiftGenerationStrategy::normalizeSeed(std::int32_t seed)
{
    constexpr std::int64_t STATES = 2147483646;
    return std::int32_t(((std::int64_t(seed) - 1) % STATES + STATES) % STATES + 1);
}

GiftGenerationStrategy::CashTable GiftGenerationStrategy::generateInboxGiftsCashTable(
    std::int32_t seed, int totalCount, int startSpreadingIndex)
{
    CashTable table;
    if (totalCount < 1)
        return table;
    for (int count = 1; count <= totalCount; ++count)
        table.push_back(target(count) - target(count - 1));
    table.back() = std::max(table.back(), 1);
    std::ranges::sort(table, std::greater());

    const int spreadingStart = std::clamp(startSpreadingIndex, 0, totalCount - 1);
    CashTable pool(table.begin() + spreadingStart, table.end());
    table.resize(std::size_t(spreadingStart));
    ParkMiller generator(std::uint32_t(normalizeSeed(seed)));
    while (!pool.empty()) {
        const auto drawn = pool.begin() + toInt32(double(pool.size()) * generator.next());
        table.push_back(*drawn);
        pool.erase(drawn);
    }
    return table;
}

void GiftGenerationStrategy::setGifts(const IncomingGifts& newGiftRequests,
    const IncomingGifts& allGiftRequests, const CashTable& giftsCashTable, std::int64_t tableStartIndex)
{
    if (allGiftRequests.empty())
        return;
    std::int64_t position = tableStartIndex + std::ssize(allGiftRequests) - std::ssize(newGiftRequests);
    for (const Ref<IncomingGiftData>& gift : newGiftRequests) {
        const bool inTable = position >= 0 && position < std::ssize(giftsCashTable);
        gift->cashBonus = inTable ? giftsCashTable[std::size_t(position)] : 1;
        ++position;
    }
}
