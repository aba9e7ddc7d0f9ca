// Events of the hosted statistics as tests compare them.
#pragma once
#include "runtime/storage/json.h"

/// "loadingTiming {secondsPassed:1}", without what all events have.
inline std::string eventText(const Value& event)
{
    Value params = Value::object();
    for (const auto& [name, value] : event["eventParams"].members())
        if (name != "platform" && name != "userLevel" && name != "userXP")
            params.set(name, value);
    std::string text = event["eventName"].toText() + " " + jsonText(params);
    std::erase(text, '"');
    return text;
}

// What stands in a list of products

inline std::string itemText(int amount, const std::string& name, const std::string& type)
{
    return "{item:{itemAmount:" + std::to_string(amount) + ",itemName:" + name + ",itemType:" + type + "}}";
}

inline std::string currencyText(int amount, const std::string& name)
{
    return "{virtualCurrency:{virtualCurrencyAmount:" + std::to_string(amount)
        + ",virtualCurrencyName:" + name + ",virtualCurrencyType:GRIND}}";
}
