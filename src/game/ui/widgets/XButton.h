// The game's standard button, configured by an XButtonStyle.
#pragma once
#include "game/ui/widgets/XButtonStyle.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/TextureButton.h"

/// A press dispatches a bubbling TRIGGERED event and plays the click sound.
class XButton : public TextureButton {
public:
    /// An empty `disabledText` defaults to `text`.
    explicit XButton(const XButtonStyle& style, std::string text = "", std::string disabledText = "");
    /// Called by make(). A subclass with its own onMade() must call this one too.
    void onMade() { reposition(); }

    const XButtonStyle& buttonStyle() const { return style_; }
    /// Replaces the style and texts, unless `checkIsSameStyle` is set and the style is unchanged.
    void setStyle(const XButtonStyle& style, std::string text = "", std::string disabledText = "",
        bool checkIsSameStyle = false);

    /// Always empty if the style has no textFieldStyle.
    std::string text() const { return label_ ? label_->text() : ""; }
    void setText(std::string text);
    /// The text shown while the button is disabled. Always empty if the style has no disabledTextFieldStyle: the button
    /// then shows text() in both states.
    std::string disabledText() const { return disabledLabel_ ? disabledLabel_->text() : ""; }
    void setDisabledText(std::string text);
    XTextField* textField() const { return label_; }
    XTextField* disabledTextField() const { return disabledLabel_; }

    void setWidth(double width) override;
    void setHeight(double height) override;
    void setEnabled(bool enabled) override;

    /// Makes touches on another view, such as the bar behind the button, also press the button.
    void addReactDisplayObject(View* displayObject);
    /// Restores the unpressed scale of the texts and icon.
    void resetContents() { scaleContents(1); }
    /// Call this when the window has changed its size. On the web, it gives the button the scale at which the
    /// 1280 x 720 design fits into the window. On mobile devices, it sets the scale to 1.
    void resize();

protected:
    /// Lays out the texts and icon after each change. A subclass can override it to place its own parts too, such as
    /// a badge.
    virtual void reposition();
    void touched(const Touches& touches) override;
    void react(Event& event) override;

    /// The width last set, or 0.
    double expectedWidth() const { return expectedWidth_; }

private:
    void applyStyle(const XButtonStyle& style, std::string text, std::string disabledText);
    void applyTextures();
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
    Rect reactBounds_; // where a touch that began on another view keeps the button pressed
};
