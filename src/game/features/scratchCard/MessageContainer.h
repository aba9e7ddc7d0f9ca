// Shows at most one message over the foil of a scratch card and lets all touches through.
#pragma once
#include "game/features/scratchCard/scratchMessages.h"

namespace scratchCard { // the inbox has a class of the same name

class MessageContainer : public Control {
public:
    MessageContainer() { View::setTouchable(false); }

    /// Explains how to win.
    void showTutorial() { show(tutorial_); }
    /// Shown at the end of a game, even if the player has won.
    void showTryAgainMessage() { show(tryAgain_)->animate(); }
    /// Tells the player to press the button to play.
    void showPrompt() { show(prompt_); }
    /// Invites the player to play while waiting for the round to start.
    void showInvitationMessage() { show(invitation_); }

    void hideTutorial() { hide(tutorial_); }
    void hideTryAgainMessage();
    void hidePrompt() { hide(prompt_); }
    void hideInvitationMessage() { hide(invitation_); }
    void hideAllMessages();
    void dispose() override;

private:
    template <class Message>
    Message* show(Ref<Message>& message)
    {
        hideAllMessages();
        if (!message)
            message = make<Message>(ownWidth(), ownHeight());
        return addChild(message);
    }

    static void hide(View* message);

    Ref<TutorialMessage> tutorial_;
    Ref<TryAgainMessage> tryAgain_;
    Ref<PromptMessage> prompt_;
    Ref<InvitationMessage> invitation_;
};

}
