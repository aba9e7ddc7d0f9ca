// One reel of the slot machine: a looped strip of symbols, bent like a drum and blurred while it spins.
#pragma once
#include "game/features/slots/SlotMachineRewardView.h"
#include "runtime/core/Clock.h"

/// Dispatches COMPLETE when it has settled after a stop.
class SlotMachineReel : public View {
public:
    enum class LaunchSpeed { LAUNCH_SPEED_DEFAULT, LAUNCH_SPEED_FAST };
    using enum LaunchSpeed;

    // In design pixels
    static constexpr double REWARD_VERTICAL_GAP = 156; // from one symbol to the next
    static constexpr double REWARD_SHIFT_Y = 80; // how far above the reel's top edge the strip begins

    /// `index` counts from the left. `blurFrames` are shown in turn while the reel spins. Sizes are stage
    /// units. `initRewardId` is the reward type whose symbol is shown before the first spin.
    SlotMachineReel(int index, std::vector<Texture> blurFrames, double contentWidth, double contentHeight,
        std::string initRewardId = "");

    /// Replaces the strip and puts the initial symbol on the pay line.
    void setRewards(std::vector<Ref<SlotMachineRewardView>> rewards);

    /// How far the strip has moved down, in stage units.
    double reelRotation() const { return reelRotation_; }
    void setReelRotation(double rotation);

    /// Starts to spin.
    void launch(int delayMs, LaunchSpeed speed = LAUNCH_SPEED_DEFAULT);
    /// Stops the reel on the symbol for `rewardType`, or on the first symbol if the strip has no such symbol.
    void stop(int delayMs, std::string_view rewardType);
    bool isSpinning() const { return isSpinning_; }

    /// Makes the symbol jump three times. The delay is in seconds.
    void showWin(std::string_view rewardType, double delay);
    /// Has no visible effect: the reels stay fixed in the cabinet, whose clips do the shaking.
    void shake([[maybe_unused]] double time = 0.25, [[maybe_unused]] double delay = 0) { }

private:
    void addScratches();
    void lightenScratches();
    void darkenScratches();
    void placeSymbol(SlotMachineRewardView* symbol, double position) const;
    double rotationFor(std::string_view rewardType) const;
    void update(double seconds);
    void showNextBlurFrame();
    void endBlur();

    const int index_;
    const double contentWidth_, contentHeight_;
    const double gap_, shift_; // REWARD_VERTICAL_GAP and REWARD_SHIFT_Y in stage units
    const std::string initRewardId_;
    std::vector<Texture> blurFrames_;
    std::size_t nextBlurFrame_ = 0;
    Ref<Image> background_;
    Ref<View> symbols_ = make<View>();
    Ref<View> scratchOverlay_ = make<View>(); // scratches in the glass over the reel
    std::vector<Ref<Image>> scratches_;
    std::vector<Ref<SlotMachineRewardView>> rewards_;
    std::map<std::string, std::size_t, std::less<>> positionByType_;
    double reelRotation_ = 0;
    bool isSpinning_ = false;

    // Milliseconds of the animation clock since the launch started
    double elapsed_ = 0;
    double blurDelay_ = 0;
    double lastFrameChange_ = 0;
    std::optional<double> stopTime_;
    ClockId update_ = 0;
};
