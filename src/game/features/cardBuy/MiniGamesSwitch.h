// The button that toggles between the cards for sale and the mini-games. Its badge shows the number of free plays.
#pragma once
#include "game/ui/widgets/AlertSignView.h"
#include "runtime/controls/Button.h"

class FlaresShineHelper;

/// Positioned by its centre. Dispatches TRIGGERED.
class MiniGamesSwitch : public View {
public:
    MiniGamesSwitch();
    ~MiniGamesSwitch() override;

    /// Returns true while the mini-games are shown, so that a tap leads back to the cards.
    bool leadsBack() const { return leadsBack_; }
    void setLeadsBack(bool back);
    /// Updates the badge: the number of free plays, or "!" with sparkles if the player has never used the slot
    /// machine. A hidden switch has no badge, as the atlas of the sparkles may not be loaded yet.
    void updateIndicator();

    /// The width of the image; the touch area is larger.
    double width() const override;

private:
    void setFlares(bool on);

    bool leadsBack_ = false;
    Ref<Image> image_;
    Ref<Button> button_;
    Ref<AlertSignView> bonusMinigamesIndicator_; // the badge
    Ref<FlaresShineHelper> minigamesFlares_; // the sparkles
};
