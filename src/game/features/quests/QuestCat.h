// A decorative cat that plays around the cards of the quests screen. QuestCatsController creates it.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "runtime/core/Clock.h"

/// Removes itself at the end of its animation or walk.
class QuestCat : public AnimationContainer {
public:
    /// Each cat plays with one quest card, here called the target.
    enum class Kind {
        walk, // walks behind the cards and disappears behind the target
        face, // looks out from behind the side of the target
        arm, // only an arm, which reaches for the target from the card next to it
        popup, // rises over the edge of the target and pushes it
        pointing, // leans out of the card next to the target and points at the target
    };

    explicit QuestCat(Kind kind);

    /// The cats among the direct children of a view.
    static std::vector<QuestCat*> childrenOf(const View* view);

    Kind kind() const { return kind_; }
    /// Whether hide() has been called.
    bool isLeaving() const { return !touchable(); }

    /// Walks to `x`, in the parent's coordinates. Returns how many seconds this takes.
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
