#include "game/features/scratchCard/ScratchItemRenderer.h"

#include "game/audio/SoundManager.h"
#include "game/features/scratchCard/scratchCardLook.h"

namespace {

constexpr double TEXT_MARGIN = 14; // design pixels

Color badgeColor(std::int32_t multiplier)
{
    switch (multiplier) {
    case 5:
    case 50:
        return 0xfff000;
    case 10:
        return 0xf9c3ff;
    case 20:
        return 0x63ff5f;
    default:
        return WHITE;
    }
}

}

void ScratchItemRenderer::setScratchItem(const ScratchItem& item)
{
    if (std::exchange(scratchItem_, item) != item)
        invalidate(DATA);
}

void ScratchItemRenderer::setMultiplier(std::int32_t multiplier)
{
    if (std::exchange(multiplier_, multiplier) != multiplier)
        invalidate(DATA);
}

void ScratchItemRenderer::initialize()
{
    amount_ = addLine(XTextFieldStyle::getWalrus(56, 0x4a2570), 68, 0.48);
    amount_->setShrinkToFit(true);
    caption_ = addLine(XTextFieldStyle::getWalrus(21, 0xa1480a), 30, 0.77);
}

Ref<XTextField> ScratchItemRenderer::addLine(const XTextFieldStyle& style, double height, double middle)
{
    const double margin = TEXT_MARGIN * pxScale();
    XTextField* line = addChild(make<XTextField>(ownWidth() - 2 * margin, height * pxScale(), style));
    line->setPosition(margin, ownHeight() * middle - line->height() / 2);
    return line;
}

void ScratchItemRenderer::draw()
{
    if (!isInvalid(DATA) || !scratchItem_)
        return;
    hideWinningMarker();
    amount_->setText("$" + std::to_string(scratchItem_->winningQuantity));
    caption_->setText("BINGO CASH");
    drawBadge();
}

void ScratchItemRenderer::drawBadge()
{
    if (badge_)
        badge_->setVisible(multiplier_ > 1);
    if (multiplier_ <= 1)
        return;
    const XTextFieldStyle style =
        scratchCard::outlined(31, badgeColor(multiplier_)).setStroke(1.2, scratchCard::OUTLINE);
    if (!badge_)
        badge_ = addLine(style, 44, 0.19);
    badge_->setTextStyle(style);
    badge_->setText(std::to_string(multiplier_) + "X");
}

void ScratchItemRenderer::playWinAnimation(double delay)
{
    validate(); // a pending redraw would remove the marker
    if (!marker_)
        marker_ = scratchCard::frame("win_mark", ownWidth(), ownHeight());
    addChildAt(marker_, 0);
    marker_->setAlpha(0);
    animationClock.tween(marker_, 0.4, Ease::outElastic).to(ALPHA, 1).after(delay);
    SoundManager::instance()->playSfx(SoundAsset::SfxPlayerBingoed01(), delay);
}

void ScratchItemRenderer::hideWinningMarker()
{
    if (!marker_)
        return;
    animationClock.removeTweens(marker_);
    marker_->removeFromParent();
}
