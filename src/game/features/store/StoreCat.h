// The cat in the store's corner, which reacts to purchases.
#pragma once
#include "runtime/display/View.h"

class AnimationContainer;

/// The settings file can name a custom cat. Then the standard cat is shown only while it reacts to a purchase, and the
/// custom cat at all other times.
class StoreCat : public View {
public:
    StoreCat();

    /// Plays a timeline of the standard cat three times.
    void playReaction(const std::string& timeline);
    void animateAppearance();
    void animateExit();

private:
    void onReactionComplete();
    void showStandard(bool standard);

    Ref<AnimationContainer> standard_, custom_;
};
