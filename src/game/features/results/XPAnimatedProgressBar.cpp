#include "game/features/results/XPAnimatedProgressBar.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double labelHeight = 26;

AnimatedProgressLook experienceLook()
{
    return {.backgroundTexture = commonTexture("bars/score_progress"),
        .fillTexture = commonTexture("bars/score_progress_fill"),
        .edgeTexture = commonTexture("bars/score_progress_edge"),
        .backgroundScale9X = 89,
        .backgroundScale9Width = 1,
        .fillScale9X = 79,
        .fill9Width = 1,
        .maskX = 17.5,
        .bgWidth = XPAnimatedProgressBar::WIDTH,
        .edgeWidthShift = 1};
}

}

XPAnimatedProgressBar::XPAnimatedProgressBar() : bar_(make<OverrunAnimatedProgressBar>(experienceLook()))
{
    const double middle = bar_->height() / 2;
    bar_->setPivotY(middle);
    bar_->setY(middle);
    bar_->setScaleY(0);
    addChild(bar_);
    title_ = addLabel(107, 150, 19, HAlign::left, "EXPERIENCE");
    bonusLabel_ = addLabel(WIDTH - 16 - 200, 200, 24, HAlign::right, "+200 XP");
}

// The bar's texture is transparent at the top, which leaves room for the labels.
Ref<XTextField> XPAnimatedProgressBar::addLabel(
    double x, double width, int fontSize, HAlign alignment, std::string text)
{
    auto label = make<XTextField>(width * pxScale(), labelHeight * pxScale(),
        XTextFieldStyle::getChateaudeGarage(fontSize, 0x00b8ff, alignment), std::move(text));
    label->setPivotY(labelHeight / 2 * pxScale());
    label->setPosition(x * pxScale(), 22 * pxScale());
    label->setScaleY(0);
    addChild(label);
    return label;
}

void XPAnimatedProgressBar::setValues(double progress, std::uint32_t level, std::uint32_t addXPValue)
{
    bar_->setValues(progress, level);
    bonusLabel_->setText("+" + std::to_string(addXPValue) + " XP");
}

void XPAnimatedProgressBar::animateValues(double progress, double delay, bool showOverrun)
{
    if (progress > bar_->value()) {
        const auto play = [this](auto sound, double after) {
            animationClock.delayedCall(
                after, {this, [sound] { SoundManager::instance()->playSfx(sound()); }});
        };
        play(SoundAsset::RoundResultsXpBar, delay + 0.1);
        play(SoundAsset::RoundResultsXpNumbers, delay + 0.55);
    }
    animationClock.tween(bar_, 0.5, Ease::outElastic).to(SCALE_Y, 1).after(delay);
    bar_->overrunAnimateValues(progress, 1, delay + 0.1, showOverrun);
    animationClock.tween(title_, 0.5, Ease::outElastic).to(SCALE_Y, 1).after(delay + 0.25);
    animationClock.tween(bonusLabel_, 0.5, Ease::outBack).to(SCALE_Y, 1).after(delay + 0.55);
}
