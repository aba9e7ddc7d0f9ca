// A fuzzer mutation that keeps a document well-formed, so that inputs reach the code behind its parser.
#pragma once
#include "runtime/storage/Value.h"

#include <cstring>
#include <random>

extern "C" std::size_t LLVMFuzzerMutate(char* data, std::size_t size, std::size_t maxSize);

/// Replaces, repeats or removes one value somewhere in the tree.
inline Value mutateValue(Value value, std::minstd_rand& dice, int depth = 0)
{
    const bool hasChildren = (value.isList() || value.isObject()) && !value.values().empty();
    if (!hasChildren || depth > 8 || (depth > 0 && dice() % 10 == 0)) {
        const std::array<Value, 20> odd{nullptr, true, 0, 1, -1, 0.5, 31, 2147483647, -2147483648.0,
            4294967295.0, 9.3e18, 1e300, -1e300, std::nan(""), -value.toNumber(), "", "text", Value::list(),
            Value::object(), Value::list({nullptr, -1})};
        return odd[dice() % odd.size()];
    }
    if (value.isObject()) {
        const auto members = value.members();
        const Value::Member& member = members[dice() % members.size()];
        if (dice() % 10 == 0)
            value.remove(member.name);
        else
            value.set(member.name, mutateValue(member.value, dice, depth + 1));
        return value;
    }
    std::vector<Value> items = value.values();
    Value& item = items[dice() % items.size()];
    if (dice() % 10 == 0)
        items.push_back(Value(item));
    else
        item = mutateValue(item, dice, depth + 1);
    return Value::list(std::move(items));
}

/// Call this from LLVMFuzzerCustomMutator. Usually it changes a few values of the document. Sometimes, and always if
/// the input does not parse, it changes arbitrary bytes instead.
inline std::size_t mutateDocument(
    char* data, std::size_t size, std::size_t maxSize, unsigned seed, auto parse, auto write)
{
    std::minstd_rand dice(seed);
    try {
        if (dice() % 8 != 0) {
            Value document = parse(std::string_view(data, size));
            for (auto changes = 1 + dice() % 4; changes > 0; --changes)
                document = mutateValue(document, dice);
            if (const std::string bytes = write(document); bytes.size() <= maxSize) {
                std::memcpy(data, bytes.data(), bytes.size());
                return bytes.size();
            }
        }
    } catch (const std::runtime_error&) { // not well-formed
    }
    return LLVMFuzzerMutate(data, size, maxSize);
}
