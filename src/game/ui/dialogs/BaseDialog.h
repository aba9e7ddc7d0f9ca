// Base class of dialogs in a full-height window, with a title between stars, a close button and a large bottom button.
#pragma once
#include "game/ui/dialogs/DialogProperties.h"
#include "game/ui/dialogs/IDialog.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/controls/Control.h"

class StarTitle;

/// The window is the dialog's frame. It is as high as the stage, while the dialog itself is always 720 design pixels
/// high. Subclasses build their content in initialize(), pass it to addToFadeList() so that it fades in, and position
/// it in resize(). Both overrides must first call the base class's function.
class BaseDialog : public Control, public IDialog {
public:
    /// Dispatched by close(), before the closing animation.
    static constexpr EventType<> DIALOG_CLOSED_EVENT{"DialogClosedEvent"};
    /// Dispatched when the bottom button is pressed. The button then calls close(), so DIALOG_CLOSED_EVENT follows.
    static constexpr EventType<> DIALOG_OK_EVENT{"DialogOkEvent"};
    /// The dialog has been removed.
    static constexpr EventType<> DIALOG_REMOVED_EVENT{"dialogRemovedEvent"};

    explicit BaseDialog(DialogProperties properties = DialogProperties::EMPTY);
    ~BaseDialog() override;

    const DialogProperties& dialogProperties() const { return properties_; }
    double fadeStrength() const override { return properties_.fadeStrength; }
    bool blockerFade() const override { return properties_.blockerFade; }
    bool fadeClosable() const override { return properties_.fadeClosable; }

    /// Plays the closing animation, then removes the dialog.
    void close() override;
    /// Removes the dialog immediately.
    virtual void removeDialog();

    /// Lays out the dialog.
    virtual void resize();
    /// Sets the stage height in the dialog's coordinates, which is the height of the window. Called by DialogsManager.
    void setHeightBound(double height);

    // The widths of the window and of the panel (see addBackImage()), in the dialog's coordinates
    double backgroundWidth() const;
    double backImageWidth() const;

    // The alpha of the fade list: the content that fades in after the window opens
    double fadeListAlpha() const { return fadeListAlpha_; }
    void setFadeListAlpha(double alpha);

    // Null if the dialog lacks the element
    StarTitle* starTitle() const { return starTitle_; }
    XButton* closeButton() const { return closeButton_; }
    XButton* bottomButton() const { return bottomButton_; }

protected:
    void initialize() override;
    void draw() override;
    void stageChanged(bool shown) override;
    View* hitInside(Point point) override;

    virtual void tweenAppear();
    virtual void tweenHide();
    virtual void playAppearSound();

    virtual void handler_closeButton() { close(); }
    virtual void handler_bottomButton();

    virtual std::string dialogTitle() const { return properties_.title; }
    virtual std::string bottomButtonTitle() const { return properties_.bottomButtonTitle; }
    virtual XButtonStyle bottomButtonStyle() const;

    /// Adds the panel, a rectangle behind the content. Its top and height are fractions of the dialog's height.
    void addBackImage(double relativeY, double relativeHeight, double alpha);
    /// Makes the panel taller on tall screens. The panel has the height passed to addBackImage(), plus the amount by
    /// which the stage is higher than `coefficient` times the dialog's height. If the stage is not higher than that,
    /// `setBase` resets the panel to the height passed to addBackImage(); without `setBase`, nothing changes.
    void correctBackImageHeight(double coefficient = 1.182, bool setBase = false);

    /// Makes the child fade in after the window opens. Returns it, for chaining:
    /// addToFadeList(addChild(make<...>()))
    template <class T>
    T* addToFadeList(T* child)
    {
        child->setAlpha(fadeListAlpha_);
        fadeList_.emplace_back(child);
        return child;
    }

    /// Creates a word-wrapped text field. A height of 0 fits the text. Lengths are in design pixels.
    static Ref<XTextField> makeText(
        std::string text, const XTextFieldStyle& style, double width, double height = 0, double leading = 0);

    DialogProperties& properties() { return properties_; }
    Image* background() const { return background_; }
    /// Null until addBackImage() is called.
    Image* backImage() const { return backImage_; }
    bool isHiding() const { return isHiding_; }
    /// Sets the y of the bottom button's centre, as a fraction of the dialog's height. Has no effect if
    /// DialogProperties::autoCenteringContent is set.
    void setBottomButtonRelativeY(double y) { bottomButtonRelativeY_ = y; }
    /// Returns the y of the bottom button's centre.
    double bottomButtonY() const;

private:
    void placeBackground();
    double windowTop() const;
    void placeBackImage();
    double starTitleY() const;

    DialogProperties properties_;
    Ref<Image> background_, backImage_;
    Ref<StarTitle> starTitle_;
    Ref<XButton> closeButton_, bottomButton_;
    bool isShowing_ = true; // despite the name: the opening animation has not started yet
    bool isHiding_ = false;
    double fadeListAlpha_ = 0;
    std::vector<Ref<View>> fadeList_;
    double backImageRelativeY_ = 0, backImageRelativeHeight_ = 0;
    double backImageAlpha_ = 0.1;
    double bottomButtonRelativeY_ = 0.9;
    double heightBound_;
};

inline constexpr auto FADE_LIST_ALPHA = property<&BaseDialog::fadeListAlpha, &BaseDialog::setFadeListAlpha>;
