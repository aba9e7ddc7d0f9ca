#include "game/features/slots/SlotMachineReel.h"

#include "game/features/slots/slotsLayout.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/core/random.h"

namespace {

constexpr auto REEL_ROTATION = property<&SlotMachineReel::reelRotation, &SlotMachineReel::setReelRotation>;

constexpr int RIGHT_REEL = 2;
constexpr int SCRATCHES = 6;
constexpr double BLUR_FRAME_MS = 23;
// The drum's perspective at the top and bottom edges
constexpr double HEIGHT_AMPLITUDE = 0.36, WIDTH_AMPLITUDE = 0.12, SKEW_DEGREES = 2, SIDE_SHIFT = 13;

double easeOutQuad(double ratio)
{
    return ratio * (2 - ratio);
}

void playWinEffect(View* symbol, double delay)
{
    EffectsManager::removeJump(symbol, false);
    animationClock.removeTweens(symbol);
    EffectsManager::jump(symbol,
        {.count = 1,
            .maxScale = 1.15,
            .timeIn = 0.2,
            .timeOut = 0.1,
            .delayOnStart = delay,
            .brightness = 2.2});
    animationClock.tween(symbol, 0.3, Ease::in)
        .to(ROTATION, std::numbers::pi / 56)
        .then(1.8, Ease::outElastic)
        .to(ROTATION, 0);
}

}

SlotMachineReel::SlotMachineReel(int index, std::vector<Texture> blurFrames, double contentWidth,
    double contentHeight, std::string initRewardId)
    : index_(index)
    , contentWidth_(contentWidth)
    , contentHeight_(contentHeight)
    , gap_(std::trunc(REWARD_VERTICAL_GAP * pxScale()))
    , shift_(std::trunc(REWARD_SHIFT_Y * pxScale()))
    , initRewardId_(std::move(initRewardId))
    , blurFrames_(std::move(blurFrames))
    , background_(make<Image>(blurFrames_.at(0)))
{
    background_->setPivotX(background_->width() / 2);
    background_->setX(contentWidth_ / 2);
    background_->setHeight(contentHeight_);
    background_->setScaleX(index_ == RIGHT_REEL ? -1 : 1);
    background_->setVisible(false);
    addChild(background_);
    addChild(symbols_);
    addChild(scratchOverlay_);
    addScratches();
}

void SlotMachineReel::addScratches()
{
    const double step = contentWidth_ / SCRATCHES;
    for (int i = SCRATCHES; i > 0; --i) {
        Image* scratch = scratchOverlay_->addChild(make<Image>(slots::texture("slots/scratches_black")));
        scratch->setX((i - randomDouble()) * step);
        scratch->setScaleX((0.7 + 0.76 * randomDouble()) * (index_ == RIGHT_REEL ? -1 : 1));
        scratches_.emplace_back(scratch);
    }
    darkenScratches();
}

// Lightens the scratches in order, up to the first one that is near an edge or fails a random check.
void SlotMachineReel::lightenScratches()
{
    constexpr double margin = 15;
    for (Image* scratch : scratches_) {
        if (scratch->x() < margin || scratch->x() > contentWidth_ - margin || randomDouble() < 0.3)
            return;
        scratch->setTexture(slots::texture("slots/scratches"));
        scratch->setAlpha(0.13 + 0.4 * randomDouble());
    }
}

void SlotMachineReel::darkenScratches()
{
    for (Image* scratch : scratches_) {
        scratch->setTexture(slots::texture("slots/scratches_black"));
        scratch->setAlpha(0.03 + 0.1 * randomDouble());
    }
}

void SlotMachineReel::setRewards(std::vector<Ref<SlotMachineRewardView>> rewards)
{
    rewards_ = std::move(rewards);
    symbols_->removeChildren();
    positionByType_.clear();
    for (std::size_t i = 0; i < rewards_.size(); ++i) {
        symbols_->addChild(rewards_[i]);
        positionByType_[rewards_[i]->reward->rewardType] = i;
    }
    setReelRotation(rotationFor(initRewardId_));
}

