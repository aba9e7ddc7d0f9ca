// The button that toggles between the cards on sale and the mini games. A badge advertises the games.
#pragma once
#include "game/ui/widgets/AlertSignView.h"
#include "runtime/controls/Button.h"

class FlaresShineHelper;

/// Positioned by its centre. Dispatches TRIGGERED.
class MiniGamesSwitch : public View {
public:
    MiniGamesSwitch();
    ~MiniGamesSwitch() override;

    /// Returns true if it currently switches back to the cards.
    bool leadsBack() const { return leadsBack_; }
    void setLeadsBack(bool back);
    /// Shows the number of bonus plays, or "!" with sparkles before the first spin. A hidden switch shows neither, as
    /// the atlas of the sparkles may not be loaded yet.
    void updateIndicator();

    /// The width of the image; the touch area is larger.
    double width() const override;

private:
    void setFlares(bool on);

    bool leadsBack_ = false;
    Ref<Image> image_;
    Ref<Button> button_;
    Ref<AlertSignView> bonusMinigamesIndicator_;
    Ref<FlaresShineHelper> minigamesFlares_;
};
