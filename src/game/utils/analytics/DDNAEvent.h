// Something that the hosted statistics hear of.
#pragma once
#include "runtime/storage/Value.h"

class DDNAEvent {
public:
    explicit DDNAEvent(std::string name) : name_(std::move(name)) { }

    const std::string& name() const { return name_; }
    const Value& params() const { return params_; }

    DDNAEvent& addParamsField(std::string_view key, const Value& value)
    {
        params_.set(key, value);
        return *this;
    }

private:
    std::string name_;
    Value params_ = Value::object();
};