// The pay line is one gap below the top.
double SlotMachineReel::rotationFor(std::string_view rewardType) const
{
    const auto found = positionByType_.find(rewardType);
    const std::size_t position = found == positionByType_.end() ? 0 : found->second;
    return gap_ * double(rewards_.size() - position + 1) + shift_;
}

void SlotMachineReel::setReelRotation(double rotation)
{
    reelRotation_ = rotation;
    const double length = gap_ * double(rewards_.size());
    for (std::size_t i = 0; i < rewards_.size(); ++i) {
        const double position = rotation + double(i) * gap_;
        placeSymbol(rewards_[i], position - length * std::floor(position / length));
    }
}

void SlotMachineReel::placeSymbol(SlotMachineRewardView* symbol, double position) const
{
    const double band = contentHeight_ + 2 * shift_;
    const double ratio = position < band ? position / band : 0;
    const double bend = 1 - easeOutQuad(2 * std::min(ratio, 1 - ratio)); // 0 in the middle, 1 at the edges
    const int inward = 1 - index_;
    symbol->setPosition(contentWidth_ / 2 + inward * SIDE_SHIFT * bend, position - shift_);
    symbol->setScaleX(1 - WIDTH_AMPLITUDE * bend);
    symbol->setScaleY(1 - HEIGHT_AMPLITUDE * bend);
    symbol->setSkewX(inward * radians(SKEW_DEGREES) * easeOutQuad(1 - 2 * ratio));
}

void SlotMachineReel::launch(int delayMs, LaunchSpeed speed)
{
    const bool fast = speed == LAUNCH_SPEED_FAST;
    elapsed_ = -delayMs;
    stopTime_.reset();
    lastFrameChange_ = 0;
    blurDelay_ = fast ? 170 : 400;
    isSpinning_ = true;
    animationClock.tween(this, fast ? 0.2 : 0.5, Ease::inBack)
        .to(REEL_ROTATION, reelRotation_ + gap_)
        .after(delayMs / 1000.0);
    update_ = animationClock.everyFrame({this, &SlotMachineReel::update});
}

void SlotMachineReel::update(double seconds)
{
    elapsed_ += seconds * 1000;
    if (stopTime_ && elapsed_ >= *stopTime_)
        return endBlur();
    if (elapsed_ < blurDelay_)
        return;
    if (symbols_->visible()) {
        lightenScratches();
        symbols_->setVisible(false);
    }
    if (elapsed_ - lastFrameChange_ >= BLUR_FRAME_MS)
        showNextBlurFrame();
}

void SlotMachineReel::showNextBlurFrame()
{
    lastFrameChange_ = elapsed_;
    background_->setVisible(true);
    background_->setTexture(blurFrames_[nextBlurFrame_++ % blurFrames_.size()]);
    background_->setX(contentWidth_ / 2 + 3 - 6 * randomDouble());
    if (randomDouble() > 0.3)
        scratchOverlay_->setX(7 - 14 * randomDouble());
}

void SlotMachineReel::endBlur()
{
    stopTime_.reset();
    animationClock.cancel(update_);
    if (symbols_->visible())
        return;
    symbols_->setVisible(true);
    background_->setVisible(false);
    darkenScratches();
}

void SlotMachineReel::stop(int delayMs, std::string_view rewardType)
{
    stopTime_ = elapsed_ + delayMs;
    const double target = rotationFor(rewardType);
    animationClock.removeTweens(this); // a short spin can end before the launch has
    setReelRotation(target - 3 * gap_);
    animationClock.tween(this, 0.25, Ease::outBack)
        .to(REEL_ROTATION, target)
        .after(delayMs / 1000.0)
        .onComplete({this, [this] {
        isSpinning_ = false;
        dispatchEvent(COMPLETE);
    }});
}

void SlotMachineReel::showWin(std::string_view rewardType, double delay)
{
    const auto found = positionByType_.find(rewardType);
    if (found == positionByType_.end())
        return;
    View* symbol = rewards_[found->second];
    playWinEffect(symbol, delay);
    for (const double later : {0.35, 0.7})
        animationClock.delayedCall(delay + later, {symbol, [symbol] { playWinEffect(symbol, 0); }});
}
