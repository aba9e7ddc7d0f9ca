// Asks the player to rate the game with one to five stars, then thanks them.
#pragma once
#include "game/ui/dialogs/BaseDialog.h"

class AnimationContainer;

class RateUsDialog : public BaseDialog {
public:
    enum Mode {
        MODE_RATE,
        MODE_AFTER_RATE, // thanks the player
    };

    static constexpr int STARS_COUNT = 5;

    /// The opening animation lights the first `startStarsEnabled` stars. With -1, or with 4 or more, it lights four and
    /// pulses the fifth.
    explicit RateUsDialog(Mode mode = MODE_RATE, int startStarsEnabled = -1);
    ~RateUsDialog() override;

    void resize() override;

    /// The player's rating, or 0 if they haven't chosen yet.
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

    /// The store's rating page opens only if the player gives more stars than this.
    static int getMinStarsByPlatform();
    static void openRatingPage();

    Mode mode_;
    int startStarsEnabled_;
    int stars_ = 0;
    Ref<AnimationContainer> cat_;
    Ref<XTextField> text_;
    Ref<View> starContainer_;
    double firstSlotX_ = 0, slotPitch_ = 0; // the x of the first star, and the distance from star to star
    std::vector<Ref<Image>> starImages_; // the first four stars
    Ref<AnimationContainer> pulse_; // the fifth star
    ClockId pulseCall_ = 0; // shows or hides the fifth star
};
