#include "game/features/results/AnimatedResultsView.h"

#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/Clock.h"

namespace {

constexpr auto VALUE = property<&AnimatedResultsView::animatedValue, &AnimatedResultsView::setAnimatedValue>;

constexpr Color EXTRA_TEXT_COLOR = 0xff3cde;
constexpr double TEXT_X = 63; // design pixels (720p)

// Seconds
constexpr double FLIGHT = 0.23;
constexpr double COUNT_DELAY = 0.7, COUNT_TIME = 0.6, SWING_TIME = 0.7;
constexpr double FLIP_DELAY = 0.75, FLIP_TIME = 0.65;

Ref<ParticleExplosion> stars()
{
    auto stars =
        make<ParticleExplosion>(AtlasAsset::LoadingAtlas(), "misc/white_star", std::vector<Color>(), 30);
    stars->setProperties({.maxEmitterRadius = int(30 * pxScale()),
        .speed = 3,
        .scaleSpeed = -0.03,
        .rotationSpeed = 0.07,
        .randomMultiplier = 1});
    stars->setFineProperties({.startScale = 0.6, .startScaleRandomMultiplier = 0.8});
    return stars;
}

Ref<XTextField> label(double width, double height, double y, int fontSize, std::string text = "")
{
    auto label = make<XTextField>(width * pxScale(), height * pxScale(),
        XTextFieldStyle::getChateaudeGarage(fontSize, WHITE, HAlign::left), std::move(text));
    label->setPivotY(height / 2 * pxScale());
    label->setPosition(TEXT_X * pxScale(), y * pxScale());
    return label;
}

}

AnimatedResultsView::AnimatedResultsView(std::string title, std::string_view icon, std::string textPrefix,
    Callback<> callbackFlyComplete, int imageStartShiftX, int imageStartShiftY, bool needPlayValueCountSound)
    : textPrefix_(std::move(textPrefix))
    , flyComplete_(std::move(callbackFlyComplete))
    , needPlayValueCountSound_(needPlayValueCountSound)
    , stars_(addChild(stars()))
    , icon_(addChild(make<Image>(commonTexture(icon))))
    , titleLabel_(addChild(label(100, 30, -24, 21, std::move(title))))
    , valueLabel_(addChild(label(165, 40, 9, 42)))
{
    icon_->centerPivot();
    icon_->setAlpha(0);
    icon_->setScale(2);
    icon_->setPosition(imageStartShiftX, imageStartShiftY);
    titleLabel_->setScaleY(0);
    valueLabel_->setAlpha(0);
}

void AnimatedResultsView::show(int value, double delay, int extraValue, const std::string& extraText)
{
    const bool swings = std::exchange(oscillates_, false);
    if (swings)
        animationClock.removeTweens(this);
    else if (value <= 0)
        return appearWithoutFlight(value, delay);
    else
        appear(delay);
    auto& counting = count(value, swings ? 0 : delay + COUNT_DELAY);
    if (needPlayValueCountSound_ && !swings)
        counting.onStart({this, [] { SoundManager::instance()->playSfx(SoundAsset::RoundResultsCount()); }});
    if (extraValue > 0)
        counting.onComplete({this, [this, extraValue, extraText, later = swings ? COUNT_DELAY : 0] {
            showExtraValue(extraValue, extraText, later);
        }});
}

void AnimatedResultsView::showOscillate(int value, int amplitude, double delay)
{
    oscillates_ = true;
    if (value <= 0)
        return appearWithoutFlight(value, delay);
    appear(delay);
    const int high = value + amplitude / 2, low = std::max(1, value - amplitude / 2);
    count(high, delay + COUNT_DELAY).onComplete({this, [this, high, low] { swing(high, low); }});
}

void AnimatedResultsView::swing(int high, int low)
{
    animationClock.tween(this, SWING_TIME, Ease::out)
        .to(VALUE, low)
        .then(SWING_TIME, Ease::out)
        .to(VALUE, high)
        .onComplete({this, [this, high, low] { swing(high, low); }});
}

Tween<AnimatedResultsView>& AnimatedResultsView::count(int value, double delay)
{
    return animationClock.tween(this, COUNT_TIME, Ease::out).to(VALUE, value).after(delay);
}

void AnimatedResultsView::appear(double delay)
{
    // Tweening alpha towards 4 makes the icon opaque well before it lands.
    animationClock.tween(icon_, FLIGHT, Ease::in)
        .to(X, 0)
        .to(Y, 0)
        .to(SCALE, 1)
        .to(ALPHA, 4)
        .after(delay)
        .onStart({this, [] { SoundManager::instance()->playSfx(SoundAsset::RoundResultsRankPointsHitV2()); }})
        .onComplete({this, &AnimatedResultsView::land})
        .then(0.07, Ease::in)
        .to(SCALE, 1.19)
        .to(ROTATION, std::numbers::pi / 25)
        .then(0.8, Ease::outElastic)
        .to(SCALE, 1)
        .to(ROTATION, 0);
    animationClock.tween(titleLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).after(delay + 0.4);
    animationClock.tween(valueLabel_, 0.1).to(ALPHA, 1).after(delay + 0.6);
}

void AnimatedResultsView::land()
{
    stars_->play(150, 40, 20);
    flyComplete_();
}

// The plain entrance for a value of zero or less.
void AnimatedResultsView::appearWithoutFlight(int value, double delay)
{
    icon_->setPosition(0, 0);
    icon_->setScaleY(0);
    animationClock.tween(icon_, 0.2, Ease::out).to(SCALE_X, 1).to(SCALE_Y, 1).to(ALPHA, 1).after(delay);
    animationClock.tween(titleLabel_, 0.3, Ease::outBack).to(SCALE_Y, 1).after(delay + 0.1);
    animationClock.tween(valueLabel_, 0.1).to(ALPHA, 1).after(delay + 0.1);
    animationClock.delayedCall(delay + 0.2, {this, [this, value] { setValue(std::to_string(value)); }});
}

void AnimatedResultsView::showExtraValue(int value, const std::string& text, double delay)
{
    centerValue();
    const auto flip = [this](double after, const std::string& shown, Color color) {
        EffectsManager::turnOver(
            valueLabel_, after, 1.3, {this, [this, shown, color] { setValue(shown, color); }});
    };
    flip(delay + FLIP_DELAY, text, EXTRA_TEXT_COLOR);
    flip(delay + FLIP_DELAY + FLIP_TIME + FLIP_DELAY, std::to_string(value), WHITE);
}

void AnimatedResultsView::setAnimatedValue(int value)
{
    if (std::exchange(animatedValue_, value) != value)
        valueLabel_->setText(textPrefix_ + std::to_string(value));
}

void AnimatedResultsView::setValue(const std::string& text, std::optional<Color> color)
{
    if (color) {
        XTextFieldStyle style = valueLabel_->textStyle();
        style.fontColor = *color;
        valueLabel_->setTextStyle(style);
    }
    valueLabel_->setText(textPrefix_ + text);
    centerValue();
}

// Centres the text's pivot while keeping its left edge in place.
void AnimatedResultsView::centerValue()
{
    const Rect text = valueLabel_->textBounds();
    valueLabel_->setPivotX(text.x + text.width / 2);
    valueLabel_->setX(TEXT_X * pxScale() + valueLabel_->pivotX());
}
