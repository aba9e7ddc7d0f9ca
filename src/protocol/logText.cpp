/*
 * Turns a message into one line of text by walking its fields through reflection. logText()
 * creates a LineBuilder, whose two add() overloads call each other to descend into nested
 * messages, while append() joins the pieces with spaces. Once the text is longer than the limit,
 * full() makes the walk skip the remaining values, and take() cuts off the excess.
 */
#include "protocol/logText.h"

#include <google/protobuf/stubs/strutil.h>
#include <google/protobuf/text_format.h>
#include <google/protobuf/unknown_field_set.h>

using namespace protocol;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::TextFormat;

namespace {

std::string constantName(const FieldDescriptor& field, int number)
{
    // The `names` option holds the name of an enum relative to the package of the field's file. An
    // enum that cannot be found is reported like a number without a constant.
    const auto& file = *field.file();
    const auto* constants =
        file.pool()->FindEnumTypeByName(file.package() + "." + field.options().GetExtension(names));
    const auto* constant = constants ? constants->FindValueByNumber(number) : nullptr;
    if (!constant)
        throw WireError(field.full_name() + " has no constant " + std::to_string(number));
    return constant->name();
}

/// Unset required numbers are logged too, because encode() writes them.
bool isPresent(const Message& message, const FieldDescriptor& field)
{
    // encode() throws for an unset required field of these types, so there is no written value to
    // show.
    constexpr std::array withoutDefault{FieldDescriptor::CPPTYPE_STRING, FieldDescriptor::CPPTYPE_MESSAGE,
        FieldDescriptor::CPPTYPE_INT64, FieldDescriptor::CPPTYPE_UINT64};
    return message.GetReflection()->HasField(message, &field)
        || (field.is_required() && std::ranges::count(withoutDefault, field.cpp_type()) == 0);
}

/// Builds the text of one log line.
class LineBuilder {
public:
    explicit LineBuilder(std::size_t maxLength) : maxLength_(maxLength) { }

    void add(const Message& message)
    {
        const auto& values = *message.GetReflection();
        const auto& type = *message.GetDescriptor();
        for (int i = 0; i < type.field_count(); ++i) {
            const FieldDescriptor& field = *type.field(i);
            if (field.is_repeated())
                for (int element = 0; element < values.FieldSize(message, &field) && !full(); ++element)
                    add(message, field, element);
            else if (isPresent(message, field))
                add(message, field, -1);
        }
        // Unknown fields have no name, so their number stands in for it. They come last, as in
        // encode().
        const auto& unknown = values.GetUnknownFields(message);
        for (int i = 0; i < unknown.field_count() && !full(); ++i)
            append(std::to_string(unknown.field(i).number()) + ": " + unknownText(unknown.field(i)));
    }

    std::string take()
    {
        // The last piece may overshoot the limit, so the text is cut here; the dots come on top of
        // the limit. With a limit of 21, "round_started_message { }" becomes
        // "round_started_message...".
        if (full()) {
            text_.resize(maxLength_);
            text_ += "...";
        }
        return std::move(text_);
    }

private:
    bool full() const { return text_.size() > maxLength_; }

    /// Appends the text, separated by a space.
    void append(std::string_view text)
    {
        if (!text_.empty())
            text_ += ' ';
        text_ += text;
    }

    /// `element` is -1 for a field that is not repeated.
    void add(const Message& message, const FieldDescriptor& field, int element)
    {
        // The loop over the fields does not stop when the line is full, so this check makes the
        // remaining fields cheap.
        if (full())
            return;
        const auto& values = *message.GetReflection();
        if (field.message_type()) {
            append(field.name() + " {");
            add(element < 0 ? values.GetMessage(message, &field)
                            : values.GetRepeatedMessage(message, &field, element));
            append("}");
        } else {
            append(field.name() + ": " + valueText(message, field, element));
        }
    }

    static std::string valueText(const Message& message, const FieldDescriptor& field, int element)
    {
        // Must come before the other cases, which would print the real value.
        if (field.options().GetExtension(secret))
            return "\"***\"";
        // GetInt32() requires a non-repeated int32 field, so the option may only be set on such
        // fields.
        if (field.options().HasExtension(names))
            return constantName(field, message.GetReflection()->GetInt32(message, &field));
        std::string text;
        // For a field that is not repeated, the library expects the index -1, which is why
        // `element` uses that value.
        TextFormat::PrintFieldValueToString(message, &field, element, &text);
        return text;
    }

    static std::string unknownText(const google::protobuf::UnknownField& field)
    {
        using google::protobuf::UnknownField;
        if (field.type() == UnknownField::TYPE_VARINT)
            return std::to_string(field.varint());
        if (field.type() == UnknownField::TYPE_LENGTH_DELIMITED)
            return '"' + google::protobuf::CEscape(field.length_delimited()) + '"';
        // In a message from decode() only the two fixed-width types are left here, because
        // decode() rejects groups.
        const bool wide = field.type() == UnknownField::TYPE_FIXED64;
        std::array<char, 24> text;
        // Pads to the full width, 8 or 16 digits: a 32-bit 10 becomes 0x0000000a. The longest text
        // needs 19 characters with its terminator.
        std::snprintf(text.data(), text.size(), "0x%0*llx", wide ? 16 : 8,
            static_cast<unsigned long long>(wide ? field.fixed64() : field.fixed32()));
        return text.data();
    }

    std::size_t maxLength_;
    std::string text_;
};

}

std::string protocol::logText(const Message& message, std::size_t maxLength)
{
    LineBuilder line(maxLength);
    line.add(message);
    return line.take();
}
