// The BINGO!!! animation over a winning card: the letters grow, sway and end with a quick zoom pulse.
#pragma once
#include "runtime/display/Image.h"

class BingoAnimationItem;

class BingoAnimation : public Object {
public:
    /// Adds the animation to `container` at the card's x and y. The card's parent may be another view, but it must have
    /// the same origin and scale as `container`. The callback is called once, at the end.
    BingoAnimation(View* container, View* card, Callback<BingoAnimation*> completeCallback);
    ~BingoAnimation() override;

    /// Starts the letters immediately and the rays behind them after the delay.
    void play(double delay = 0.1);
    /// Ends the animation immediately. With `forClean`, for cleaning up, the callback is not called.
    void forceComplete(bool forClean);
    /// Repositions the animation after the card has moved.
    void resize();

    /// Effects that are added to the container at this child index are drawn below the letters.
    int minChildIndex() const { return minChildIndex_; }

private:
    void makeWord();
    void placeAtCard();
    void onFrame();
    void sway(BingoAnimationItem& letter, double appearRatio, double wave) const;
    void punchOut(); // the final zoom pulse
    void completeAnimation(bool callCompleteCallback = true);

    Weak<View> container_, card_;
    Callback<BingoAnimation*> complete_;
    double baseScale_ = 1;
    Point anchor_; // the centre of the word, in the container
    std::vector<Ref<BingoAnimationItem>> letters_;
    Ref<Image> rays_, shadow_;
    std::int64_t startTime_ = 0; // milliseconds
    bool finishing_ = false;
    int minChildIndex_ = 0;
};
