// A lobby button with a badge that counts new items.
#pragma once
#include "game/ui/widgets/XButton.h"

class AlertSignView;

class LobbyCountButton : public XButton {
public:
    explicit LobbyCountButton(const XButtonStyle& style, std::string text = "");
    ~LobbyCountButton() override;

    int newCount() const { return newCount_; }
    /// A count of 0 hides the badge.
    void setNewCount(int count);

protected:
    /// Returns the centre of the badge, in local coordinates.
    virtual Point badgePosition() const = 0;
    void reposition() override;

private:
    int newCount_ = 0;
    Ref<AlertSignView> alertSignView_; // the badge
};
