#include "game/features/offers/OfferChestPackRenderer.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/offers/OfferItem.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/XButton.h"
#include "game/ui/widgets/XTextField.h"

namespace {

using Background = OfferPackRenderer::Background;

constexpr Color YELLOW = 0xffdc5c;
constexpr double COMPLETE_DELAY = 0.7;

struct ChestLook {
    const char *texture, *name;
};

/// Premium chests look like super chests.
ChestLook lookOf(int chestType)
{
    switch (chestType) {
    case protocol::GOLD:
        return {"offers/chest_gold", "GOLD CHEST"};
    case protocol::SILVER:
        return {"offers/chest_silver", "SILVER CHEST"};
    case protocol::BRONZE:
        return {"offers/chest_bronze", "BRONZE CHEST"};
    default:
        return {"offers/chest_super", "SUPER CHEST"};
    }
}

void dropInLine(View* line, double fromY, double delay)
{
    const double y = line->y();
    line->setY(fromY);
    line->setScaleY(0);
    animationClock.tween(line, 0.13, Ease::out)
        .to(Y, y + 15 * pxScale())
        .to(SCALE_Y, 1.2)
        .to(ALPHA, 2)
        .after(delay)
        .then(0.2, Ease::outBack)
        .to(Y, y)
        .to(SCALE_Y, 1);
}

}

OfferChestPackRenderer::OfferChestPackRenderer(int chestType, int chestCount, Background backgroundType,
    int bonusRemainCount, bool isComplete, Callback<> onGetChestCallback)
    : chestType_(chestType)
    , chestCount_(chestCount)
    , backgroundType_(backgroundType)
    , bonusRemainCount_(bonusRemainCount)
    , isComplete_(isComplete)
    , onGetChestCallback_(std::move(onGetChestCallback))
{
    const Point size = OfferPackRenderer::sizeOf(Background::BACKGROUND_TALL_SLIM);
    setSizeInternal(size.x, size.y);
}

OfferChestPackRenderer::~OfferChestPackRenderer() = default;

void OfferChestPackRenderer::setIsComplete(bool complete)
{
    if (std::exchange(isComplete_, complete) != complete)
        invalidate(DATA);
}

void OfferChestPackRenderer::initialize()
{
    const double px = pxScale();
    addChild(OfferPackRenderer::createBackground(backgroundType_ == Background::BACKGROUND_SHORT_SLIM
            ? Background::BACKGROUND_TALL_SLIM
            : backgroundType_));
    const bool isStack = chestType_ >= protocol::SUPER && chestCount_ > 1;
    if (isStack) {
        Image* stack = addImage(chestCount_ >= 5 ? "offers/chest_super_5" : "offers/chest_super_3");
        stack->setY((stack->height() - ownHeight()) / 2 + 24 * px);
    }
    chest_ = addImage(lookOf(chestType_).texture);
    chest_->setY(-8 * px);
    if (isStack) {
        XTextField* count =
            addChild(make<XTextField>(0, 0, XTextFieldStyle::getWalrus(56, YELLOW).setStroke(1.4, 0x1d0c30),
                "x" + std::to_string(chestCount_)));
        count->setPosition(-ownWidth() / 2 + 16 * px, 58 * px);
    }
    isComplete_ ? showButton(false) : showLines();

    smoke_ = make<AnimationContainer>(MovieClipAsset::PackBase());
    smoke_->setTouchable(false);
    smoke_->setScale(2.72);
    smoke_->setY(65 * px);
}

void OfferChestPackRenderer::draw()
{
    if (isInvalid(DATA))
        isComplete_ ? showButton(true) : showLines();
}

Image* OfferChestPackRenderer::addImage(std::string_view name)
{
    Image* image = addChild(make<Image>(OfferItem::atlasAsset()->getTexture(name)));
    image->centerPivot();
    return image;
}

void OfferChestPackRenderer::showLines()
{
    if (getButton_)
        std::exchange(getButton_, nullptr)->destroy();
    if (freeLine_)
        return;
    std::string name = lookOf(chestType_).name;
    if (chestCount_ > 1)
        name += "S";
    freeLine_ = addChild(OfferPackRenderer::createLine("FREE", 44, YELLOW));
    freeLine_->setY(ownHeight() / 2 - 61 * pxScale());
    nameLine_ = addChild(OfferPackRenderer::createLine(name, chestCount_ > 1 ? 24 : 26));
    nameLine_->setY(ownHeight() / 2 - 27 * pxScale());
    nameLine_->setAlpha(0);
}

void OfferChestPackRenderer::showButton(bool animated)
{
    if (!getButton_) {
        getButton_ = addChild(make<XButton>(XButtonStyle::GreenButton,
            bonusRemainCount_ > 0 ? "GET! (" + std::to_string(bonusRemainCount_) + ")" : "GET!"));
        getButton_->centerPivot();
        getButton_->setY((ownHeight() - getButton_->height()) / 2 - 12 * pxScale());
        getButton_->addEventListener(TRIGGERED, {this, [this] {
            getButton_->setTouchable(false);
            onGetChestCallback_();
        }});
    }
    if (animated)
        EffectsManager::scaleJumpAppearElastic(getButton_, 1, 0.7, COMPLETE_DELAY + 0.2);
    for (const Ref<XTextField>& line : {std::exchange(freeLine_, nullptr), std::exchange(nameLine_, nullptr)})
        if (line)
            EffectsManager::scaleJumpDisappear(line, 0.3, COMPLETE_DELAY + 0.1, {line, &View::destroy});
}

void OfferChestPackRenderer::tweenAppear(double delay)
{
    const double px = pxScale(), y = chest_->y();
    chest_->setY(-150 * px);
    chest_->setScaleX(0.95);
    chest_->setScaleY(1.07);
    animationClock.tween(chest_, 0.1, Ease::out)
        .to(Y, y)
        .after(delay)
        .then(0.1, Ease::out)
        .to(Y, y + 25 * px)
        .to(SCALE_X, 1.13)
        .to(SCALE_Y, 0.83)
        .onComplete({this, &OfferChestPackRenderer::showSmokeExplosion})
        .then(1, Ease::outElastic)
        .to(Y, y)
        .to(SCALE_X, 1)
        .to(SCALE_Y, 1);
    if (freeLine_) {
        dropInLine(freeLine_, 0, delay + 0.2);
        dropInLine(nameLine_, -20 * px, delay + 0.25);
    }
}

void OfferChestPackRenderer::showSmokeExplosion()
{
    const Ref<AnimationContainer> smoke = std::exchange(smoke_, nullptr);
    if (!smoke)
        return;
    addChild(smoke);
    smoke->addEventListener(COMPLETE, {smoke, &View::destroy});
    smoke->playTimeline("smoke_explosion", true, false, 24);
}
