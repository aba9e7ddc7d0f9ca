#include "runtime/storage/Value.h"

#include "runtime/core/numbers.h"

#include <limits>

struct Value::Content {
    std::string text; // for an object, its class name
    std::vector<Value> items;
    std::vector<Member> members;
    std::unordered_map<std::string, std::size_t> indexByName; // used only if there are many members

    std::size_t find(std::string_view name)
    {
        constexpr std::size_t few = 16;
        if (members.size() <= few)
            return std::size_t(std::ranges::find(members, name, &Member::name) - members.begin());
        if (indexByName.empty())
            for (std::size_t i = 0; i < members.size(); ++i)
                indexByName.emplace(members[i].name, i);
        const auto index = indexByName.find(std::string(name));
        return index == indexByName.end() ? members.size() : index->second;
    }

    void set(std::string_view name, Value value)
    {
        const std::size_t index = find(name);
        if (index < members.size()) {
            members[index].value = std::move(value);
            return;
        }
        members.push_back({std::string(name), std::move(value)});
        if (!indexByName.empty())
            indexByName.emplace(name, index);
    }
};

Value::Value(std::string text) : kind_(Kind::text), content_(std::make_shared<Content>())
{
    content_->text = std::move(text);
}

Value Value::date(double milliseconds)
{
    Value value(milliseconds);
    value.kind_ = Kind::date;
    return value;
}

Value Value::bytes(std::string bytes)
{
    Value value(std::move(bytes));
    value.kind_ = Kind::bytes;
    return value;
}

Value Value::list(std::vector<Value> items)
{
    Value value(Kind::list, std::make_shared<Content>());
    value.content_->items = std::move(items);
    return value;
}

Value Value::object()
{
    return {Kind::object, std::make_shared<Content>()};
}

Value Value::object(std::vector<Member> members)
{
    Value value = object();
    for (Member& member : members)
        value.content_->set(member.name, std::move(member.value));
    return value;
}

Value::Content& Value::container() const
{
    if (!isList() && !isObject())
        throw std::logic_error("Neither a list nor an object");
    return *content_;
}

bool Value::isSet() const
{
    switch (kind_) {
    case Kind::absent:
    case Kind::null:
        return false;
    case Kind::boolean:
    case Kind::number:
        return number_ != 0 && !std::isnan(number_);
    case Kind::text:
        return !content_->text.empty();
    default:
        return true;
    }
}

double Value::toNumber() const
{
    switch (kind_) {
    case Kind::null:
    case Kind::boolean:
    case Kind::number:
    case Kind::date:
        return number_;
    case Kind::text:
        return ::toNumber(content_->text);
    default:
        return std::numeric_limits<double>::quiet_NaN();
    }
}

std::int32_t Value::toInt32() const
{
    return ::toInt32(toNumber());
}

std::uint32_t Value::toUint32() const
{
    return ::toUint32(toNumber());
}

std::string Value::toText() const
{
    switch (kind_) {
    case Kind::absent:
    case Kind::null:
        return "";
    case Kind::boolean:
        return number_ != 0 ? "true" : "false";
    case Kind::number:
    case Kind::date:
        return numberText(number_);
    case Kind::text:
    case Kind::bytes:
        return content_->text;
    case Kind::object:
        return "[object Object]";
    case Kind::list:
        break;
    }
    std::string text;
    for (const Value& item : content_->items) {
        if (&item != &content_->items.front())
            text += ',';
        text += item.toText();
    }
    return text;
}

std::size_t Value::size() const
{
    return isList() ? content_->items.size() : isObject() ? content_->members.size() : 0;
}

Value Value::operator[](std::size_t index) const
{
    return isList() && index < content_->items.size() ? content_->items[index] : Value();
}

Value Value::operator[](std::string_view name) const
{
    return has(name) ? content_->members[content_->find(name)].value : Value();
}

bool Value::has(std::string_view name) const
{
    return (isList() || isObject()) && content_->find(name) < content_->members.size();
}

std::vector<Value> Value::values() const
{
    if (isList())
        return content_->items;
    std::vector<Value> values;
    for (Member& member : members())
        values.push_back(std::move(member.value));
    return values;
}

std::vector<Value::Member> Value::members() const
{
    return isList() || isObject() ? content_->members : std::vector<Member>();
}

void Value::set(std::string_view name, Value value)
{
    container().set(name, std::move(value));
}

void Value::remove(std::string_view name)
{
    Content& content = container();
    const std::size_t index = content.find(name);
    if (index == content.members.size())
        return;
    content.members.erase(content.members.begin() + std::ptrdiff_t(index));
    content.indexByName.clear();
}

void Value::add(Value item)
{
    if (!isList())
        throw std::logic_error("Not a list");
    content_->items.push_back(std::move(item));
}

void Value::clear()
{
    Content& content = container();
    content.items.clear();
    content.members.clear();
    content.indexByName.clear();
}

const std::string& Value::className() const
{
    static const std::string& none = *new std::string;
    return isObject() ? content_->text : none;
}

void Value::setClassName(std::string name)
{
    container().text = std::move(name);
}

bool Value::operator==(const Value& other) const
{
    if (kind_ != other.kind_)
        return false;
    if (kind_ == Kind::text || kind_ == Kind::bytes)
        return content_->text == other.content_->text;
    return number_ == other.number_ && content_ == other.content_;
}
