// Assigns cash values to incoming gifts from a table of amounts. The seed changes only the order of the
// amounts, so the total is always the same.
#pragma once
#include "game/models/gifts/IncomingGiftData.h"

struct GiftGenerationStrategy {
    using CashTable = std::vector<std::int32_t>;

    /// Maps any seed into the range that the random number generator accepts, 1 to 2^31 - 2. Seeds in this range stay
    /// unchanged.
    static std::int32_t normalizeSeed(std::int32_t seed);

    /// Returns `totalCount` amounts. The first `startSpreadingIndex` are the largest, in descending order;
    /// the rest are shuffled using the seed.
    static CashTable generateInboxGiftsCashTable(
        std::int32_t seed, int totalCount, int startSpreadingIndex = 4);

    /// Sets each new gift's cash from the table, by its position in `allGiftRequests` plus `tableStartIndex`.
    /// The new gifts must be the last entries of `allGiftRequests`. Gifts beyond the end of the table are
    /// worth 1.
    static void setGifts(const IncomingGifts& newGiftRequests, const IncomingGifts& allGiftRequests,
        const CashTable& giftsCashTable, std::int64_t tableStartIndex = 0);
};
