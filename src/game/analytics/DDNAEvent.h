// Something that the hosted statistics hear of: {"eventName": "levelUp", ..., "eventParams": {...}}.
#pragma once
#include "runtime/storage/Value.h"

/// Who is playing, and on what, is added by itself, as it is when the event is made.
class DDNAEvent {
public:
    /// The parameters that `excludeFields` names are left out, whoever adds them.
    DDNAEvent(std::string_view name, const std::vector<Value::Member>& params = {},
        std::vector<std::string_view> excludeFields = {});

    /// A value that is missing is not added, but logged.
    DDNAEvent& addParamsField(std::string_view key, const Value& value);
    /// Beside the parameters.
    DDNAEvent& addMasterField(std::string_view key, const Value& value);
    /// A field of the makers' own events, some of which the hosted statistics know by another name.
    DDNAEvent& addField(std::string_view key, const Value& value);
    /// The round that is running, as "matchID".
    DDNAEvent& addRoundID();

    const Value& getContents() const { return contents_; }

private:
    std::vector<std::string_view> excludeFields_;
    Value params_ = Value::object();
    Value contents_ = Value::object({{"eventParams", params_}});
};
