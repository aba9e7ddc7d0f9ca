// The button that changes the stake. Its texts call the stake a card boost.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Button.h"
#include "runtime/display/Image.h"

class StakeData;

/// Displays the stake of the player's room. BuyCardsView selects the next stake when the button is triggered.
class StakeButton : public Button {
public:
    static constexpr std::string_view COMPACT = "compact";
    static constexpr std::string_view EXPANDED = "expanded";

    StakeButton();

    /// COMPACT for the base stake. For a higher stake, EXPANDED: the button is wider and shows the stake's label.
    std::string_view mode() const { return stakeLabel_ ? EXPANDED : COMPACT; }
    /// Returns the stake of the player's room. Call it only while there is a room.
    StakeData* currentStake() const;

protected:
    void stageChanged(bool shown) override;

private:
    void updateContents();
    void squashTitle(); // plays a short bounce
    void addArrows();
    void removeArrows();
    void addStakeLabel(const std::string& text);
    void removeStakeLabel();

    Ref<View> content_ = make<View>();
    Ref<Image> background_;
    Ref<View> title_ = make<View>();
    Ref<Image> greenArrows_; // this and the label exist only while expanded
    Ref<XTextField> stakeLabel_;
};
