// Finds what belongs to a number: the data of the first key that is not below it, or else of the largest key.
#pragma once
#include "runtime/storage/Value.h"

class ValueDataTable {
public:
    ValueDataTable() = default;

    explicit ValueDataTable(const Value& raw) { parse(raw); }
    explicit ValueDataTable(std::map<double, Value> dataByKey) : dataByKey_(std::move(dataByKey)) { }

    /// An object whose names are the keys.
    void parse(const Value& raw);
    void add(double key, Value data) { dataByKey_[key] = std::move(data); }
    /// Absent when the table is empty.
    Value getData(double number) const;

    bool operator==(const ValueDataTable&) const = default;

private:
    std::map<double, Value> dataByKey_;
};
