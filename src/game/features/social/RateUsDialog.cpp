#include "game/features/social/RateUsDialog.h"

#include "game/Constants.h"
#include "game/assets/AnimationContainer.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/social/RateDialogManager.h"
#include "game/platform/PlatformServices.h"
#include "runtime/core/Clock.h"
#include "runtime/device/openAddress.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double SLOTS_GAP = 15;
constexpr double ROW_SHIFT_X = 40; // shifts the stars to the right within their touch area
constexpr double ROW_ABOVE_PANEL_BOTTOM = 126;
constexpr double CAT_MARGIN = 30;
constexpr double TEXT_WIDTH = 420;
constexpr int CAT_FPS = 25, PULSE_FPS = 24;
constexpr const char* PULSE = "star_pulse";

void animate(View* view, double time, Ease curve, double scaleAndAlpha, double delay = 0)
{
    animationClock.tween(view, time, curve).to(SCALE, scaleAndAlpha).to(ALPHA, scaleAndAlpha).after(delay);
}

}

struct RateUsDialog::Look {
    const char *cat, *text, *button;
};

const RateUsDialog::Look& RateUsDialog::look() const
{
    static constexpr Look looks[]{
        {"cat_rate", Constants::RATE_US_DIALOG_BUBBLE_RATE, Constants::RATE_US_DIALOG_BUTTON_SEND},
        {"cat_rate_heart", Constants::RATE_US_DIALOG_BUBBLE_AFTER_RATE,
            Constants::RATE_US_DIALOG_BUTTON_OKAY},
    };
    return looks[mode_];
}

RateUsDialog::RateUsDialog(Mode mode, int startStarsEnabled)
    : BaseDialog(DialogProperties::RATE_US_DIALOG), mode_(mode), startStarsEnabled_(startStarsEnabled)
{
    properties().starTitleTextStyle.fontSize = 55;
}

RateUsDialog::~RateUsDialog() = default;

std::string RateUsDialog::bottomButtonTitle() const
{
    return look().button;
}

void RateUsDialog::initialize()
{
    BaseDialog::initialize();
    addBackImage(0.156, 0.68, 0.08);
    cat_ = addToFadeList(
        addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), true, false, look().cat)));
    cat_->setFps(CAT_FPS);
    cat_->setScale(0.87);
    text_ = addToFadeList(addChild(makeText("", XTextFieldStyle::getChateaudeGarage(36), TEXT_WIDTH, 0, 28)));
    createStars();
    refresh();
    playStarsAnimation();
}

void RateUsDialog::createStars()
{
    const Texture slot = commonTexture("dialogs/rate_star_slot");
    slotPitch_ = std::trunc(slot.width() + SLOTS_GAP * pxScale());
    firstSlotX_ = std::trunc(ROW_SHIFT_X * pxScale() + (backImageWidth() - STARS_COUNT * slotPitch_) / 2);
    starContainer_ = addToFadeList(addChild(make<View>()));
    starContainer_->addChild(make<Quad>(backImageWidth(), slotPitch_))->setAlpha(0);
    starContainer_->addEventListener(TOUCH, {this, &RateUsDialog::onStarsTouched});
    for (int i = 0; i < STARS_COUNT; ++i)
        starContainer_->addChild(make<Image>(slot))->setX(firstSlotX_ + slotPitch_ * i);
    const auto centreOnSlot = [&](View& star, int index) {
        star.centerPivot();
        star.setPosition(firstSlotX_ + slotPitch_ * index + slot.width() / 2, slot.height() / 2);
    };
    for (int i = 0; i < STARS_COUNT - 1; ++i) {
        starImages_.push_back(starContainer_->addChild(make<Image>(commonTexture("dialogs/rate_star"))));
        centreOnSlot(*starImages_.back(), i);
        starImages_.back()->setScale(0);
        starImages_.back()->setAlpha(0);
    }
    pulse_ =
        starContainer_->addChild(make<AnimationContainer>(MovieClipAsset::PackBase(), false, true, PULSE));
    centreOnSlot(*pulse_, STARS_COUNT - 1);
    pulse_->setTouchable(false);
    hidePulse();
}

void RateUsDialog::resize()
{
    BaseDialog::resize();
    const double middle = backgroundWidth() / 2, left = middle - backImageWidth() / 2,
                 right = middle + backImageWidth() / 2;
    const double top = backImage()->y();
    const double row = top + backImage()->height() - ROW_ABOVE_PANEL_BOTTOM * pxScale();
    const double rowWidth = STARS_COUNT * slotPitch_ - SLOTS_GAP * pxScale();
    starContainer_->setPosition(middle - firstSlotX_ - rowWidth / 2, row);
    cat_->setPosition(left + CAT_MARGIN * pxScale(), (top + row - cat_->height()) / 2);
    const double catEnd = cat_->x() + cat_->width();
    text_->setPosition((catEnd + right - text_->width()) / 2, (top + row - text_->height()) / 2);
}

