// One of the 24 numbers on a card of the player: whether it is marked, and what lies on it.
#pragma once
#include "game/models/CardGrid.h"
#include "game/models/powerups/Minigame.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"

class AnimationContainer;
class CellPowerupIcon;
class DaubMark;
class GameCard;
class MagicDaubView;
class X2DaubFlame;

/// It is no view itself, but puts its pictures into the layers of the card.
class GameCardCell : public Object {
public:
    /// The index is its place among the numbers of the card.
    GameCardCell(int index, std::uint32_t number, GameCard* card);
    ~GameCardCell() override;

    int index() const { return index_; }
    std::uint32_t number() const { return number_; }
    int horisontalIndex() const { return CardGrid::placeOf(index_) % CardGrid::SIDE; }
    int verticalIndex() const { return CardGrid::placeOf(index_) / CardGrid::SIDE; }

    /// In the units of the card. The shift moves the number away from the middle.
    void setCellSize(const Rect& area, Point numberShift);
    const Rect& area() const { return area_; }
    Point middle() const { return {area_.x + area_.width / 2, area_.y + area_.height / 2}; }

    void createCellNumber(bool disposePrevious, bool markedStyle);
    /// None before the card is shown.
    XTextField* numberLabel() const { return numberLabel_; }

    /// By the player
    bool marked() const { return marked_; }
    void setMarked(bool marked);
    /// The mark was wrong: it blinks, and goes by itself.
    void disableMarked();
    /// The number has been called, and counts.
    bool daubed() const { return daubed_; }
    void setDaubed(bool daubed) { daubed_ = daubed; }
    /// Shows that the player was right, and what he gets.
    void daub();

    // Power-ups. A cell that is free takes one, for the whole round. It hangs in the air for a while before it lands,
    // in one of the styles of PowerupDropTweenStyle.
    void addCash(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addPoints(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addXP(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addX2(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addInstantBingo(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addMinigame(double holdUpDelay, const std::string& tweenStyle, const Minigame& minigameDrop);
    void addMagicDaub();

    /// One of Powerup's names, or empty. A magic daub is a "daub".
    const std::string& activePowerup() const { return activePowerup_; }
    /// Of cash, score or experience.
    std::int32_t powerupQuantity() const { return powerupQuantity_; }
    const Minigame& minigameDrop() const { return minigameDrop_; }

    /// Flies up from the cell.
    void popText(const std::string& text, const XTextFieldStyle& style, double delay = 0);

    /// Frames the number that has been called.
    void playDaubHintAnimation();
    void removeDaubHintAnimation();

    /// The card is doubled from now on, or no longer.
    void changeStyleTextures(bool toX2);
    void refreshSkinTextures();
    /// The flame goes out.
    void x2Clean() { x2FinishTime_ = 0; }
    /// All its pictures go, wherever they are.
    void dispose();

private:
    void showMark(bool shown, bool animate = true);
    void blinkMark(int step);
    void placeNumber();
    void placeHint();
    void addPowerup(const std::string& powerup, std::uint32_t quantity, double holdUpDelay,
        const std::string& tweenStyle);
    void collectPowerup();
    void collectX2();
    void burnDown();
    void extinguish();

    int index_;
    std::uint32_t number_;
    Weak<GameCard> card_;
    Rect area_;
    Point numberShift_;
    Ref<XTextField> numberLabel_;
    bool marked_ = false;
    bool daubed_ = false;
    ClockId blink_ = 0;
    Ref<DaubMark> mark_;

    std::string activePowerup_;
    std::int32_t powerupQuantity_ = 0;
    Minigame minigameDrop_;
    Ref<CellPowerupIcon> powerupIcon_;
    Ref<MagicDaubView> magicDaub_;
    Ref<AnimationContainer> daubHint_;
    Ref<X2DaubFlame> x2Flame_;
    std::int64_t x2FinishTime_ = 0; // milliseconds of the process
    ClockId burning_ = 0;
};
