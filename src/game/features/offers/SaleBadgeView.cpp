#include "game/features/offers/SaleBadgeView.h"

#include "game/Game.h"
#include "game/core/LayoutHelper.h"
#include "game/features/offers/offerTextStyle.h"
#include "game/models/offers/OfferBadgeType.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/XTextField.h"
#include "runtime/core/Clock.h"
#include "runtime/core/numbers.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"

namespace {

constexpr double PI = std::numbers::pi;
constexpr int PERCENT_FONT_SIZE = 87, WORD_FONT_SIZE = 61;
/// ignoreDoubleTap() would not stop a second finger that is already on the badge.
constexpr std::int64_t TAP_DEBOUNCE_MS = 700;

constexpr double PERCENT_TILT = -10 * PI / 180, WORD_TILT = -8 * PI / 180;
/// The widest lines that fit inside the badge's inner ring, in design pixels at scale 1. The word stands lower, where
/// the ring is narrower.
constexpr double PERCENT_WIDTH = 102, WORD_WIDTH = 86;

struct Metrics {
    bool bordered;
    double backgroundScale, expectWidth;
    int moreWordFontSize;
};

// In the order of SaleBadgeView::Type.
constexpr std::array METRICS{
    Metrics{true, 1, 156, 55},
    Metrics{false, 1.2, 180, 52},
    Metrics{false, 0.7, 95, 52},
    Metrics{false, 0.61, 90, 52},
    Metrics{true, 0.545, 88, 52},
};

const Metrics& metricsOf(SaleBadgeView::Type type)
{
    return METRICS[std::size_t(type)];
}

XTextFieldStyle labelStyle(double fontSize)
{
    return offerTextStyle(fontSize).setShadow(0.7, BLACK, 0.25, 90, 3, 8);
}

}

SaleBadgeView::SaleBadgeView(Type type, ValueDataTable badgeTypeTable, double percentValue,
    Texture iconTexture, std::string customString, Callback<> clickCallback, double customIconScale,
    int moreModePercentLimit)
    : type_(type)
    , badgeTypeTable_(std::move(badgeTypeTable))
    , percent_(percentValue)
    , iconTexture_(std::move(iconTexture))
    , customString_(std::move(customString))
    , clickCallback_(std::move(clickCallback))
    , customIconScale_(customIconScale)
    , moreModePercentLimit_(moreModePercentLimit)
{
    badgeBg_ = addChild(make<Image>(badgeTexture()));
    badgeBg_->centerPivot();
    badgeBg_->setScale(badgeScale());
    labelPercent_ = addLabel(PERCENT_TILT);
    labelPercentSign_ = addLabel(PERCENT_TILT);
    labelOff_ = addLabel(WORD_TILT);
    if (clickCallback_) {
        setHandCursor(true);
        addEventListener(TOUCH, {this, &SaleBadgeView::onTouch});
    }
    refresh();
}

XTextField* SaleBadgeView::addLabel(double rotation)
{
    XTextField* label = addChild(make<XTextField>(0, 0, labelStyle(PERCENT_FONT_SIZE)));
    label->setExtraSize(0, 0);
    label->setTouchable(false);
    label->setRotation(rotation);
    return label;
}

double SaleBadgeView::badgeScale() const
{
    return iconTexture_ ? customIconScale_ : metricsOf(type_).backgroundScale;
}

Texture SaleBadgeView::badgeTexture() const
{
    if (iconTexture_)
        return iconTexture_;
    const int color = badgeTypeTable_.getData(percent_).toInt32();
    return metricsOf(type_).bordered ? OfferBadgeType::textureBorderedByType(color)
                                     : OfferBadgeType::textureByType(color);
}

void SaleBadgeView::setProperties(double percentValue, const ValueDataTable& badgeTypeTable,
    const Texture& iconTexture, const std::string& customString)
{
    if (percentValue == percent_ && badgeTypeTable == badgeTypeTable_ && iconTexture == iconTexture_
        && customString == customString_)
        return;
    percent_ = percentValue;
    badgeTypeTable_ = badgeTypeTable;
    iconTexture_ = iconTexture;
    customString_ = customString;
    replaceBackground();
    refresh();
}

void SaleBadgeView::setPercent(double percent)
{
    setProperties(percent, badgeTypeTable_, iconTexture_, customString_);
}

double SaleBadgeView::expectWidth() const
{
    return iconTexture_ ? iconTexture_.width() * scale() : metricsOf(type_).expectWidth * pxScale();
}

void SaleBadgeView::replaceBackground()
{
    badgeBg_->setTexture(badgeTexture());
    badgeBg_->readjustSize();
    badgeBg_->centerPivot();
}

void SaleBadgeView::refresh()
{
    if (gameManager()->deactivated()) {
        Game::addEventListener(Game::ACTIVATED, {this, &SaleBadgeView::refresh});
        return;
    }
    Game::removeEventListener(Game::ACTIVATED, {this, &SaleBadgeView::refresh});
    stopEffects();
    badgeBg_->setScale(badgeScale());
    badgeBg_->setRotation(0);

    const bool showsPercent = !iconTexture_ && customString_.empty();
    labelPercent_->setVisible(showsPercent || !customString_.empty());
    labelPercentSign_->setVisible(showsPercent);
    labelOff_->setVisible(showsPercent);
    if (showsPercent)
        layOutPercent();
    else if (!customString_.empty())
        layOutCustomText();
}

void SaleBadgeView::layOutCustomText()
{
    labelPercent_->setText(customString_);
    layOutLine({labelPercent_}, PERCENT_FONT_SIZE, PERCENT_WIDTH, -2);
}

