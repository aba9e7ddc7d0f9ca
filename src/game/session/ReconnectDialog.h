// A message that covers the game until the player has answered it, as a rule that the connection is lost.
#pragma once
#include "game/ui/dialogs/CatDialog.h"

class ReconnectDialog : public CatDialog {
public:
    /// The connection is lost. The button loads the game anew, unless it has something else to do.
    static constexpr const char* TYPE_RECONNECT = "TYPE_RECONNECT";
    // Without title, text, button and fade of their own
    static constexpr const char* TYPE_BLANK = "TYPE_BLANK";
    static constexpr const char* TYPE_ERORR = "TYPE_ERROR";
    /// For long pages with markup.
    static constexpr const char* TYPE_INFO = "TYPE_INFO";
    static constexpr const char* TYPE_INFO_ALERT = "TYPE_INFO_ALERT";

    /// Whether a dialog of TYPE_RECONNECT is open. The other types offer no way to reconnect.
    static bool isReconnectOpen();
    static bool isReconnect(const View* dialog);

    /// What is left out or empty is as the type has it. `leading` lies between the lines, in pixels of the large
    /// pictures. The button calls `completeFunction` once.
    explicit ReconnectDialog(std::string_view type = TYPE_RECONNECT, const std::string& title = {},
        const std::string& description = {}, std::optional<double> leading = {},
        Callback<> completeFunction = {}, const std::string& bottomButtonTitle = {},
        std::optional<double> fadeStrength = {});

    struct Properties {
        int fontSize = 30;
        bool hasCloseButton = false;
        std::optional<XButtonStyle> bottomButtonStyle = {};
        // Of both buttons, in pixels of the stage; 0 is that of the style
        double buttonsWidth = 0;
        double buttonsHeight = 0;
        /// With a title and a style there is a second button. It does not close the dialog.
        std::string secondBottomButtonTitle = {};
        std::optional<XButtonStyle> secondBottomButtonStyle = {};
        Callback<> secondBottomButtonCallback = {}; // once
        double secondBottomButtonShiftY = 0; // how much lower it stands
        bool invertBottomButtonsAlign = false; // the second button stands on the left
    };

    /// Before the dialog is shown.
    void setProperties(Properties properties);

    void resize() override;

    XButton* secondBottomButton() const { return secondBottomButton_; }

protected:
    void initialize() override;
    void handler_bottomButton() override;
    XButtonStyle bottomButtonStyle() const override;

private:
    struct Look;
    static const Look& lookOf(std::string_view type);

    void onRetryTouched(const Touch& touch);
    void onPointerReleased(const Point& point);
    void addSecondButton();
    void sizeButton(XButton& button) const;

    const Look& look_;
    std::string description_;
    double leading_;
    Callback<> completeFunction_;
    Properties buttons_;
    Ref<XButton> secondBottomButton_;
};
