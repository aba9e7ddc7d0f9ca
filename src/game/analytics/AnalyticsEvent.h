// An event for the in-house analytics service.
#pragma once
#include "runtime/storage/Value.h"

// Wraps one object value that starts with the given fields and the event type. addField changes it
// in place and returns the event, so calls can be chained.
class AnalyticsEvent {
public:
    AnalyticsEvent(std::string_view type, std::vector<Value::Member> fields = {})
        : fields_(Value::object(std::move(fields)))
    {
        addField("eventType", type);
    }

    AnalyticsEvent& addField(std::string_view key, Value value)
    {
        fields_.set(key, std::move(value));
        return *this;
    }

    const Value& getContents() const { return fields_; }

private:
    Value fields_;
};
