/*
 * Gives a button a badge that exists only while the count is above zero. setNewCount() creates or
 * destroys it, and reposition() moves it to the place given by badgePosition().
 */
#include "game/features/lobby/LobbyCountButton.h"

#include "game/ui/widgets/AlertSignView.h"

LobbyCountButton::LobbyCountButton(const XButtonStyle& style, std::string text)
    : XButton(style, std::move(text))
{
}

LobbyCountButton::~LobbyCountButton() = default;

void LobbyCountButton::setNewCount(int count)
{
    newCount_ = count;
    if (count <= 0) {
        if (alertSignView_)
            alertSignView_->destroy();
        alertSignView_ = nullptr;
        return;
    }
    if (!alertSignView_) {
        alertSignView_ = addChild(make<AlertSignView>(std::to_string(count)));
        alertSignView_->setTouchable(false);
    }
    // A new text can change the badge's size, so the layout follows it.
    alertSignView_->setText(std::to_string(count));
    reposition();
}

void LobbyCountButton::reposition()
{
    XButton::reposition();
    if (alertSignView_)
        alertSignView_->setPosition(badgePosition().x, badgePosition().y);
}
