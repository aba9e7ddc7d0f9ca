// One of the 24 numbered cells of a bingo card, with its mark and power-up.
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

/// Not a view itself: it adds its images to the card's layers.
class GameCardCell : public Object {
public:
    /// `index` is the position in the card's list of numbers.
    GameCardCell(int index, std::uint32_t number, GameCard* card);
    ~GameCardCell() override;

    int index() const { return index_; }
    std::uint32_t number() const { return number_; }
    // The column and the row, from 0
    int horisontalIndex() const { return CardGrid::gridIndexOf(index_) % CardGrid::SIDE; }
    int verticalIndex() const { return CardGrid::gridIndexOf(index_) / CardGrid::SIDE; }

    /// `area` is in the card's units. `numberShift` offsets the number from the centre.
    void setCellSize(const Rect& area, Point numberShift);
    const Rect& area() const { return area_; }
    Point middle() const { return {area_.x + area_.width / 2, area_.y + area_.height / 2}; }

    /// Creates the number's label, in the style of a marked or an unmarked cell. If the cell already has a label, it is
    /// replaced if `disposePrevious` is true; otherwise the function does nothing.
    void createCellNumber(bool disposePrevious, bool markedStyle);
    /// Null until the card is shown.
    XTextField* numberLabel() const { return numberLabel_; }

    /// Whether the player has marked the cell, even if its number has not been called.
    bool marked() const { return marked_; }
    void setMarked(bool marked);
    /// Blinks a wrong mark and then removes it.
    void disableMarked();
    /// Whether the mark counts: it was made after the number was called, or by a magic daub.
    bool daubed() const { return daubed_; }
    /// Changes only the value of daubed(), without any effects.
    void setDaubed(bool daubed) { daubed_ = daubed; }
    /// Sets daubed() to true, plays the effects of a correct daub and shows its rewards. Does not grant them.
    void daub();

    // These put a power-up on the cell, which gets at most one in a round. The icon hovers for `holdUpDelay` seconds
    // before it lands. `tweenStyle` is one of PowerupDropTweenStyle; an empty one means DEFAULT.
    void addCash(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addPoints(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addXP(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addX2(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addInstantBingo(double holdUpDelay = 0, const std::string& tweenStyle = "");
    void addMinigame(double holdUpDelay, const std::string& tweenStyle, const Minigame& minigameDrop);
    /// Daubs the cell, whether or not its number was called.
    void addMagicDaub();

    /// The name of the cell's power-up (see Powerup), or empty. A magic daub is Powerup::DAUB.
    const std::string& activePowerup() const { return activePowerup_; }
    /// The amount of cash, points or XP that the power-up gives.
    std::int32_t powerupQuantity() const { return powerupQuantity_; }
    /// The free plays that a mini-game power-up on the cell gives.
    const Minigame& minigameDrop() const { return minigameDrop_; }

    /// Shows a text that floats up from the cell.
    void popText(const std::string& text, const XTextFieldStyle& style, double delay = 0);

    /// Shows a blinking frame around the called number.
    void playDaubHintAnimation();
    void removeDaubHintAnimation();

    /// Changes the textures when an x2 power-up starts or ends. `toX2` is true while such a power-up doubles the card's
    /// rewards.
    void changeStyleTextures(bool toX2);
    void refreshSkinTextures();
    /// Extinguishes the flame that burns on the cell after the player has collected an x2 power-up from it.
    void x2Clean() { x2FinishTime_ = 0; }
    /// Removes all of the cell's views from their layers.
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
    std::int64_t x2FinishTime_ = 0; // process time in milliseconds
    ClockId burning_ = 0;
};
