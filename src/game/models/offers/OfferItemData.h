// One entry in the contents of a custom offer (see CustomOfferManager): a quantity of a commodity.
#pragma once

class OfferItemData {
public:
    /// `type` is a protocol::Type.
    OfferItemData(std::int32_t type, std::int32_t count) : type_(type), count_(count) { }

    std::int32_t type() const { return type_; }
    std::int32_t count() const { return count_; }
    /// Returns the texture name of the icon for cash or energy. All other types get the icon for experience.
    const char* image() const { return type_ == 0 ? "bars/cash" : type_ == 1 ? "bars/energy" : "bars/exp"; }

private:
    std::int32_t type_, count_;
};
