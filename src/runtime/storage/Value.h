// A value of loosely typed data: what settings files, saved player data and the answers of web services hold.
#pragma once

/// Lists and objects are shared: who changes one changes it for all who hold it. The rest is copied.
/// Reading what is not there gives an absent value, never an error.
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

    /// Milliseconds since 1970.
    static Value date(double milliseconds);
    static Value bytes(std::string bytes);
    static Value list(std::vector<Value> items = {});
    static Value object();
    static Value object(std::vector<Member> members);

    Kind kind() const { return kind_; }

    bool isAbsent() const { return kind_ == Kind::absent; }
    /// Neither absent nor null.
    bool isPresent() const { return kind_ > Kind::null; }
    /// Present, and none of false, 0 and the empty text.
    bool isSet() const;
    bool isText() const { return kind_ == Kind::text; }
    bool isList() const { return kind_ == Kind::list; }
    bool isObject() const { return kind_ == Kind::object; }

    /// Not-a-number for what is none.
    double toNumber() const;
    /// The whole part, wrapped to 32 bits; 0 for what is no number.
    std::int32_t toInt32() const;
    std::uint32_t toUint32() const;
    /// Empty when there is no value. A list becomes "1,2,3".
    std::string toText() const;

    /// Of a list the items, of an object the members.
    std::size_t size() const;
    Value operator[](std::size_t index) const;
    Value operator[](std::string_view name) const;
    bool has(std::string_view name) const;
    /// The items of a list or the values of an object, as they are now: a loop over them may change the original.
    std::vector<Value> values() const;
    /// In the order in which the names were first set. A list can have named members beside its items.
    std::vector<Member> members() const;

    /// Throw std::logic_error for what is no list or object to begin with.
    void set(std::string_view name, Value value);
    void remove(std::string_view name);
    void add(Value item);
    void remove(std::size_t index);
    void clear();

    /// The class that a saved object names; empty for most.
    const std::string& className() const;
    void setClassName(std::string name);

    /// The same boolean, number or text, or the very same list or object.
    bool operator==(const Value& other) const;
    /// Tells whether two lists or objects are the very same one.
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
