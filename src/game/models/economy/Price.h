// A price in cash, dust or real money.
#pragma once
#include "runtime/storage/Value.h"

struct Price {
    /// Parses the format of settings and offers: {"price": 4.99, "priceType": "REAL"}. If "priceType" is missing, the
    /// price is in real money.
    void parse(const Value& raw);
    /// For analytics: "cash", "real", "dust" or "unknown".
    const char* getPriceTypeString() const;

    std::int32_t priceType = -1; // protocol::CASH, REAL or DUST; -1 for a free or unknown type
    double price = 0;
    bool isFree = false; // the price type is "FREE"
};
