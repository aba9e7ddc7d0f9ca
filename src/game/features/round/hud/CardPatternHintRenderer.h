// A miniature card that cycles through the winning patterns.
#pragma once
#include "game/models/room/CardPattern.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"

class CardPatternHintRenderer : public View {
public:
    CardPatternHintRenderer();

    /// Restarts the cycle. The list must not be empty.
    void setPatternList(CardPattern::List list);

    void setBackground(const Texture& texture);
    /// Sets the texture of the cells that belong to the pattern.
    void setDaubTexture(Texture texture);
    /// Sets the texture of all other cells. Takes effect with the next pattern.
    void setEmptySlot(Texture texture) { emptySlot_ = std::move(texture); }

    /// Seconds per pattern.
    double patternDisplayTime = 1;

protected:
    void stageChanged(bool shown) override;

private:
    void advance(double seconds);
    void show();

    Ref<Image> background_;
    std::array<Ref<Image>, CardGrid::SIDE * CardGrid::SIDE> slots_; // the images of the cells
    Texture daub_, emptySlot_;
    CardPattern::List patterns_;
    std::size_t current_ = 0; // index of the current pattern
    std::optional<std::size_t> drawn_; // index of the pattern that the cells show
    double passed_ = 0; // seconds since the current pattern appeared
    ClockId advancing_ = 0;
};
