#include "game/models/economy/ValueDataTable.h"

#include "runtime/core/numbers.h"

void ValueDataTable::parse(const Value& raw)
{
    for (const auto& [name, value] : raw.members())
        if (const double key = toNumber(name); !std::isnan(key))
            add(key, value);
}

Value ValueDataTable::getData(double number) const
{
    if (dataByKey_.empty())
        return {};
    const auto found = dataByKey_.lower_bound(number);
    return found == dataByKey_.end() ? dataByKey_.rbegin()->second : found->second;
}
