// The loading screen's progress bar, with a ball rolling at its tip.
#pragma once
#include "runtime/display/Image.h"

class NewProgressBar : public View {
public:
    NewProgressBar();

    /// The width of the track, ignoring the bar's scale.
    double width() const override { return background_->width(); }
    void setWidth(double width) override;

    /// From 0 to 1; the bar animates to the new value.
    double progress() const { return progress_; }
    void setProgress(double progress);

private:
    double lineWidth() const;
    void moveHead();

    Ref<Image> background_, line_, head_; // the track, the filled part and the ball
    double progress_ = 0;
};
