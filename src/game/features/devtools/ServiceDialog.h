// The developers' control panel. See docs/devtools.md.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class Button;
class OfferItem;
class ServicePanel;

/// Opening it turns on the debug gestures of other screens until the program ends. Before sign-in it
/// shows only the controls that work without a player.
class ServiceDialog : public BaseDialog {
public:
    ServiceDialog();
    ~ServiceDialog() override;

    void resize() override;
    /// Closes the dialog and updates the lobby bars. Rebuilds the lobby if the level was raised. Buttons with the
    /// CLOSES flag remove the dialog without these updates.
    void close() override;

    /// Cycles the notched phone preview (DeviceFrame): off, notch on the right, notch on the left.
    static void switchIPhoneXBackground();
    /// Whether the preview is on.
    static bool isDebugIPhoneXFrame();
    // The side of the preview's notch
    static bool isIPhoneXOrientationRight();
    static bool isIPhoneXOrientationLeft();

    /// Skips the tutorial and grants cash and levels to the current player.
    static void debugSetPlayerStartPack();

protected:
    void initialize() override;

private:
    enum Flag {
        CLOSES = 1, // the button closes the dialog
        WITHOUT_PLAYER = 2, // the button is available before sign-in
    };

    struct ButtonSpec {
        /// "{0}" stands for `value`, which is read again after every press.
        std::string label;
        std::function<void()> action;
        int flags = 0;
        std::function<std::string()> value = {};
    };

    void addButtons(std::initializer_list<ButtonSpec> buttons);
    void press(const ButtonSpec& spec);
    void removeButtons(std::initializer_list<std::string_view> labels);

    void addTutorialControls();
    void addRoundControls();
    /// Adds a list of all offers. Choosing an offer calls `action`. `head` is the text of the first row, which stands
    /// for no offer. `forces` means that `action` makes the game show the chosen offer instead of the usual ones, until
    /// the first row is chosen.
    void addOfferPicker(const std::string& head, void (*action)(OfferItem*), bool forces);
    void addChestControls();
    void addScreenControls();
    void addPlayerControls();
    void addFeatureControls();
    void addVolumeSliders();
    void setNextAligningType(); // steps through the automatic, mobile and tablet layouts

    Ref<ServicePanel> panel_;
    std::vector<std::pair<ButtonSpec, Ref<Button>>> buttons_;
    bool levelIncreased_ = false;
};
