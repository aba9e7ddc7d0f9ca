/*
 * Hiding detaches a message but keeps the object for its next use.
 */
#include "game/features/scratchCard/MessageContainer.h"

namespace scratchCard {

void MessageContainer::hide(View* message)
{
    // A message is created when it is first shown, so it may still be null.
    if (message)
        message->removeFromParent();
}

void MessageContainer::hideTryAgainMessage()
{
    if (tryAgain_)
        tryAgain_->stop();
    hide(tryAgain_);
}

void MessageContainer::hideAllMessages()
{
    hideTutorial();
    hideTryAgainMessage();
    hidePrompt();
    hideInvitationMessage();
}

void MessageContainer::dispose()
{
    hideAllMessages();
    Control::dispose();
}

}
