// A dialog in a window as high as the stage: a title between stars, a panel, a cross to close it, and a large button.
#pragma once
#include "game/ui/dialogs/DialogProperties.h"
#include "game/ui/dialogs/IDialog.h"
#include "game/ui/widgets/XButton.h"
#include "runtime/controls/Control.h"

class StarTitle;

/// Subclasses build their content in initialize(), put it into the fade list, and place it in resize(). Both call the
/// base's first. The dialog's own height is always that of the design.
class BaseDialog : public Control, public IDialog {
public:
    /// Somebody wants it closed; the player may have pressed the large button for that.
    static constexpr EventType<> DIALOG_CLOSED_EVENT{"DialogClosedEvent"};
    static constexpr EventType<> DIALOG_OK_EVENT{"DialogOkEvent"};
    /// It has left.
    static constexpr EventType<> DIALOG_REMOVED_EVENT{"dialogRemovedEvent"};

    explicit BaseDialog(DialogProperties properties = DialogProperties::EMPTY);
    ~BaseDialog() override;

    const DialogProperties& dialogProperties() const { return properties_; }
    double fadeStrength() const override { return properties_.fadeStrength; }
    bool blockerFade() const override { return properties_.blockerFade; }
    bool fadeClosable() const override { return properties_.fadeClosable; }

    /// It leaves when its window has folded up.
    void close() override;
    /// Leaves at once.
    virtual void removeDialog();

    /// Puts everything in its place.
    virtual void resize();
    /// How high the stage is, in the dialog's own units.
    void setHeightBound(double height);

    /// In pixels of the stage, before scaling.
    double backgroundWidth() const;
    double backImageWidth() const;

    // Of whatever fades in after the window has opened
    double fadeListAlpha() const { return fadeListAlpha_; }
    void setFadeListAlpha(double alpha);

    // None where the dialog has none
    StarTitle* starTitle() const { return starTitle_; }
    XButton* closeButton() const { return closeButton_; }
    XButton* bottomButton() const { return bottomButton_; }

protected:
    void initialize() override;
    void draw() override;
    void stageChanged(bool shown) override;

    virtual void tweenAppear();
    virtual void tweenHide();
    virtual void playAppearSound();

    virtual void handler_closeButton() { close(); }
    virtual void handler_bottomButton();

    virtual std::string dialogTitle() const { return properties_.title; }
    virtual std::string bottomButtonTitle() const { return properties_.bottomButtonTitle; }
    virtual XButtonStyle bottomButtonStyle() const;

    /// The panel behind the content. Where its top lies and how high it is are parts of the dialog's height.
    void addBackImage(double relativeY, double relativeHeight, double alpha);
    /// On a high stage the panel grows with the window.
    void correctBackImageHeight(double coefficient = 1.182, bool setBase = false);

    /// Gives the child back: addToFadeList(addChild(make<...>()))
    template <class T>
    T* addToFadeList(T* child)
    {
        child->setAlpha(fadeListAlpha_);
        fadeList_.emplace_back(child);
        return child;
    }

    /// A text of the content that breaks its lines at its width. With a height of 0 it is as high as its text.
    /// Lengths are pixels of the large pictures.
    static Ref<XTextField> makeText(
        std::string text, const XTextFieldStyle& style, double width, double height = 0, double leading = 0);

    DialogProperties& properties() { return properties_; }
    Image* background() const { return background_; }
    /// None without addBackImage().
    Image* backImage() const { return backImage_; }
    bool isHiding() const { return isHiding_; }
    /// Of the large button's middle, where the content is not centred.
    void setBottomButtonRelativeY(double y) { bottomButtonRelativeY_ = y; }
    /// Where the middle of the large button belongs.
    double bottomButtonY() const;

private:
    void placeBackground();
    double windowTop() const;
    void placeBackImage();
    double headY() const;

    DialogProperties properties_;
    Ref<Image> background_, backImage_;
    Ref<StarTitle> starTitle_;
    Ref<XButton> closeButton_, bottomButton_;
    bool isShowing_ = true; // the window has still to open
    bool isHiding_ = false;
    double fadeListAlpha_ = 0;
    std::vector<Ref<View>> fadeList_;
    double backImageRelativeY_ = 0, backImageRelativeHeight_ = 0;
    double backImageAlpha_ = 0.1;
    double bottomButtonRelativeY_ = 0.9;
    double heightBound_;
};

inline constexpr auto FADE_LIST_ALPHA = property<&BaseDialog::fadeListAlpha, &BaseDialog::setFadeListAlpha>;
