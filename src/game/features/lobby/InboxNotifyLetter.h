// A letter that looks in at the edge of the lobby while gifts of friends are waiting. A tap opens the inbox.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "game/ui/widgets/XTextField.h"

/// Its x and y are its middle.
class InboxNotifyLetter : public View {
public:
    InboxNotifyLetter();

    void setCountText(const std::string& text);

    /// Comes in from wherever it is, and sways then. `fast` is for a player who has just been at his gifts.
    void show(bool fast);
    void hide(bool fast, const Callback<>& onHidden = {});

protected:
    void stageChanged(bool shown) override;
    void touched(const Touches& touches) override;

private:
    Point restingPlace() const;
    void sway();
    void followSeal();
    void requestGifts();
    void openInbox();

    Ref<AnimationContainer> animation_;
    Ref<XTextField> countLabel_;
    ClockId following_ = 0;
    bool busy_ = false; // the server has been asked a moment ago
};
