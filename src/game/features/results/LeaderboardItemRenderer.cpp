#include "game/features/results/LeaderboardItemRenderer.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/LiveEventLeaderboardPosition.h"
#include "game/ui/widgets/LeaderboardAvatar.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Image.h"
#include "runtime/display/Quad.h"

namespace {

using Position = LiveEventLeaderboardPosition;

constexpr Color RANK_COLOR = 0xec008d;
constexpr int FONT_SIZE = 27;
constexpr double TEXT_Y = 11, TEXT_HEIGHT = 60, NUMBER_WIDTH = 120, NAME_WIDTH = 220;

Ref<XTextField> number(double x, const XTextFieldStyle& style)
{
    auto label = make<XTextField>(NUMBER_WIDTH * pxScale(), TEXT_HEIGHT * pxScale(), style);
    label->setShrinkToFit(true);
    label->setPosition(x * pxScale(), TEXT_Y * pxScale());
    return label;
}

}

LeaderboardItemRenderer::LeaderboardItemRenderer()
{
    setSize(ITEM_WIDTH * pxScale(), ITEM_HEIGHT * pxScale());
}

LeaderboardItemRenderer::~LeaderboardItemRenderer() = default;

void LeaderboardItemRenderer::initialize()
{
    content_ = addChild(make<View>());
    content_->addChild(createBackground());
    avatar_ = content_->addChild(make<LeaderboardAvatar>(AVATAR_WIDTH));
    avatar_->setPosition(126 * pxScale(), 3 * pxScale());
    name_ = make<MultiCharsLabel>(XTextFieldStyle::getChateaudeGarage(FONT_SIZE, WHITE, HAlign::left),
        NAME_WIDTH * pxScale(), TEXT_HEIGHT * pxScale());
    content_->addChild(Ref(name_->textField()))->setPosition(214 * pxScale(), TEXT_Y * pxScale());
    auto icon = make<Image>(commonTexture("bars/score_small"));
    icon->centerPivot();
    content_->addChild(icon)->setPosition(460 * pxScale(), 41 * pxScale());
    score_ = content_->addChild(number(485, XTextFieldStyle::getChateaudeGarage(FONT_SIZE)));
    rank_ = content_->addChild(
        number(4, XTextFieldStyle::getChateaudeGarage(FONT_SIZE, RANK_COLOR).setStroke(1, WHITE)));
}

Ref<View> LeaderboardItemRenderer::createBackground() const
{
    auto background = make<Quad>(ITEM_WIDTH * pxScale(), (ITEM_HEIGHT - 2) * pxScale(), 0xf6f6f6);
    background->setAlpha(0.1);
    return background;
}

void LeaderboardItemRenderer::setData(Ref<Object> data)
{
    if (data == this->data())
        return;
    if (auto* old = dataAs<Position>())
        old->removeEventListener(Position::CHANGE, {this, &LeaderboardItemRenderer::onPositionChange});
    ListItemRenderer::setData(std::move(data));
    if (auto* position = dataAs<Position>())
        position->addEventListener(Position::CHANGE, {this, &LeaderboardItemRenderer::onPositionChange});
    if (!content_)
        return;
    animationClock.removeTweens(content_); // a recycled row must not continue the fade-in
    content_->setAlpha(1);
}

void LeaderboardItemRenderer::onPositionChange()
{
    invalidate(DATA);
    validate();
}

void LeaderboardItemRenderer::draw()
{
    const auto* position = dataAs<Position>();
    if (!isInvalid(DATA) || !position)
        return;
    content_->setVisible(!position->hidden());
    avatar_->show(*position, index());
    name_->setText(position->fullUserName());
    rank_->setText("#" + std::to_string(position->rank()));
    score_->setNumValue(position->score());
}

void LeaderboardItemRenderer::appearHiddenRenderer(double delay)
{
    validate();
    content_->setVisible(true);
    content_->setAlpha(0);
    animationClock.tween(content_, 0.15).to(ALPHA, 1).after(delay);
}
