// What something costs.
#pragma once
#include "runtime/storage/Value.h"

struct Price {
    /// From settings and offers: {"price": 4.99, "priceType": "REAL"}. Without a type it is real money.
    void parse(const Value& raw);
    /// For statistics: "cash", "real", "dust" or "unknown".
    const char* getPriceTypeString() const;

    std::int32_t priceType = -1; // protocol::CASH, REAL or DUST; -1 for none of the server's commodities
    double price = 0;
    bool isFree = false;
};
