// A threshold table, such as the image for each amount of cash. A lookup returns the data of the smallest key that is
// at least the number. For a number above all keys, it returns the data of the largest key.
#pragma once
#include "runtime/storage/Value.h"

class ValueDataTable {
public:
    ValueDataTable() = default;

    explicit ValueDataTable(const Value& raw) { parse(raw); }
    explicit ValueDataTable(std::map<double, Value> dataByKey) : dataByKey_(std::move(dataByKey)) { }

    /// Parses an object whose property names are the numeric keys.
    void parse(const Value& raw);
    void add(double key, Value data) { dataByKey_[key] = std::move(data); }
    /// Returns an absent value if the table is empty.
    Value getData(double number) const;

    bool operator==(const ValueDataTable&) const = default;

private:
    std::map<double, Value> dataByKey_;
};
