#include "runtime/storage/amf.h"

namespace {

enum Marker : std::uint8_t {
    undefinedMarker,
    nullMarker,
    falseMarker,
    trueMarker,
    integerMarker,
    doubleMarker,
    textMarker,
    dateMarker = 8,
    arrayMarker,
    objectMarker,
    bytesMarker = 12,
};

// Flag bits in the header of a string, list or object.
constexpr std::uint32_t inlineBit = 1;
constexpr std::uint32_t newTraitsBit = 2;
constexpr std::uint32_t externalBit = 4;
constexpr std::uint32_t dynamicBit = 8;
constexpr int traitsShift = 4;

constexpr double smallestInteger = -(1 << 28);
constexpr double largestInteger = (1 << 28) - 1;
constexpr int maxDepth = 100;
constexpr std::size_t overhead = 128; // estimated memory overhead of a string, list or object

/// An object's class name and member names, which precede its values.
struct Traits {
    std::string className;
    std::vector<std::string> names;
    bool dynamic;

    bool operator==(const Traits&) const = default;
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes_(bytes) { }

    Value read()
    {
        countMemory(sizeof(Value));
        switch (const std::uint8_t marker = byte()) {
        case undefinedMarker:
            return {};
        case nullMarker:
            return nullptr;
        case falseMarker:
        case trueMarker:
            return marker == trueMarker;
        case integerMarker:
            return std::int32_t(number() << 3) >> 3; // sign-extend from 29 bits
        case doubleMarker:
            return real();
        case textMarker:
            return text();
        case dateMarker:
        case arrayMarker:
        case objectMarker:
        case bytesMarker:
            return readInlineOrReference(marker);
        default:
            fail("unsupported type");
        }
    }

private:
    /// An entry of the reference table.
    struct Reference {
        Value value;
        std::size_t size; // including its content; 0 while incomplete
    };

    [[noreturn]] static void fail(const char* reason)
    {
        throw std::runtime_error(std::string("Invalid AMF data: ") + reason);
    }

    /// Limits the estimated size of the whole value. Every reference counts in full, because a few bytes can
    /// reference a large value many times.
    void countMemory(std::size_t size)
    {
        constexpr std::size_t limit = 64 << 20;
        memoryUsed_ += size;
        if (memoryUsed_ > limit)
            fail("too large");
    }

    std::string_view take(std::size_t count)
    {
        if (count > bytes_.size())
            fail("unexpected end");
        const std::string_view taken = bytes_.substr(0, count);
        bytes_.remove_prefix(count);
        return taken;
    }

    std::uint8_t byte() { return std::uint8_t(take(1).front()); }

    /// Reads a variable-length integer: 7 bits in each of the first three bytes, 8 in the fourth.
    std::uint32_t number()
    {
        std::uint32_t number = 0;
        for (int i = 0; i < 3; ++i) {
            const std::uint8_t next = byte();
            number = number << 7 | (next & 127);
            if (next < 128)
                return number;
        }
        return number << 8 | byte();
    }

    double real()
    {
        std::uint64_t bits = 0;
        for (const char each : take(8))
            bits = bits << 8 | std::uint8_t(each);
        return std::bit_cast<double>(bits);
    }

    std::string text()
    {
        const std::uint32_t head = number();
        std::string text;
        if (head & inlineBit) {
            text = take(head >> 1);
            if (!text.empty())
                texts_.push_back(text);
        } else if (head >> 1 < texts_.size()) {
            text = texts_[head >> 1];
        } else {
            fail("invalid string reference");
        }
        countMemory(overhead + text.size());
        return text;
    }

    Value readInlineOrReference(std::uint8_t marker)
    {
        const std::uint32_t head = number();
        if (!(head & inlineBit)) {
            if (head >> 1 >= references_.size() || !references_[head >> 1].size)
                fail("invalid object reference");
            countMemory(references_[head >> 1].size);
            return references_[head >> 1].value;
        }
        const bool container = marker == arrayMarker || marker == objectMarker;
        if ((depth_ += container) > maxDepth)
            fail("nested too deeply");
        const std::size_t index = references_.size();
        const std::size_t before = memoryUsed_;
        references_.emplace_back();
        countMemory(overhead);
        Value value;
        switch (marker) {
        case dateMarker:
            value = Value::date(real());
            break;
        case bytesMarker:
            countMemory(head >> 1);
            value = Value::bytes(std::string(take(head >> 1)));
            break;
        case arrayMarker:
            value = Value::list();
            readNamed(value);
            if (head >> 1 > bytes_.size())
                fail("list length exceeds the data");
            for (std::uint32_t left = head >> 1; left; --left)
                value.add(read());
            break;
        default:
            value = readObject(head);
        }
        references_[index] = {value, memoryUsed_ - before};
        depth_ -= container;
        return value;
    }

    void readNamed(Value& value)
    {
        for (std::string name; !(name = text()).empty();)
            value.set(name, read());
    }

    Value readObject(std::uint32_t head)
    {
        if (!(head & newTraitsBit)) {
            if (head >> 2 >= traits_.size())
                fail("invalid class reference");
        } else {
            if (head & externalBit)
                fail("externalizable classes are not supported");
            Traits traits{.className = text(), .names = {}, .dynamic = bool(head & dynamicBit)};
            if (head >> traitsShift > bytes_.size())
                fail("member count exceeds the data");
            for (std::uint32_t left = head >> traitsShift; left; --left)
                traits.names.push_back(text());
            traits_.push_back(std::move(traits));
        }
        const std::size_t kind = head & newTraitsBit ? traits_.size() - 1 : head >> 2;
        Value object = Value::object();
        countMemory(traits_[kind].className.size());
        object.setClassName(traits_[kind].className);
        for (std::size_t i = 0; i < traits_[kind].names.size(); ++i) {
            Value value = read();
            countMemory(traits_[kind].names[i].size());
            object.set(traits_[kind].names[i], std::move(value));
        }
        if (traits_[kind].dynamic)
            readNamed(object);
        return object;
    }