void RateUsDialog::refresh()
{
    cat_->playTimeline(look().cat, false, true, CAT_FPS);
    text_->setText(look().text);
    bottomButton()->setText(look().button);
    bottomButton()->setDisabledText(look().button);
    bottomButton()->setEnabled(true);
    bottomButton()->setVisible(mode_ == MODE_AFTER_RATE || stars_ > 0);
    invalidate(SIZE);
}

// Lights the stars one by one. If this reaches the fifth star, it pulses, and then all of them go out.
void RateUsDialog::playStarsAnimation()
{
    const int count =
        startStarsEnabled_ < 0 ? STARS_COUNT - 1 : std::min(startStarsEnabled_, STARS_COUNT - 1);
    for (int i = 0; i < count; ++i)
        animate(starImages_[std::size_t(i)], 0.13, Ease::outBack, 1, 0.3 + 0.09 * i);
    if (count < STARS_COUNT - 1)
        return;
    pulseCall_ = animationClock.delayedCall(0.3 + 0.09 * (count - 1) + 0.13, {this, [this] {
        playPulse(3);
        pulse_->addEventListener(COMPLETE, {this, &RateUsDialog::endStarsAnimation});
    }});
}

void RateUsDialog::endStarsAnimation()
{
    pulse_->removeEventListener(COMPLETE, {this, &RateUsDialog::endStarsAnimation});
    for (const Ref<Image>& star : starImages_)
        animate(star, 0.2, Ease::inBack, 0);
    pulseCall_ = animationClock.delayedCall(0.2, {this, &RateUsDialog::hidePulse});
}

void RateUsDialog::stopStarsAnimation()
{
    pulse_->removeEventListener(COMPLETE, {this, &RateUsDialog::endStarsAnimation});
    animationClock.cancel(pulseCall_);
    animationClock.removeTweens(pulse_);
    for (const Ref<Image>& star : starImages_)
        animationClock.removeTweens(star);
}

void RateUsDialog::playPulse(int times)
{
    pulse_->playTimeline(PULSE, true, false, PULSE_FPS, times);
    pulse_->setVisible(true);
}

void RateUsDialog::hidePulse()
{
    pulse_->setVisible(false);
    pulse_->stop();
}

void RateUsDialog::onStarsTouched(const Touches& touches)
{
    const Touch& touch = touches.changed();
    if (!touch.on(starContainer_) || (touch.phase != TouchPhase::began && touch.phase != TouchPhase::moved))
        return;
    const double slot = std::floor((touch.in(starContainer_).x - firstSlotX_) / slotPitch_);
    setStars(int(std::clamp(slot + 1, 0.0, double(STARS_COUNT))));
}

void RateUsDialog::setStars(int count)
{
    if (mode_ == MODE_AFTER_RATE || count == stars_)
        return;
    SoundManager::instance()->playMark();
    stars_ = count;
    bottomButton()->setVisible(count > 0);
    stopStarsAnimation();
    for (int i = 0; i < STARS_COUNT - 1; ++i)
        animate(starImages_[std::size_t(i)], 0.1, i < count ? Ease::outBack : Ease::out, i < count);
    if (count == STARS_COUNT) {
        playPulse(1);
        pulse_->setScale(1.05);
        pulse_->setAlpha(1);
    } else {
        animate(pulse_, 0.15, Ease::outBack, 0);
        pulseCall_ = animationClock.delayedCall(0.15, {this, &RateUsDialog::hidePulse});
    }
}

void RateUsDialog::handler_bottomButton()
{
    dispatchEvent(DIALOG_OK_EVENT);
    if (mode_ == MODE_AFTER_RATE)
        return close();
    RateDialogManager::instance()->rate(stars_);
    if (PlatformServices::isIOS()) {
        bottomButton()->setEnabled(false);
        openRatingPage();
        return close();
    }
    mode_ = MODE_AFTER_RATE;
    refresh();
    if (stars_ > getMinStarsByPlatform())
        openRatingPage();
}

int RateUsDialog::getMinStarsByPlatform()
{
    return PlatformServices::isIOS() ? 0 : 3;
}

void RateUsDialog::openRatingPage()
{
    openAddress(RateDialogManager::instance()->getRateUsURL());
}
