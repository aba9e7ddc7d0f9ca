// The switch for the stake, which players know as a boost of their cards. It grows to tell which one is on.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Button.h"
#include "runtime/display/Image.h"

class StakeData;

/// Follows the stake of the player's room. Whoever owns the switch chooses the next one when it is triggered.
class StakeButton : public Button {
public:
    static constexpr std::string_view COMPACT = "compact";
    static constexpr std::string_view EXPANDED = "expanded";

    StakeButton();

    /// Expanded for every stake above the plain price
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
    Ref<Image> greenArrows_; // these two while it is expanded
    Ref<XTextField> stakeLabel_;
};
