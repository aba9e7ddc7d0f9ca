// A winner's avatar, name and finishing position, in a frame at the left edge of the screen.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/core/Clock.h"
#include "runtime/drawing/Color.h"

class Image;
struct XTextFieldStyle;
class MultiCharsLabel;
class XImage;
class XTextField;

/// Plates slide in when the round starts, usually before there is a winner. A new winner can replace the
/// previous one after a minimum display time.
class WinnerPlate : public Control {
public:
    static constexpr int WINNER_SHOW_TIMEOUT = 1700; // the minimum display time in milliseconds
    // Design pixels
    static constexpr double AVATAR_WIDTH = 105;
    static constexpr double AVATAR_HEIGHT = 97;

    /// `index` is the zero-based position in the WinnersPane, from the top.
    explicit WinnerPlate(int index);
    ~WinnerPlate() override;

    int index() const { return index_; }

    /// Returns the shown or pending winner, or null.
    const protocol::PlayerBingoedMessage* winnerData() const;
    /// Shows the winner once the previous one has been displayed long enough. Only the latest pending winner is kept.
    void setWinnerData(const protocol::PlayerBingoedMessage& winner);

    /// Whether the new winner appears with an animation. Each new winner sets this to true. To show a winner without
    /// animation, set it to false after setWinnerData().
    bool needToAnimate = true;

    /// Slides the plate in after `delay` seconds, with its winner if there is one already.
    void tweenAppear(double delay);
    /// Clears the plate and moves it off the left edge.
    void reset();
    /// Moves everything on the plate to its place for the current screen, within `animateTime` seconds.
    void resize(double animateTime = 0.05);
    /// Call this when the device has been turned, because the plate keeps clear of the screen's notch.
    void deviceOrientationChanged();

protected:
    void initialize() override;
    void draw() override;

private:
    struct Look;

    static const Look& lookOf(std::uint32_t place);

    void internalSetNewWinnerData(const protocol::PlayerBingoedMessage& winner);
    void tryShowNextWinner();
    void forgetPending();
    void updateValues();

    void showPlaceholder();
    void loadAvatar();
    void onAvatarLoaded();
    void makeAvatarVisible();

    /// Slides the plate in with the new winner. If `tweenContainerBack` is set, slides it out first.
    void animateWinnerAppearance(double delay, bool tweenContainerBack = true);
    void animatePlace(double delay); // hides the previous winner's place, then calls addPlace()
    void animateName(double delay); // hides the previous winner's name, then calls addName()
    void animateMedal(double delay);
    void addPlace(double delay);
    void addName(double delay);
    void addMedal();
    void refreshPlace();
    void refreshName();
    void removePlace();
    void put(View* view, Point point) const;
    const XTextFieldStyle& nameStyle() const;

    double containerX() const;
    double hiddenX() const;
    void trace(const std::string& operation) const;

    int index_;
    std::optional<protocol::PlayerBingoedMessage> winner_, pendingWinner_;
    std::int64_t lastWinnerShowTime_ = 0;
    ClockId nextWinnerCall_ = 0;
    bool appearCalled_ = false; // whether the plate has slid in
    Color noAvatarBgColor_; // the avatar background's colour while the logo is shown
    bool blockShowAvatar_ = false; // during the winner's entrance animation

    Ref<View> container_; // holds the avatar; slides in and out
    Ref<Image> avatarBackground_, logo_, frame_; // the logo stands in for a missing avatar
    Ref<View> avatar_;
    Ref<XImage> image_;
    Ref<XTextField> place_;
    Ref<MultiCharsLabel> name_;
    Ref<Image> corner_, crown_; // a medal's decorations; null for a place without a medal
};
