// One of the cats that play around the cards of the quests screen.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "runtime/core/Clock.h"

/// Removes itself at the end of its animation or walk.
class QuestCat : public AnimationContainer {
public:
    enum class Kind { walk, face, arm, popup, pointing };

    explicit QuestCat(Kind kind);

    /// The cats among the direct children of a view.
    static std::vector<QuestCat*> childrenOf(const View* view);

    Kind kind() const { return kind_; }
    bool isLeaving() const { return !touchable(); }

    /// Returns the seconds that the walk takes.
    double walkTo(double x);
    /// Moves the cat's parent card down by `distance`, and back up when the cat retreats.
    void bounceCard(double distance);
    /// Makes the cat leave early. `hardHide` hurries a walking cat.
    void hide(bool hardHide);
    void release();

private:
    const Kind kind_;
    double walkTarget_ = 0;
    std::array<ClockId, 2> bounceTweens_{};
};
