// Something that the makers of the game hear of.
#pragma once
#include "runtime/storage/Value.h"

class AnalyticsEvent {
public:
    explicit AnalyticsEvent(std::string type) { addField("eventType", std::move(type)); }

    AnalyticsEvent& addField(std::string_view key, Value value)
    {
        fields_.set(key, std::move(value));
        return *this;
    }

    const Value& getContents() const { return fields_; }

private:
    Value fields_ = Value::object();
};
