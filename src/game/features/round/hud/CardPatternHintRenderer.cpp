#include "game/features/round/hud/CardPatternHintRenderer.h"

#include "game/core/LayoutHelper.h"

namespace {

// Design pixels (720p)
constexpr double FIRST_SLOT = 13;
constexpr double SLOT_STEP = 16;

/// Sets the slot's texture, keeping it centred.
void fill(Image* slot, const Texture& texture)
{
    if (slot->texture() == texture)
        return;
    slot->setTexture(texture);
    slot->readjustSize();
    slot->centerPivot();
}

}

CardPatternHintRenderer::CardPatternHintRenderer() : background_(addChild(make<Image>(Texture())))
{
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        slots_[i] = addChild(make<Image>(Texture()));
        slots_[i]->setPosition((FIRST_SLOT + SLOT_STEP * double(i % CardGrid::SIDE)) * pxScale(),
            (FIRST_SLOT + SLOT_STEP * double(i / CardGrid::SIDE)) * pxScale());
    }
}

void CardPatternHintRenderer::setPatternList(CardPattern::List list)
{
    patterns_ = std::move(list);
    current_ = 0;
    drawn_.reset();
    passed_ = 0;
}

void CardPatternHintRenderer::setBackground(const Texture& texture)
{
    background_->setTexture(texture);
    background_->readjustSize();
}

void CardPatternHintRenderer::setDaubTexture(Texture texture)
{
    daub_ = std::move(texture);
    drawn_.reset();
}

void CardPatternHintRenderer::stageChanged(bool shown)
{
    if (!shown)
        return animationClock.cancel(advancing_);
    passed_ = 0;
    advancing_ = animationClock.everyFrame({this, &CardPatternHintRenderer::advance});
    show();
}

void CardPatternHintRenderer::advance(double seconds)
{
    for (passed_ += seconds; passed_ > patternDisplayTime; passed_ -= patternDisplayTime)
        current_ = (current_ + 1) % patterns_.size();
    show();
}

void CardPatternHintRenderer::show()
{
    if (drawn_ == current_)
        return;
    drawn_ = current_;
    std::bitset<CardGrid::SIDE * CardGrid::SIDE> filled;
    for (const CardPattern::Position position : patterns_[current_].filledPositions())
        filled.set(std::size_t(position.gridIndex()));
    for (std::size_t i = 0; i < slots_.size(); ++i)
        fill(slots_[i], filled[i] ? daub_ : emptySlot_);
}
