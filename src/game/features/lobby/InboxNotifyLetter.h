// An envelope that peeks in at the edge of the lobby while gifts from friends are waiting. A tap opens the inbox.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "game/ui/widgets/XTextField.h"

/// Positioned by its centre.
class InboxNotifyLetter : public View {
public:
    InboxNotifyLetter();

    /// Sets the number of gifts.
    void setCountText(const std::string& text);

    /// Slides to its place at the left edge of the lobby, then sways. `fast` shortens the animation.
    void show(bool fast);
    void hide(bool fast, const Callback<>& onHidden = {});

protected:
    void stageChanged(bool shown) override;
    void touched(const Touches& touches) override;

private:
    Point restingPosition() const;
    void sway();
    /// Keeps the count on the envelope, which moves within its animation.
    void followAnchor();
    /// Requests the list of waiting gifts from the server. The inbox opens when the list arrives.
    void requestGifts();
    void openInbox();

    Ref<AnimationContainer> animation_;
    Ref<XTextField> countLabel_;
    ClockId following_ = 0; // calls followAnchor() in every frame
    bool busy_ = false; // requestGifts() was just called, so further taps are ignored
};
