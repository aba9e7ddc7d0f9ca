// Prices incoming gifts from a seeded table whose total is the same for every seed.
#pragma once
#include "game/models/gifts/IncomingGiftData.h"

struct GiftGenerationStrategy {
    using CashTable = std::vector<std::int32_t>;

    /// Maps any seed into the generator's range, 1 to 2^31 - 2. Seeds within it are unchanged.
    static std::int32_t normalizeSeed(std::int32_t seed);

    /// Returns the largest amounts first, then from `startSpreadingIndex` on the rest in seeded random order.
    static CashTable generateInboxGiftsCashTable(
        std::int32_t seed, int totalCount, int startSpreadingIndex = 4);

    /// Sets the cash of the new gifts, with which `allGiftRequests` already ends. Gifts beyond the table are worth 1.
    static void setGifts(const IncomingGifts& newGiftRequests, const IncomingGifts& allGiftRequests,
        const CashTable& giftsCashTable, std::int64_t tableStartIndex = 0);
};
