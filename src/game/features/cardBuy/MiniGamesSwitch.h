// Leads from the cards for sale to the small games, and back. A badge calls for them.
#pragma once
#include "game/ui/widgets/AlertSignView.h"
#include "runtime/controls/Button.h"

class FlaresShineHelper;

/// Its x and y are its middle. It tells that it was triggered.
class MiniGamesSwitch : public View {
public:
    MiniGamesSwitch();
    ~MiniGamesSwitch() override;

    /// Whether it leads back to the cards
    bool leadsBack() const { return leadsBack_; }
    void setLeadsBack(bool back);
    /// Shows the number of bonus plays, or "!" with sparkles before the first spin. A hidden switch shows neither, as
    /// the atlas of the sparkles may not be loaded yet.
    void updateIndicator();

    /// Of the picture; the finger need not hit it.
    double width() const override;

private:
    void setFlares(bool on);

    bool leadsBack_ = false;
    Ref<Image> picture_;
    Ref<Button> button_;
    Ref<AlertSignView> bonusMinigamesIndicator_;
    Ref<FlaresShineHelper> minigamesFlares_;
};
