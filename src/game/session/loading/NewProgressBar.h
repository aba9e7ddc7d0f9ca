// The bar of the loading screen, with a ball that rolls along at its end.
#pragma once
#include "runtime/display/Image.h"

class NewProgressBar : public View {
public:
    NewProgressBar();

    /// Of the groove, whatever the bar's scale
    double width() const override { return background_->width(); }
    void setWidth(double width) override;

    /// 0 to 1; the bar takes its time to get there.
    double progress() const { return progress_; }
    void setProgress(double progress);

private:
    double lineWidth() const;
    void moveHead();

    Ref<Image> background_, line_, head_;
    double progress_ = 0;
};
