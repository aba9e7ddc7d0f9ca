// The icon of a power-up in the store, with the number that the player owns.
#pragma once
#include "runtime/display/View.h"

class XTextField;

/// The constructor reads the number from the PowerupModel. After that, only addQuantity() changes it.
class PowerupIcon : public View {
public:
    /// Dispatched when value() changes.
    static constexpr EventType<> CHANGE{"change"};
    // In design pixels
    static constexpr double SIZE = 92;
    static constexpr Point COUNT_CENTRE{80, 70};

    PowerupIcon(std::string_view type, std::string_view countBackgroundTexture);
    ~PowerupIcon() override;

    /// The displayed count.
    std::int32_t value() const { return value_; }
    void addQuantity(std::int32_t quantity);
    void animateAppearance(double delay);

private:
    std::int32_t value_;
    Ref<View> image_, counter_;
    Ref<XTextField> countLabel_;
};
