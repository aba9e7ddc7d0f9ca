// A ribbon across one of the bingo cards that the player can buy before a round. It shows by how much the selected
// stake raises the score (the tournament points).
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Banner : public View {
public:
    /// Each stake has its own textures, whose names start with `graphicsPrefix`. `pointsBonus` is the factor by which
    /// the score rises: 1.25 is shown as +25%.
    Banner(const std::string& graphicsPrefix, double pointsBonus);

    /// Unrolls the ribbon to the right.
    void animateAppearance();
    /// Rolls the ribbon up and removes it.
    void animateRollback();
    /// Fades the ribbon out and removes it. Used when another ribbon takes its place.
    void animateFade();

private:
    void stopTweens();
    void leaveAfter(double seconds); // destroys the ribbon

    Ref<Image> left_, center_, right_;
    Ref<View> texts_ = make<View>();
    Ref<XTextField> percentLabel_, scoreLabel_;
    Ref<View> badge_, scoreIcon_;
    bool appeared_ = false;
};
