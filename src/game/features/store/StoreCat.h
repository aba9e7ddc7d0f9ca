// The cat in the store's corner, which reacts to purchases.
#pragma once
#include "runtime/display/View.h"

class AnimationContainer;

/// Holds the standard cat and, if the settings file names one, a custom cat that replaces it between
/// reactions.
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
