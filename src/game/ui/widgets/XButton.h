// The button of the whole game, in one of its styles.
#pragma once
#include "game/ui/widgets/XButtonStyle.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/TextureButton.h"

/// TRIGGERED tells that it was pressed, to its parents too, and each time it clicks.
class XButton : public TextureButton {
public:
    /// Without a text of its own, a disabled button shows the same.
    explicit XButton(const XButtonStyle& style, std::string text = "", std::string disabledText = "");
    /// A subclass with an onMade() of its own calls this one too.
    void onMade() { reposition(); }

    const XButtonStyle& buttonStyle() const { return style_; }
    /// The texts are new ones, unless `checkIsSameStyle` is set and the button has the style already.
    void setStyle(const XButtonStyle& style, std::string text = "", std::string disabledText = "",
        bool checkIsSameStyle = false);

    /// Empty, and not to be changed, where the style has no such text.
    std::string text() const { return label_ ? label_->text() : ""; }
    void setText(std::string text);
    std::string disabledText() const { return disabledLabel_ ? disabledLabel_->text() : ""; }
    void setDisabledText(std::string text);
    XTextField* textField() const { return label_; }
    XTextField* disabledTextField() const { return disabledLabel_; }

    void setWidth(double width) override;
    void setHeight(double height) override;
    void setEnabled(bool enabled) override;

    /// Another view that presses this button too, such as the bar on which it lies.
    void addReactDisplayObject(View* displayObject);
    /// Texts and icon look released.
    void resetContents() { scaleContents(1); }
    /// Fits the button to the window of a web page.
    void resize();

protected:
    /// Puts texts and icon in their places, after each change. Buttons with badges place theirs afterwards.
    virtual void reposition();
    void touched(const Touches& touches) override;
    void react(Event& event) override;

    /// As it was last set; 0 when it never was.
    double expectedWidth() const { return expectedWidth_; }

private:
    void wear(const XButtonStyle& style, std::string text, std::string disabledText);
    void wearTextures();
    void replaceLabel(Ref<XTextField>& label, const std::optional<XTextFieldStyle>& style, std::string text);
    void replaceIcon();
    void placeLabel(XTextField& label) const;
    void showLabels();
    void scaleContents(double scale);
    void reactTo(View* displayObject, const Touches& touches);

    XButtonStyle style_;
    Ref<XTextField> label_, disabledLabel_;
    Ref<Image> icon_;
    double expectedWidth_ = 0;
    bool isDown_ = false;
    Rect reactBounds_;
};
