#include "game/models/economy/Price.h"

#include "game/models/economy/TypeParser.h"

void Price::parse(const Value& raw)
{
    if (!raw.isPresent())
        return;
    const double number = raw["price"].toNumber();
    price = number > 0 ? number : 0;
    priceType = protocol::REAL;
    if (const Value type = raw["priceType"]; !type.isAbsent()) {
        priceType = TypeParser::parseFromString(type.toText());
        isFree = type.toText() == TypeParser::FREE;
    }
}

const char* Price::getPriceTypeString() const
{
    switch (priceType) {
    case protocol::CASH:
        return "cash";
    case protocol::REAL:
        return "real";
    case protocol::DUST:
        return "dust";
    default:
        return "unknown";
    }
}
