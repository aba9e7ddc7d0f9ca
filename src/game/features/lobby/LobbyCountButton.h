// A button of the lobby with a badge that counts what is new behind it.
#pragma once
#include "game/ui/widgets/XButton.h"

class AlertSignView;

class LobbyCountButton : public XButton {
public:
    explicit LobbyCountButton(const XButtonStyle& style, std::string text = "");
    ~LobbyCountButton() override;

    int newCount() const { return newCount_; }
    /// Without anything new there is no badge.
    void setNewCount(int count);

protected:
    /// Of the badge's middle, in the button's own units
    virtual Point signPosition() const = 0;
    void reposition() override;

private:
    int newCount_ = 0;
    Ref<AlertSignView> alertSignView_;
};
