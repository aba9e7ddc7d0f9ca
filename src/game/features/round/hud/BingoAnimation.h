// The word BINGO!!! over a card that has won: its letters grow, sway, and punch out.
#pragma once
#include "runtime/display/Image.h"

class BingoAnimationItem;

class BingoAnimation : public Object {
public:
    /// In the container's units, in which the card lies too. The callback comes once, at the end.
    BingoAnimation(View* container, View* card, Callback<BingoAnimation*> completeCallback);
    ~BingoAnimation() override;

    /// The letters begin at once, the rays behind them after the delay.
    void play(double delay = 0.1);
    /// It is gone at once. Nobody hears of it when it is only cleaned away.
    void forceComplete(bool forClean);
    /// The card has moved.
    void resize();

    /// Where in the container other effects lie below the letters.
    int minChildIndex() const { return minChildIndex_; }

private:
    void makeWord();
    void placeAtCard();
    void onFrame();
    void sway(BingoAnimationItem& letter, double appearRatio, double wave) const;
    void punchOut();
    void completeAnimation(bool callCompleteCallback = true);

    Weak<View> container_, card_;
    Callback<BingoAnimation*> complete_;
    double baseScale_ = 1;
    Point anchor_;
    std::vector<Ref<BingoAnimationItem>> letters_;
    Ref<Image> rays_, shadow_;
    std::int64_t startTime_ = 0; // milliseconds
    bool finishing_ = false;
    int minChildIndex_ = 0;
};
