// The slot machine itself: the reels, the text screen above them (the indicator), the buttons, the cat and the
// decorations.
#pragma once
#include "game/features/slots/SlotMachineIndicator.h"
#include "game/features/slots/SlotMachineReel.h"
#include "game/features/slots/SlotsCatAnimation.h"
#include "game/features/slots/SlotsControlPanel.h"
#include "game/features/slots/SlotsDecorations.h"

class SlotsModel;

/// Covers the 1280 x 720 design area, with its pivot at the bottom centre. SlotsDialog controls it.
class SlotMachineView : public View {
public:
    /// The last of the three reels has settled.
    static constexpr EventType<> REELS_STOPPED{"reelsStopped"};
    static constexpr int REELS_COUNT = 3;

    /// `theme` is the theme shown first. `speedMode` must not be null. It speeds up the animation while the player taps
    /// SPIN in quick succession.
    SlotMachineView(SlotsModel& model, SlotsAnimationState::Type theme, SpeedSpinMode* speedMode);

    SlotMachineIndicator* indicator() const { return indicator_; }
    SlotsCatAnimation* cat() const { return cat_; }
    SlotsControlPanel* panel() const { return panel_; }
    SlotsButton* infoButton() const { return infoButton_; }

    /// Drops in from `top`, the upper edge of the stage, to where it is now.
    void dropIn(double top);
    /// Moves up until its bottom edge is at `top`.
    void flyOut(double top);

    /// Starts the reels one after another. `fast` shortens the delays between them and makes them spin faster.
    void launchReels(bool fast);
    /// Stops each reel after its delay, on the symbol of its reward type. Both lists have one entry for each reel.
    void stopReels(const std::vector<int>& delaysMs, const std::vector<std::string>& rewardTypes);
    /// Makes the symbol jump on each reel that has stopped on it. `rewardTypes` are those passed to stopReels().
    void highlight(std::string_view symbol, const std::vector<std::string>& rewardTypes);

private:
    Ref<View> createReels(const SlotsModel& model);
    void onReelComplete();

    std::vector<Ref<SlotMachineReel>> reels_;
    Ref<SlotMachineIndicator> indicator_ = make<SlotMachineIndicator>();
    Ref<SlotsDecorations> decorations_ = make<SlotsDecorations>();
    Ref<SlotsControlPanel> panel_ = make<SlotsControlPanel>();
    Ref<SlotsButton> infoButton_;
    Ref<SlotsCatAnimation> cat_;
};
