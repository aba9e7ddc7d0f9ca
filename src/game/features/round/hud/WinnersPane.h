// The list of the round's winners, down the left side of the screen.
#pragma once
#include "runtime/core/Resettable.h"
#include "runtime/display/View.h"
#include "runtime/drawing/Color.h"

class WinnerPlate;

/// Each winner is shown on a plate. There are as many plates as fit, but at least four. Once all plates are taken, each
/// further winner replaces the one on the last plate.
class WinnersPane : public View {
public:
    /// The DelayCallUtils bundle of the delayed calls that add tutorial winners, used to cancel them together.
    static constexpr const char* DELAY_CALLS_BUNDLE = "tutorial_winners_bundle";
    static constexpr int MOBILE_CAPACITY = 4; // the minimum number of plates, on all devices
    static constexpr double ITEM_HEIGHT_AND_GAP = 106; // design pixels

    // The background of the avatar placeholder: the base colour on empty plates and for players of the social network,
    // otherwise one of the other colours in turn.
    static constexpr Color NO_AVATAR_BASE_COLOR = 0x00325E;
    static constexpr std::array<Color, 5> NO_AVATAR_BG_COLORS{
        0x469900, 0x0058BF, 0xC519A1, 0xDE7800, 0x6700BF};
    /// Returns the next of NO_AVATAR_BG_COLORS.
    static Color noAvatarBgColor();

    WinnersPane();
    ~WinnersPane() override;

    /// Slides the plates in one after another, the first one after `baseDelay` seconds.
    void appear(double baseDelay);
    void addWinnerFromPlayerBingoedMessage(
        const protocol::PlayerBingoedMessage& message, bool animate = true);
    /// Empties all plates. Further winners are ignored until the next appear(), unless `isStartGame` is set.
    void reset(bool isStartGame = false);
    /// While set, further winners are ignored. Set when the round is over.
    void setBlockAddNewWinners(bool block) { blockAddNewWinners_ = block; }
    /// Adds or removes plates until they fill the space down to the bottom of the stage. If even the minimum number
    /// does not fit, scales the pane down.
    void resize();
    /// Call this when the device has been rotated. Keeps the contents of the plates clear of the screen's notch.
    void deviceOrientationChanged();

    /// Adds a winner in a tutorial round, after `delay` seconds. If there is no `message`, the last three parameters
    /// describe the winner.
    void addTutorialPlayer(double delay, const std::optional<protocol::PlayerBingoedMessage>& message,
        const std::string& facebookId = "", const std::string& userNickName = "",
        const std::string& avatarUrl = "");

    /// Generates a winner for debugging.
    static protocol::PlayerBingoedMessage debugGetPlayerBingoedMessage(
        bool hasFacebookID = true, std::uint32_t place = 1);

    const std::vector<Ref<WinnerPlate>>& plates() const { return plates_; }

private:
    void addPlate();

    static inline Resettable<std::size_t> noAvatarBgColorIndex{0};

    std::vector<Ref<WinnerPlate>> plates_;
    std::uint32_t winnersCount_ = 0;
    std::size_t nextPlateIndex_ = 0;
    bool blockAddNewWinners_ = false;
    bool appearCalled_ = false;
};
