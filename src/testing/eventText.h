// Formats third-party analytics events for comparison in tests.
#pragma once
#include "runtime/storage/json.h"

/// Returns the event's name and parameters, for example "loadingTiming {secondsPassed:1}". Leaves out the parameters
/// common to all events.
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

// These format the expected entries of an event's product list, as eventText() prints them. The game reports every
// currency with the type GRIND.

inline std::string itemText(int amount, const std::string& name, const std::string& type)
{
    return "{item:{itemAmount:" + std::to_string(amount) + ",itemName:" + name + ",itemType:" + type + "}}";
}

inline std::string currencyText(int amount, const std::string& name)
{
    return "{virtualCurrency:{virtualCurrencyAmount:" + std::to_string(amount)
        + ",virtualCurrencyName:" + name + ",virtualCurrencyType:GRIND}}";
}
