// The kinds of sale that apply to the whole store.
#pragma once
#include <string_view>

struct SaleType {
    static constexpr std::string_view NO_SALE = "no_sale";
    static constexpr std::string_view SUPERSALE = "supersale";
    static constexpr std::string_view BLACK_FRIDAY = "black_friday";

    static constexpr bool anySaleActive(std::string_view saleType) { return saleType != NO_SALE; }
};
