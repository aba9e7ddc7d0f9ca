// The button that changes the stake. Its texts call the stake a card boost. It expands to show the active stake.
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

    /// Expanded for every stake above the base one.
    std::string_view mode() const { return stakeLabel_ ? EXPANDED : COMPACT; }
    StakeData* currentStake() const;

protected:
    void stageChanged(bool shown) override;

private:
    void updateContents();
    void squashTitle();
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
