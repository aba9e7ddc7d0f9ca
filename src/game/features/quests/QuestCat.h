// A decorative cat that plays around the cards of the quests screen. QuestCatsController creates it.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "runtime/core/Clock.h"

/// Removes itself at the end of its animation or walk.
class QuestCat : public AnimationContainer {
public:
    enum class Kind {
        walk, // walks from one card to the next, behind them
        face, // looks out from behind the side of a card
        arm, // only an arm, which reaches out from a neighbouring card
        popup, // rises over the edge of a card and pushes it
        pointing, // leans out of a neighbouring card and points at the card
    };

    explicit QuestCat(Kind kind);

    /// The cats among the direct children of a view.
    static std::vector<QuestCat*> childrenOf(const View* view);

    Kind kind() const { return kind_; }
    /// Whether hide() has been called.
    bool isLeaving() const { return !touchable(); }

    /// Walks to `x`. Returns how many seconds this takes.
    double walkTo(double x);
    /// Moves the card that is the cat's parent down by `distance`, and back up when the cat retreats.
    void bounceCard(double distance);
    /// Makes the cat leave before its animation ends. With `hardHide`, a walking cat leaves even faster.
    void hide(bool hardHide);
    /// Removes the cat immediately.
    void release();

private:
    const Kind kind_;
    double walkTarget_ = 0;
    std::array<ClockId, 2> bounceTweens_{};
};
