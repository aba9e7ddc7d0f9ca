// Asks the player how he likes the game, in one to five stars, and thanks him.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class AnimationContainer;

class RateUsDialog : public BaseDialog {
public:
    enum Mode { MODE_RATE, MODE_AFTER_RATE };

    static constexpr int STARS_COUNT = 5;

    /// To begin with, so many of the first four stars light up, and unless it is told how many, the fifth beats too.
    explicit RateUsDialog(Mode mode = MODE_RATE, int startStarsEnabled = -1);
    ~RateUsDialog() override;

    void resize() override;

    /// What the player has chosen; 0 before he has.
    int stars() const { return stars_; }
    void setStars(int count);

protected:
    void initialize() override;
    void handler_bottomButton() override;
    std::string bottomButtonTitle() const override;

private:
    struct Look;
    const Look& look() const;

    void createStars();
    void refresh();

    void playStarsAnimation();
    void playPulse(int times);
    void endStarsAnimation();
    void stopStarsAnimation();
    void hidePulse();
    void onStarsTouched(const Touches& touches);

    static int getMinStarsByPlatform();
    static void openRatingPage();

    Mode mode_;
    int startStarsEnabled_;
    int stars_ = 0;
    Ref<AnimationContainer> cat_;
    Ref<XTextField> text_;
    Ref<View> starContainer_;
    double firstSlotX_ = 0, slotPitch_ = 0;
    std::vector<Ref<Image>> starImages_; // the first four
    Ref<AnimationContainer> pulse_; // the fifth
    ClockId pulseCall_ = 0; // when it appears or goes
};
