// The four messages that can lie over the foil.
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

/// Pulses while it is on the stage.
class TutorialMessage : public ScratchMessage {
public:
    TutorialMessage(double width, double height);

protected:
    void stageChanged(bool shown) override;
};

class TryAgainMessage : public ScratchMessage {
public:
    TryAgainMessage(double width, double height);
    void animate();
    void stop();

private:
    Ref<View> kitten_;
};

class InvitationMessage : public ScratchMessage {
public:
    InvitationMessage(double width, double height);
};

class PromptMessage : public ScratchMessage {
public:
    PromptMessage(double width, double height);
};
