#include "game/features/slots/BetDisplay.h"

#include "game/features/slots/slotsLayout.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/display/Quad.h"
#include "runtime/display/Scale9Image.h"

namespace {

constexpr double CONTENT_INSET = 4;
constexpr Point ICON{44, 36}, TEXT_BESIDE_ICON{165, 39};

}

BetDisplay::BetDisplay(double width, double height)
    : width_(width)
    , height_(height)
    , led_(make<LedText>(
          LedText::Line{"", 0x00bdff, 58 * pxScale()}, Callback<>{this, &BetDisplay::refreshTextGlow}))
    , icon_(make<Image>(commonTexture("bars/cash")))
    , iconGlow_(LedText::createGlow(0xc252fb))
{
    const double px = pxScale();
    Image* back =
        addChild(make<Scale9Image>(commonTexture("quests/inner_bg"), ResizeUtils::scaleRect({14, 14, 2, 2})));
    back->setTint(0x1a1a1a);
    place(back, {1, 1});
    back->setWidth(width - 2 * px);
    back->setHeight(height - 2 * px);

    Image* dots = addChild(make<Image>(slots::texture("slots/bet_display_dots_mask")));
    dots->setTileGrid(ResizeUtils::scaleRect({0, 0, 10, 0}));
    dots->setWidth(252 * px);
    place(dots, {5, 5});

    addContent();

    Image* frame = addChild(
        make<Scale9Image>(slots::texture("slots/rounded_border"), ResizeUtils::scaleRect({13, 13, 1, 1})));
    frame->setWidth(width);
    frame->setHeight(height);
    showIcon(true);
}

void BetDisplay::addContent()
{
    const double inset = CONTENT_INSET * pxScale();
    View* content = addChild(make<View>());
    content->setPosition(inset, inset);
    content->setMask(make<Quad>(width_ - 2 * inset, height_ - 2 * inset));
    content->addChild(Ref(led_->glow()));
    content->addChild(iconGlow_);
    UIUtils::addTile3Images(content, slots::texture("slots/bet_display_mask_cross_0"),
        slots::texture("slots/bet_display_mask_cross_1"), int(255 * pxScale()));
    icon_->centerPivot();
    icon_->setScale(0.85);
    place(content->addChild(icon_), ICON);
    content->addChild(Ref(led_->label()));
    refreshBetImageGlow();
}

void BetDisplay::drawText(const std::string& text, Color color, double size)
{
    led_->setLine({text, color, size});
    LedText::startFlicker(led_->glow());
    LedText::startFlicker(iconGlow_);
}

void BetDisplay::tweenText(
    const std::string& text, Color color, double size, double time, double delay, Callback<> onComplete)
{
    const LedText::Line shown = led_->line();
    if (shown.text == text)
        return;
    animationClock.removeTweens(led_->label());
    // A text that appears on an empty display takes the colour and size of the previous text.
    const bool keepsStyle = shown.text.empty() && (time != 0 || delay != 0);
    led_->changeLine(
        {text, keepsStyle ? shown.color : color, keepsStyle ? shown.size : size}, time, delay, onComplete);
}

void BetDisplay::tweenIntText(int from, int to, double time)
{
    animationClock.cancel(count_);
    count_ = EffectsManager::animateIntHelper(from, to, {this, &BetDisplay::labelSetter}, time);
}

void BetDisplay::labelSetter(int value)
{
    led_->setText(std::to_string(value));
}

void BetDisplay::textSequence(std::vector<LedText::Line> lines, double time, double delay, bool loop)
{
    sequence_.start(std::move(lines), loop);
    showNextInSequence(time, delay);
}

void BetDisplay::showNextInSequence(double time, double delay)
{
    if (const auto line = sequence_.next())
        tweenText(line->text, line->color, line->size * pxScale(), time, delay,
            {this, [this, time, delay] { showNextInSequence(time, delay); }});
}

void BetDisplay::showIcon(bool shown)
{
    const double px = pxScale();
    icon_->setVisible(shown);
    iconGlow_->setVisible(shown);
    led_->setCenter(
        {shown ? TEXT_BESIDE_ICON.x * px : width_ / 2 - CONTENT_INSET * px, TEXT_BESIDE_ICON.y * px});
}

void BetDisplay::refreshTextGlow()
{
    led_->fitGlow();
    const double area = led_->label()->scaleX() * led_->label()->scaleY();
    if (area < 1)
        led_->glow()->setScale(std::max(0.0, area));
}

void BetDisplay::refreshBetImageGlow()
{
    LedText::fitGlow(iconGlow_, icon_, icon_->width(), icon_->height());
}
