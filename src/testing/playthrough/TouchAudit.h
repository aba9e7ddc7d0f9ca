// Compares what the player can see with what takes their taps, and checks that texts are readable.
#pragma once
#include "runtime/display/Stage.h"
#include "runtime/text/Label.h"

/// Inspects whatever the stage shows at the moment. To find out what a view contributes to the picture, it hides the
/// view and compares two screenshots.
class TouchAudit {
public:
    struct Finding {
        std::string_view problem;
        std::string view; // its class and text, after those of its parents
        std::string detail;
        Rect area; // in stage units

        std::string name() const { return std::string(problem) + ": " + view; }
    };

    /// `shoot` draws the stage and returns the window's pixels.
    TouchAudit(Stage* stage, std::function<Bitmap()> shoot) : stage_(stage), shoot_(std::move(shoot)) { }

    /// Returns what is probably a fault. The known false alarms, which are listed in the source file, are left out.
    std::vector<Finding> inspect();

private:
    struct Text {
        Label* label;
        Rect area;
    };

    void collect(View* view);
    /// Finds out which views take taps.
    void probe();
    void checkTarget(View* target, const Rect& area);
    void checkButton(View* button);
    void checkText(const Text& text);
    void checkOverlap(const Text& lower, const Text& upper);

    Rect window() const { return {0, 0, stage_->stageWidth(), stage_->stageHeight()}; }
    bool fillsWindow(const View* view) const;
    /// Returns how many window pixels of the area change if the view is hidden.
    int visiblePixels(View* view, const Rect& area, int difference);
    void report(std::string_view problem, const View* view, const Rect& area, std::string detail = {});

    Stage* stage_;
    std::function<Bitmap()> shoot_;
    Bitmap picture_;
    std::vector<View*> drawn_; // all visible views, in drawing order
    std::map<View*, Rect> targets_; // the views that take taps, and where
    View* backdrop_ = stage_; // the topmost view that fills the window and takes taps
    std::vector<Finding> findings_;
};
