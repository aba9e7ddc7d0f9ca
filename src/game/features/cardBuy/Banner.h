// A ribbon across a card: how much more score the chosen stake gives for it.
#pragma once
#include "game/ui/widgets/XTextField.h"
#include "runtime/display/Image.h"

class Banner : public View {
public:
    /// The prefix is that of the stake's pictures. A bonus of 1.25 is shown as +25%.
    Banner(const std::string& graphicsPrefix, double pointsBonus);

    /// It unrolls to the right.
    void animateAppearance();
    /// It rolls up again, and has gone after that.
    void animateRollback();
    /// It makes room for another one.
    void animateFade();

private:
    void stopTweens();
    void leaveAfter(double seconds);

    Ref<Image> left_, center_, right_;
    Ref<View> texts_ = make<View>();
    Ref<XTextField> percentLabel_, scoreLabel_;
    Ref<View> badge_, scoreIcon_;
    bool appeared_ = false;
};
