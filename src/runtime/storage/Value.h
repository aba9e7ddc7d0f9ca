// A dynamically typed value, for settings files, saved data and web service responses.
#pragma once

/// Lists and objects have reference semantics; everything else is copied. Reading a missing item or member returns an
/// absent value and never throws.
class Value {
public:
    enum class Kind : std::uint8_t { absent, null, boolean, number, text, date, bytes, list, object };
    struct Member;

    Value() = default;

    Value(std::nullptr_t) : kind_(Kind::null) { }

    template <class T>
        requires std::is_arithmetic_v<T>
    Value(T number) : kind_(std::is_same_v<T, bool> ? Kind::boolean : Kind::number), number_(double(number))
    {
    }

    Value(std::string text);

    Value(std::string_view text) : Value(std::string(text)) { }

    Value(const char* text) : Value(std::string(text)) { }

    /// Takes milliseconds since the Unix epoch.
    static Value date(double milliseconds);
    static Value bytes(std::string bytes);
    static Value list(std::vector<Value> items = {});
    static Value object();
    static Value object(std::vector<Member> members);

    Kind kind() const { return kind_; }

    bool isAbsent() const { return kind_ == Kind::absent; }
    /// Returns true if neither absent nor null.
    bool isPresent() const { return kind_ > Kind::null; }
    /// Returns true if present and not false, 0 or an empty string.
    bool isSet() const;
    bool isText() const { return kind_ == Kind::text; }
    bool isList() const { return kind_ == Kind::list; }
    bool isObject() const { return kind_ == Kind::object; }

    /// Converts numbers, booleans, dates (to milliseconds) and numeric text. Null and blank text become 0. Returns NaN
    /// for everything else.
    double toNumber() const;
    /// Converts like toNumber(), then truncates and wraps to 32 bits. NaN becomes 0.
    std::int32_t toInt32() const;
    std::uint32_t toUint32() const;
    /// Returns an empty string for absent and null. A list becomes "1,2,3".
    std::string toText() const;

    /// Returns the number of items of a list, or of members of an object.
    std::size_t size() const;
    Value operator[](std::size_t index) const;
    Value operator[](std::string_view name) const;
    bool has(std::string_view name) const;
    /// Returns a copy of a list's items or an object's values, so the original may be changed while iterating.
    std::vector<Value> values() const;
    /// Returns the members in insertion order. A list can have named members too.
    std::vector<Member> members() const;

    /// add() needs a list; set(), remove() and clear() need a list or an object. Otherwise they throw std::logic_error.
    void set(std::string_view name, Value value);
    void remove(std::string_view name);
    void add(Value item);
    void clear();

    /// The class name of a serialized object; usually empty.
    const std::string& className() const;
    void setClassName(std::string name);

    /// Compares lists and objects by identity, and everything else by value. Values of different kinds are never equal.
    bool operator==(const Value& other) const;
    /// Returns a pointer that identifies a list or an object.
    const void* identity() const { return content_.get(); }

private:
    struct Content;

    Value(Kind kind, std::shared_ptr<Content> content) : kind_(kind), content_(std::move(content)) { }

    Content& container() const;

    Kind kind_ = Kind::absent;
    double number_ = 0;
    std::shared_ptr<Content> content_;
};

struct Value::Member {
    std::string name;
    Value value;
};
