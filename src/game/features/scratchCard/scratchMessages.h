// The four text messages that can be shown on top of a scratch card's foil.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/controls/Control.h"

/// A text centred in an area of the given size.
class ScratchMessage : public Control {
public:
    ScratchMessage(double width, double height, std::string text, int fontSize = 50);
    XTextField* label() const { return label_; }

private:
    Ref<XTextField> label_;
};

/// Explains how to win. The text pulses while it is on the stage.
class TutorialMessage : public ScratchMessage {
public:
    TutorialMessage(double width, double height);

protected:
    void stageChanged(bool shown) override;
};

/// Invites the player to play again, with a kitten above the text. Shown after each card, whether it won or lost, when
/// new foil covers the play area.
class TryAgainMessage : public ScratchMessage {
public:
    TryAgainMessage(double width, double height);
    /// Makes the text and the kitten appear. The text then pulses until stop() is called.
    void animate();
    void stop();

private:
    Ref<View> kitten_;
};

/// Suggests playing a scratch card while waiting for the next bingo round.
class InvitationMessage : public ScratchMessage {
public:
    InvitationMessage(double width, double height);
};

/// Tells the player to press the buy button to get a scratch card.
class PromptMessage : public ScratchMessage {
public:
    PromptMessage(double width, double height);
};
