// The content of the inventory tabs that have no items yet: a wall with a sign that swings when the wall
// is tapped.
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
    struct Shaken {
        Ref<View> view;
        Point home;
    };

    void createWall(Point centre);
    void createCracks(Point centre);
    void updateDauber();
    void kick();
    void swing(double time, double rotation);
    void shake(View* view, Point home, double time, double distance);

    Ref<SkinningDauberData> dauber_;
    Ref<Image> wall_, dauberImage_, sign_;
    std::vector<Shaken> shaken_; // the wall group and the cracks
    double amplitude_; // radians
    int kicksAtMaximum_ = 0;
};
