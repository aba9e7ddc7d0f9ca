// Who has won in this round, in their order, down the left side of the screen.
#pragma once
#include "runtime/core/Resettable.h"
#include "runtime/display/View.h"
#include "runtime/drawing/Color.h"

class WinnerPlate;

/// It has as many plates as there is room for, and at least four. Once all are taken, each further winner takes the
/// last.
class WinnersPane : public View {
public:
    /// Winners of the rounds that the player plays by himself, who are still to come.
    static constexpr const char* DELAY_CALLS_BUNDLE = "tutorial_winners_bundle";
    static constexpr int MOBILE_CAPACITY = 4;
    static constexpr double ITEM_HEIGHT_AND_GAP = 106;

    /// Behind the sign that stands in for a picture.
    static constexpr Color NO_AVATAR_BASE_COLOR = 0x00325E;
    static constexpr std::array<Color, 5> NO_AVATAR_BG_COLORS{
        0x469900, 0x0058BF, 0xC519A1, 0xDE7800, 0x6700BF};
    /// The next of these colours, for the next winner.
    static Color noAvatarBgColor();

    WinnersPane();
    ~WinnersPane() override;

    /// The plates come in one after the other.
    void appear(double baseDelay);
    void addWinnerFromPlayerBingoedMessage(
        const protocol::PlayerBingoedMessage& message, bool animate = true);
    /// Without a game to start, no winner is shown until the next one appears.
    void reset(bool isStartGame = false);
    /// The round is over.
    void setBlockAddNewWinners(bool block) { blockAddNewWinners_ = block; }
    /// Fits the plates between its place and the foot of the stage.
    void resize();
    void deviceOrientationChanged();

    /// A winner of a round that the player plays by himself; without a message he is made up.
    void addTutorialPlayer(double delay, const std::optional<protocol::PlayerBingoedMessage>& message,
        const std::string& facebookId = "", const std::string& userNickName = "",
        const std::string& avatarUrl = "");

    /// For developers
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
