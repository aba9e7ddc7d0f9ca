#include "runtime/storage/json.h"

#include "runtime/core/numbers.h"

#include <nlohmann/json.hpp>

namespace {

constexpr std::size_t maxSize = 64 << 20;
constexpr std::size_t maxDepth = 100;
constexpr std::size_t maxValues = 1'000'000;

[[noreturn]] void fail(const std::string& reason)
{
    throw std::runtime_error("Invalid JSON: " + reason);
}

/// Builds a Value from the parser's SAX events.
class Builder {
public:
    Value take() { return std::move(root_); }

    bool null() { return put(nullptr); }
    bool boolean(bool value) { return put(value); }
    bool number_integer(std::int64_t value) { return put(value); }
    bool number_unsigned(std::uint64_t value) { return put(value); }
    bool number_float(double value, const std::string&) { return put(value); }
    bool string(std::string& value) { return put(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(std::size_t) { return open(Value::object()); }
    bool end_object() { return close(); }
    bool start_array(std::size_t) { return open(Value::list()); }
    bool end_array() { return close(); }

    bool key(std::string& name)
    {
        open_.back().name = std::move(name);
        return true;
    }

    bool parse_error(std::size_t, const std::string&, const std::exception& error) { fail(error.what()); }

private:
    struct Open {
        Value container;
        std::string name; // name of the next member
    };

    bool put(Value value)
    {
        if (++count_ > maxValues)
            fail("too many values");
        if (open_.empty())
            root_ = std::move(value);
        else if (open_.back().container.isList())
            open_.back().container.add(std::move(value));
        else
            open_.back().container.set(open_.back().name, std::move(value));
        return true;
    }

    bool open(Value container)
    {
        put(container);
        if (open_.size() == maxDepth)
            fail("nested too deeply");
        open_.push_back({std::move(container), {}});
        return true;
    }

    bool close()
    {
        open_.pop_back();
        return true;
    }

    Value root_;
    std::vector<Open> open_;
    std::size_t count_ = 0;
};

void writeText(std::string& out, const std::string& text)
{
    out += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void write(std::string& out, const Value& value, std::size_t depth)
{
    if (depth > maxDepth)
        throw std::runtime_error("The value is nested too deeply for JSON");
    char separator = 0;
    const auto separate = [&] {
        if (std::exchange(separator, ','))
            out += separator;
    };
    switch (value.kind()) {
    case Value::Kind::boolean:
        out += value.isSet() ? "true" : "false";
        break;
    case Value::Kind::number:
        out += std::isfinite(value.toNumber()) ? numberText(value.toNumber()) : "null";
        break;
    case Value::Kind::text:
        writeText(out, value.toText());
        break;
    case Value::Kind::list:
        out += '[';
        for (const Value& item : value.values()) {
            separate();
            write(out, item, depth + 1);
        }
        out += ']';
        break;
    case Value::Kind::object:
        out += '{';
        for (const Value::Member& member : value.members()) {
            if (member.value.isAbsent())
                continue;
            separate();
            writeText(out, member.name);
            out += ':';
            write(out, member.value, depth + 1);
        }
        out += '}';
        break;
    default:
        out += "null";
    }
}

}

Value parseJson(std::string_view text)
{
    if (text.size() > maxSize)
        fail("too long");
    Builder builder;
    nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
    return builder.take();
}

Value tryParseJson(std::string_view text)
try {
    return parseJson(text);
} catch (const std::runtime_error&) {
    return {};
}

std::string jsonText(const Value& value)
{
    std::string text;
    write(text, value, 0);
    return text;
}