    std::string_view bytes_;
    std::vector<std::string> texts_;
    std::vector<Reference> references_;
    std::vector<Traits> traits_;
    std::size_t memoryUsed_ = 0;
    int depth_ = 0;
};

class Writer {
public:
    std::string take() { return std::move(out_); }

    void write(const Value& value)
    {
        switch (value.kind()) {
        case Value::Kind::absent:
            return mark(undefinedMarker);
        case Value::Kind::null:
            return mark(nullMarker);
        case Value::Kind::boolean:
            return mark(value.isSet() ? trueMarker : falseMarker);
        case Value::Kind::number:
            return writeNumber(value.toNumber());
        case Value::Kind::text:
            mark(textMarker);
            return writeText(value.toText());
        case Value::Kind::date:
            mark(dateMarker);
            ++referenceCount_; // dates take a slot in the reference table too
            number(inlineBit);
            return real(value.toNumber());
        case Value::Kind::bytes:
            mark(bytesMarker);
            ++referenceCount_;
            return writeInline(value.toText());
        case Value::Kind::list:
        case Value::Kind::object:
            writeContainer(value);
        }
    }

private:
    void mark(Marker marker) { out_ += char(marker); }

    void number(std::uint32_t number)
    {
        if (number >= 1U << 29)
            throw std::runtime_error("The value is too large for AMF");
        const bool four = number >= 1U << 21;
        if (four)
            out_ += char(number >> 22 | 128);
        if (number >= 1U << 14)
            out_ += char((four ? number >> 15 : number >> 14) | 128);
        if (number >= 1U << 7)
            out_ += char((four ? number >> 8 : number >> 7) | 128);
        out_ += char(four ? number : number & 127);
    }

    void real(double number)
    {
        const auto bits = std::bit_cast<std::uint64_t>(number);
        for (int shift = 56; shift >= 0; shift -= 8)
            out_ += char(bits >> shift);
    }

    void writeNumber(double value)
    {
        if (value >= smallestInteger && value <= largestInteger && value == std::trunc(value)) {
            mark(integerMarker);
            number(std::uint32_t(std::int32_t(value)) & ((1U << 29) - 1));
        } else {
            mark(doubleMarker);
            real(value);
        }
    }

    void writeInline(const std::string& bytes)
    {
        // number() throws if the length is 1 << 28 or more. std::min() keeps larger lengths from overflowing first.
        number(std::uint32_t(std::min<std::size_t>(bytes.size(), 1U << 28)) << 1 | inlineBit);
        out_ += bytes;
    }

    void writeText(const std::string& text)
    {
        if (text.empty())
            return number(inlineBit);
        const auto [known, isNew] = texts_.emplace(text, texts_.size());
        if (isNew)
            writeInline(text);
        else
            number(std::uint32_t(known->second) << 1);
    }

    void writeContainer(const Value& value)
    {
        mark(value.isList() ? arrayMarker : objectMarker);
        const auto [known, isNew] = containers_.emplace(value.identity(), referenceCount_);
        if (!isNew)
            return number(std::uint32_t(known->second) << 1);
        ++referenceCount_;
        if (++depth_ > maxDepth)
            throw std::runtime_error("The value is nested too deeply for AMF");
        if (value.isList())
            writeList(value);
        else
            writeObject(value);
        --depth_;
    }

    void writeList(const Value& list)
    {
        number(std::uint32_t(list.size()) << 1 | inlineBit);
        writeNamed(list);
        for (const Value& item : list.values())
            write(item);
    }

    /// Objects with a class name are written as sealed, all others as dynamic.
    void writeObject(const Value& object)
    {
        Traits traits{.className = object.className(), .names = {}, .dynamic = object.className().empty()};
        if (!traits.dynamic)
            for (const Value::Member& member : object.members())
                traits.names.push_back(member.name);
        const auto known = std::ranges::find(traits_, traits);
        if (known != traits_.end()) {
            number(std::uint32_t(known - traits_.begin()) << 2 | inlineBit);
        } else {
            number(std::uint32_t(traits.names.size()) << traitsShift | (traits.dynamic ? dynamicBit : 0)
                | newTraitsBit | inlineBit);
            writeText(traits.className);
            for (const std::string& name : traits.names)
                writeText(name);
            traits_.push_back(traits);
        }
        if (traits.dynamic)
            return writeNamed(object);
        for (const Value::Member& member : object.members())
            write(member.value);
    }

    void writeNamed(const Value& value)
    {
        for (const Value::Member& member : value.members()) {
            if (member.name.empty())
                continue; // an empty name would end the member list
            writeText(member.name);
            write(member.value);
        }
        writeText("");
    }

    std::string out_;
    std::unordered_map<std::string, std::size_t> texts_;
    std::unordered_map<const void*, std::size_t> containers_;
    std::vector<Traits> traits_;
    std::size_t referenceCount_ = 0;
    int depth_ = 0;
};

}

Value readAmf(std::string_view bytes)
{
    return Reader(bytes).read();
}

std::string writeAmf(const Value& value)
{
    Writer writer;
    writer.write(value);
    return writer.take();
}
