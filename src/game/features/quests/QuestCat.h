// One of the cats that play around the cards of the quests screen.
#pragma once
#include "game/assets/AnimationContainer.h"
#include "runtime/core/Clock.h"

/// Releases itself at the end of its timeline or walk.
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
    /// Dips the card that holds the cat, and brings it back when the cat retreats.
    void bounceCard(double distance);
    /// Makes the cat leave early. `hardHide` hurries a walking cat.
    void hide(bool hardHide);
    void release();

private:
    const Kind kind_;
    double walkTarget_ = 0;
    std::array<ClockId, 2> bounceTweens_{};
};
