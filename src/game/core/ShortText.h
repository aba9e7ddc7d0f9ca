// A fixed-capacity inline string, usable in constexpr constants and tables.
#pragma once

/// `capacity` includes the terminating zero.
template <std::size_t capacity>
class ShortText {
public:
    constexpr ShortText() = default;

    /// Throws std::length_error if the text is too long, which is a compile error in a constant.
    constexpr ShortText(std::string_view text)
    {
        if (text.size() >= capacity)
            throw std::length_error("Text exceeds the ShortText capacity: " + std::string(text));
        std::ranges::copy(text, text_);
    }

    constexpr ShortText(const char* text) : ShortText(std::string_view(text)) { }

    ShortText(const std::string& text) : ShortText(std::string_view(text)) { }

    constexpr operator std::string_view() const { return text_; }

    constexpr bool empty() const { return !text_[0]; }

    bool operator==(const ShortText&) const = default;

private:
    char text_[capacity] = {};
};
