// The animation at the left of an offer dialog, usually the cat, with its entrance and exit.
#pragma once
#include "game/assets/AnimationContainer.h"

/// Positions are those of the dialog's design box; `margins` are the distances from the box to the stage's edges.
class OfferAnimationView : public AnimationContainer {
public:
    static constexpr std::string_view ANIMATION_CAT_AMAZE = "offer_cat_amaze";
    static constexpr std::string_view ANIMATION_CAT_SMILE = "offer_cat_smile";

    /// The asset must be loaded.
    explicit OfferAnimationView(MovieClipAsset* asset);

    void moveToFinishPlace();
    void tweenAppear(Point margins);
    void tweenHide(Point margins);

private:
    enum class Kind { catSmile, catAmaze, other };

    void repeatTail();

    Kind kind_;
};