void SaleBadgeView::layOutPercent()
{
    const bool more = moreModePercentLimit_ > 0 && percent_ > moreModePercentLimit_;
    labelPercent_->setText(numberText(percent_));
    labelPercentSign_->setText("%");
    labelOff_->setText(more ? "MORE" : "OFF");
    layOutLine({labelPercent_, labelPercentSign_},
        !more                ? PERCENT_FONT_SIZE
            : percent_ < 999 ? 76
                             : 64,
        PERCENT_WIDTH, -14);
    layOutLine(
        {labelOff_}, more ? metricsOf(type_).moreWordFontSize : WORD_FONT_SIZE, WORD_WIDTH, more ? 22 : 28);
}

/// Centres the labels side by side along their tilt, `shiftY` design pixels below the badge's centre. The font
/// shrinks if the line is too wide.
void SaleBadgeView::layOutLine(
    std::initializer_list<XTextField*> labels, double fontSize, double maxWidth, double shiftY)
{
    const auto measure = [labels](double size) {
        double width = 0;
        for (XTextField* label : labels) {
            label->setTextStyle(labelStyle(size));
            width += label->bounds().width;
        }
        return width;
    };
    const double unit = pxScale() * badgeScale();
    double width = measure(fontSize * badgeScale());
    if (width > maxWidth * unit)
        width = measure(fontSize * badgeScale() * maxWidth * unit / width);

    double left = -width / 2;
    for (XTextField* label : labels) {
        const double x = left + label->bounds().width / 2, y = shiftY * unit;
        const double sine = std::sin(label->rotation()), cosine = std::cos(label->rotation());
        label->centerPivot();
        label->setPosition(x * cosine - y * sine, x * sine + y * cosine);
        left += label->bounds().width;
    }
}

void SaleBadgeView::showAppear(double delay)
{
    badgeBg_->setScale(0);
    EffectsManager::scaleJumpAppearBase(badgeBg_, badgeScale(), 1.2, delay);
    for (XTextField* label : {labelPercent_.get(), labelPercentSign_.get(), labelOff_.get()}) {
        label->setScale(0);
        EffectsManager::scaleJumpAppearBase(label, 1, 1, delay);
        delay += 0.1;
    }
}

void SaleBadgeView::showJump(int delay, int jumpCount, int timeInterval)
{
    stopJump();
    jumpCount_ = jumpCount;
    timeInterval_ = timeInterval;
    if (delay > 0)
        startTimer_ = timers.once(delay, {this, &SaleBadgeView::playFirstJump});
    else
        playEffect();
}

void SaleBadgeView::playFirstJump()
{
    if (timeInterval_ > 0)
        repeatTimer_ = timers.start(timeInterval_, {this, &SaleBadgeView::playEffect});
    playEffect();
}

void SaleBadgeView::playEffect()
{
    EffectsManager::jump(badgeBg_,
        {.count = 1,
            .minScale = badgeScale(),
            .maxScale = 1.2 * badgeScale(),
            .timeIn = 0.4,
            .timeOut = 0.1,
            .brightness = 2.2});
    double delay = 0;
    for (XTextField* label : {labelPercent_.get(), labelPercentSign_.get(), labelOff_.get()}) {
        delay += 0.15;
        EffectsManager::jump(label,
            {.count = 1,
                .maxScale = 1.4,
                .timeIn = 0.15,
                .timeOut = 0.15,
                .delayOnStart = delay,
                .brightness = 1.8});
    }
    animationClock.tween(badgeBg_, 0.4, Ease::in)
        .to(ROTATION, PI / 16)
        .then(2.3, Ease::outElastic)
        .to(ROTATION, 0);

    ++jumpCurrentCount_;
    if (jumpCount_ != 0 && jumpCurrentCount_ >= jumpCount_)
        timers.stop(repeatTimer_);
}

void SaleBadgeView::stopJump()
{
    jumpCount_ = jumpCurrentCount_ = 0;
    stopTimers();
}

void SaleBadgeView::clean()
{
    stopTimers();
    stopEffects();
}

void SaleBadgeView::stopTimers()
{
    timers.stop(startTimer_);
    timers.stop(repeatTimer_);
}

void SaleBadgeView::stopEffects()
{
    for (const Ref<View>& child : children())
        EffectsManager::removeJump(child);
    animationClock.removeTweens(badgeBg_);
}

void SaleBadgeView::stageChanged(bool shown)
{
    if (shown)
        return;
    Game::removeEventListener(Game::ACTIVATED, {this, &SaleBadgeView::refresh});
    clean();
}

void SaleBadgeView::onTouch(Event& event)
{
    event.stopImmediatePropagation();
    const Touch* touch = event.data<Touches>().on(this, TouchPhase::ended);
    if (!touch || touch->cancelled || (lastTimeTouch_ && uptime() - *lastTimeTouch_ < TAP_DEBOUNCE_MS))
        return;
    lastTimeTouch_ = uptime();
    clickCallback_();
}

void SaleBadgeView::debugPreviewAllBadges(View* container)
{
    double x = 0;
    for (const Type type : {TYPE_BIG_BORDERED, TYPE_BIG, TYPE_MEDIUM, TYPE_SMALL, TYPE_SMALL_BORDERED}) {
        const bool showsText = type == TYPE_SMALL_BORDERED;
        SaleBadgeView* badge = container->addChild(make<SaleBadgeView>(
            type, OfferBadgeType::defaultTable(), 600, Texture(), showsText ? "NEW" : "", nullptr, 1, 100));
        badge->setPosition(x + 100 * pxScale(), 100 * pxScale());
        x += 200 * pxScale();
        if (showsText)
            continue;
        timers.start(3000, {badge, [badge] {
            badge->setPercent(randomDouble() < 0.45 ? randomIndex(600) : 100);
            badge->playEffect();
        }});
    }
}
