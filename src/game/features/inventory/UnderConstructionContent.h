// The content of the inventory tabs that have no items yet: a wall with an "under construction" sign, which swings
// when the wall is tapped. The player's dauber decorates the wall.
#pragma once
#include "runtime/controls/Control.h"
#include "runtime/display/Image.h"

class SkinningDauberData;

/// Set its size before it is added to the stage.
class UnderConstructionContent : public Control {
public:
    UnderConstructionContent();
    ~UnderConstructionContent() override;

    View* wall() const { return wall_; }
    View* sign() const { return sign_; }

protected:
    void initialize() override;

private:
    /// A view that shakes when the wall is tapped.
    struct Shaken {
        Ref<View> view;
        Point home; // the position at rest
    };

    void createWall(Point centre);
    void createCracks(Point centre);
    void updateDauber();
    void kick(); // handles a tap on the wall
    void swing(double time, double rotation);
    void shake(View* view, Point home, double time, double distance);

    Ref<SkinningDauberData> dauber_;
    Ref<Image> wall_, dauberImage_, sign_;
    std::vector<Shaken> shaken_; // the wall with its decorations, and the cracks around it
    double amplitude_; // of the sign's swing, in radians; grows with quick taps
    int kicksAtMaximum_ = 0; // several of them make the sign turn all the way round
};
