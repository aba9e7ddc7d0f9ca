// The window shared by the inbox and the friend pickers: a progress bar above a panel.
// The panel holds a list, or a message beside a picture of a cat. The progress bar shows how many gifts have been
// accepted, or how many friends have been invited or sent a gift.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class AnimationContainer;
class Scale9ProgressBar;

/// Lengths are design pixels unless a comment says otherwise.
class SocialDialog : public BaseDialog {
public:
    static constexpr double LIST_WIDTH = 756;
    static constexpr double ROW_GAP = 8;

    ~SocialDialog() override;

    bool isClosing() const { return isHiding(); }
    Scale9ProgressBar* progress() const { return progress_; }

protected:
    static constexpr double BAR_HEIGHT = 52; // including the gap below it

    /// `progressFill` is the texture of the progress bar's filled part.
    explicit SocialDialog(
        DialogProperties properties, std::string_view progressFill = "invite/progress_bar_green");

    void initialize() override;

    /// The content container. It fades with the window, leaving its children's alpha unchanged.
    View* content() const { return content_; }

    /// Gives the list as many whole rows as fit below a header, and arranges the window around the
    /// list. Returns the top of the header in stage units.
    double layOutList(Control* list, double headerHeight, int minimumRows);
    /// Arranges the window around a panel with a cat on the left. If `animated` is set, the parts of the window move to
    /// their new positions gradually. Returns the centre of the free space beside the cat, in stage units.
    Point layOutMessage(AnimationContainer* cat, bool animated = false);

    /// Adds the idle cat, hidden.
    AnimationContainer* addCat();
    static void showCat(AnimationContainer* cat, bool show);

    /// Returns 0 if the total is 0.
    static double ratio(std::size_t done, std::size_t total);

private:
    Rect layOutWindow(double headerHeight, double panelHeight, bool animated);

    std::string_view progressFill_;
    Ref<View> content_;
    Ref<Scale9ProgressBar> progress_;
};
