// The animation at the left of an offer dialog, usually of a cat, with its entrance and exit.
#pragma once
#include "game/assets/AnimationContainer.h"

/// Positions are relative to the dialog's design box (see OfferDialogBase). `margins` are the distances from that box
/// to the stage's edges.
class OfferAnimationView : public AnimationContainer {
public:
    // The two cat animations, which have their own positions and movements
    static constexpr std::string_view ANIMATION_CAT_AMAZE = "offer_cat_amaze";
    static constexpr std::string_view ANIMATION_CAT_SMILE = "offer_cat_smile";

    /// The asset must be loaded.
    explicit OfferAnimationView(MovieClipAsset* asset);

    /// Places the view where tweenAppear() ends.
    void moveToFinishPlace();
    void tweenAppear(Point margins);
    void tweenHide(Point margins);

private:
    enum class Kind { catSmile, catAmaze, other };

    void repeatTail(); // loops the end of the animation

    Kind kind_;
};
