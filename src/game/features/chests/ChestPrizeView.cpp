#include "game/features/chests/ChestPrizeView.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/features/chests/ChestDustIndicator.h"
#include "game/features/chests/ChestGoodView.h"
#include "game/models/Player.h"
#include "game/models/collections/Collection.h"
#include "game/models/collections/CollectionItem.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/skinning/CustomizerItemBase.h"
#include "game/ui/UIConstructor.h"
#include "game/ui/designPixels.h"
#include "game/ui/effects/ParticleExplosion.h"
#include "runtime/core/angle.h"

namespace {

// Design pixels
constexpr int CARD_START_X = 500, CARD_START_Y = 227;
constexpr int COLUMN_LEFT = 785, COLUMN_TOP = 97;
constexpr int DESCRIPTIONS_TWEEN_X = 80;

constexpr double CARD_START_ROTATION = radians(-47);

constexpr XTextFieldStyle RARITY_STYLE = XTextFieldStyle::getWalrus(62, 0x98fffe, HAlign::left).setStroke();
constexpr XTextFieldStyle PLATE_STYLE = XTextFieldStyle::getWalrus(33).setShadow();

Ref<Image> centeredImage(std::string_view name, double x, double y)
{
    auto image = UIConstructor::icon(name);
    image->centerPivot();
    image->setPosition(x, y);
    return image;
}

const XTextFieldStyle& titleTextStyle(const ChestPowerupPack& pack)
{
    if (pack.rarity == Powerup::RARITY_NORMAL)
        return XTextFieldStyle::ChestCardTitleGreen;
    if (pack.rarity == Powerup::RARITY_MAGIC)
        return XTextFieldStyle::ChestCardTitleBlue;
    if (pack.rarity == Powerup::RARITY_RARE)
        return XTextFieldStyle::ChestCardTitleOrange;
    return XTextFieldStyle::ChestCardTitleWhite;
}

/// The icon of one kind of power-up, with its count on a badge.
class PowerUpView : public View {
public:
    PowerUpView(std::string_view powerup, std::int32_t count)
    {
        const Image* icon = addChild(centeredImage(Powerup::getTexture(powerup), 0, 0));
        const Image* badge = addChild(centeredImage(
            "dialogs/red_circle_white_outline", icon->width() / 2 - px(5), icon->height() / 2 - px(12)));
        XTextField* label =
            addChild(make<XTextField>(px(52), px(33), XTextFieldStyle::getWalrus(26), std::to_string(count)));
        label->centerPivot();
        label->setPosition(badge->x() - px(1), badge->y() + px(2));
    }
};

AwardCard unknownCard()
{
    return {commonTexture("cards/gold_bg"), "cards/card_glow_cian", ""};
}

Tween<View>& slideIn(View* view, double columnOffset, double delay)
{
    view->setX(px(COLUMN_LEFT + columnOffset + DESCRIPTIONS_TWEEN_X));
    return animationClock.tween(view, 0.2, Ease::outBack)
        .to(X, px(COLUMN_LEFT + columnOffset))
        .to(ALPHA, 1)
        .after(delay);
}

void slideOut(View* view, double delay)
{
    animationClock.tween(view, 0.2, Ease::inBack)
        .to(X, view->x() + px(DESCRIPTIONS_TWEEN_X))
        .to(ALPHA, 0)
        .after(delay);
}

}

AwardCard ChestPrizeView::cardFor(const ChestPrize& prize)
{
    if (const auto* commodity = std::get_if<protocol::CommodityItemMessage>(&prize))
        return commodity->type() == protocol::CASH ? AwardCard::resource("cards/cash", commodity->quantity())
                                                   : unknownCard();
    if (const auto* pack = std::get_if<ChestPowerupPack>(&prize))
        return AwardCard::resource(pack->cardTexture(), pack->totalQuantity);
    if (const auto* card = std::get_if<Ref<CollectionItem>>(&prize))
        return AwardCard::collectible(card->get());
    if (const auto* customizer = std::get_if<Ref<CustomizerItemBase>>(&prize))
        return AwardCard::collectible(customizer->get());
    return unknownCard();
}

ChestPrizeView::ChestPrizeView(const ChestData* chest)
    : chest_(chest)
    , cashTotal_(Player::current() ? Player::current()->cashCount() : 0)
    , powerupsTotal_(gameManager()->powerupModel()->powerupsTotal())
{
    setTouchable(false);
    puffImage_ = addChild(centeredImage("effects/puff_ball", px(336), px(335)));
    puffImage_->setAlpha(0);
    createCounter();
    createShine();
    awardImage_ = addChild(make<AwardImageAssetContainer>());
    awardImage_->setPosition(px(CARD_START_X), px(CARD_START_Y));
    awardImage_->setScale(0);
    awardImage_->setRotation(CARD_START_ROTATION);
    createTexts();
}

ChestPrizeView::~ChestPrizeView() = default;

void ChestPrizeView::createCounter()
{
    cardsIcon_ =
        addChild(centeredImage("icons/cards_empty", px(chest_->isSuperTypeAssets() ? 474 : 447), px(351)));
    cardsIcon_->setScaleY(0);
    cardsLabel_ = addChild(make<XTextField>(px(70), px(75), XTextFieldStyle::ChestOpenCardCountNormal));
    cardsLabel_->centerPivot();
    cardsLabel_->setPosition(cardsIcon_->x() + px(9), cardsIcon_->y() - px(2));
    cardsLabel_->setScaleY(0);
}

void ChestPrizeView::createShine()
{
    const bool super = chest_->isSuperTypeAssets();
    shineImage_ = addChild(centeredImage(super ? "effects/rays_0" : "effects/shine_rays", px(633), px(240)));
    if (!super)
        shineImage_->setPivot(px(99), px(96));
    shineImage_->setTint(0x66ffcd);
    shineImage_->setBlend(Blend::add);
    shineImage_->setScale(0);

    particleEffect_ = addChild(make<ParticleExplosion>(
        AtlasAsset::CommonAtlas(), "effects/puff_ball", std::vector<Color>{0x98fffe}));
    particleEffect_->setPosition(px(643), px(240));
    particleEffect_->setProperties({.maxEmitterRadius = int(px(130)),
        .speed = 2.8,
        .scaleSpeed = -0.012,
        .rotationSpeed = 0,
        .randomMultiplier = 0.3});
    particleEffect_->setFineProperties({.startScale = 0.5,
        .startScaleRandomMultiplier = 0.4,
        .fastParticlesRatio = 0.1,
        .fastRandomMultiplier = 2,
        .fastRotationRatio = 0,
        .fastRotationMultiplier = 0});
    particleEffect_->setDirectionAngleProperties({.speed = 0.03, .amplitude = 18});
}

void ChestPrizeView::createTexts()
{
    const auto addLine = [this](int width, int height, const XTextFieldStyle& style, int y) {
        XTextField* line = addChild(make<XTextField>(px(width), px(height), style));
        line->setShrinkToFit(true);
        line->setPosition(px(COLUMN_LEFT + DESCRIPTIONS_TWEEN_X), px(COLUMN_TOP + y));
        line->setAlpha(0);
        return line;
    };
    titleLabel_ = addLine(300, 65, RARITY_STYLE, 38);
    typeTitleLabel_ = addLine(500, 44, XTextFieldStyle::ChestCardTypeWhite, 98);
    descriptionTitle_ =
        addLine(500, 30, XTextFieldStyle::getWalrus(24, WHITE, HAlign::left).setStroke(), 138);

    resourceProgressView_ = make<ChestGoodView>(AtlasAsset::CommonAtlas(), "bars/base_glow", std::nullopt, 0,
        "bars/cash", PLATE_STYLE, ChestGoodView::TWEEN_TYPE_VALUE, "");
    dustView_ = make<ChestDustIndicator>();
    dustView_->setProperties(24, 3);
    for (View* plate : std::initializer_list<View*>{resourceProgressView_, dustView_}) {
        addChild(plate)->setPosition(px(COLUMN_LEFT + 8 + DESCRIPTIONS_TWEEN_X), px(COLUMN_TOP + 209));
        plate->setVisible(false);
        plate->setAlpha(0);
    }
}

// The card

void ChestPrizeView::showFirstCard(double shift)
{
    showPuffTween(0.3 + shift);
    flyCard(animationClock.tween(awardImage_, 0.001).after(0.47 + shift), 0);
}

void ChestPrizeView::flyCard(Tween<AwardImageAssetContainer>& start, std::size_t index)
{
    const auto pose = [](auto& tween, double degrees, double scaleX, double scaleY, int x, int y) -> auto& {
        return tween.to(ROTATION, radians(degrees))
            .to(SCALE_X, scaleX)
            .to(SCALE_Y, scaleY)
            .to(X, px(x))
            .to(Y, px(y));
    };
    start.onStart(
        {this, [this, index] { awardImage_->setTexture(cardFor(chest_->prizes()[index]).source); }});
    pose(start, -47, 0.32, 0.32, CARD_START_X, CARD_START_Y);
    auto& rise = pose(start.then(0.25, Ease::out), 16, 0.86, 1.03, 658, 250);
    auto& swingBack = pose(rise.then(0.13, Ease::in), -4, 1.02, 0.92, 618, 243);
    pose(swingBack.then(0.18, Ease::outBack), 0, 1, 1, CARD_FINISH_X, CARD_FINISH_Y);
}

void ChestPrizeView::showPuffTween(double delay)
{
    puffImage_->setPosition(px(336), px(335));
    puffImage_->setScale(1.2);
    puffImage_->setAlpha(0);
    animationClock.tween(puffImage_, 0.34)
        .bent(X, px(410), px(CARD_FINISH_X))
        .bent(Y, px(162), px(CARD_FINISH_Y))
        .to(ALPHA, 20) // opaque almost immediately
        .to(SCALE, 5)
        .after(delay)
        .then(2.01)
        .to(ALPHA, 0);
}

// Showing a prize

void ChestPrizeView::showItem(std::size_t index, Callback<> onShown)
{
    for (const auto& view : std::exchange(powerupViews_, {}))
        view->destroy();
    std::visit([this](const auto& prize) { describe(prize); }, chest_->prizes()[index]);
    particlesCall_ = animationClock.delayedCall(0.3, {this, [this] { particleEffect_->play(0, 30); }});
    showCounter(chest_->prizes().size() - index - 1);
    showShine();
    slideTextsIn(std::move(onShown));
    if (chest_->isSuperTypeAssets())
        showRareAnimation(true);
}

void ChestPrizeView::showCounter(std::size_t prizesLeft)
{
    cardsLabel_->setTextStyle(prizesLeft < 10 ? XTextFieldStyle::ChestOpenCardCountNormal
                                              : XTextFieldStyle::ChestOpenCardCountSmall);
    cardsLabel_->setText(std::to_string(prizesLeft));
    for (View* part : std::initializer_list<View*>{cardsIcon_, cardsLabel_}) {
        animationClock.removeTweens(part);
        animationClock.tween(part, 0.3, Ease::outBack).to(SCALE_Y, 1);
    }
}

void ChestPrizeView::describe(std::monostate)
{
    constexpr const char* text = "UNKNOWN ITEM";
    setTexts(titleLabel_->textStyle(), text, text, text);
    resourceProgressView_->setVisible(false);
}

void ChestPrizeView::describe(const protocol::CommodityItemMessage& commodity)
{
    const std::string quantity = std::to_string(commodity.quantity());
    if (commodity.type() == protocol::CASH) {
        setTexts(XTextFieldStyle::ChestCardTitlePurple, "+" + quantity, "CASH", "RESOURCE CARD");
        return showResourceTotal("bars/cash", cashTotal_ += commodity.quantity());
    }
    setTexts(titleLabel_->textStyle(), "UNKNOWN COMMODITY TYPE ITEM",
        "TYPE: " + std::to_string(commodity.type()), "COUNT: " + quantity);
    resourceProgressView_->setVisible(true);
    dustView_->setVisible(false);
}

void ChestPrizeView::describe(const ChestPowerupPack& pack)
{
    setTexts(titleTextStyle(pack), "+" + std::to_string(pack.totalQuantity),
        pack.totalQuantity <= 1 ? "POWER-UP" : "POWER-UPS", "RESOURCE CARD");
    showResourceTotal("bars/energy", powerupsTotal_ += pack.totalQuantity);
    showPowerupsItems(pack);
}

void ChestPrizeView::describe(const Ref<CollectionItem>& card)
{
    setTexts(RARITY_STYLE, card->rarityString(), card->name(),
        card->collection() ? card->collection()->name() : "");
    showDustValue(card->dustGain() * std::max(1, card->duplicates()));
}

void ChestPrizeView::describe(const Ref<CustomizerItemBase>& customizer)
{
    setTexts(RARITY_STYLE, customizer->rarityString(), customizer->name(), customizer->getTypeLabel());
    showDustValue(customizer->dustGain() * customizer->quantity());
}

void ChestPrizeView::setTexts(
    const XTextFieldStyle& titleStyle, std::string title, std::string type, std::string description)
{
    titleLabel_->setTextStyle(titleStyle);
    titleLabel_->setText(std::move(title));
    typeTitleLabel_->setText(std::move(type));
    descriptionTitle_->setText(std::move(description));
}

void ChestPrizeView::showResourceTotal(std::string_view icon, std::int64_t total)
{
    resourceProgressView_->reInit(
        AtlasAsset::CommonAtlas(), "bars/base_glow", icon, PLATE_STYLE, ChestGoodView::TWEEN_TYPE_VALUE);
    resourceProgressView_->setProperties(-5, -2, 36, 3);
    resourceProgressView_->setValue(std::to_string(total));
    resourceProgressView_->setVisible(true);
    dustView_->setVisible(false);
}

void ChestPrizeView::showDustValue(double dust)
{
    dustView_->setNumberValue(dust);
    dustView_->setVisible(true);
    resourceProgressView_->setVisible(false);
}

ChestValuePlate* ChestPrizeView::visiblePlate() const
{
    if (resourceProgressView_->visible())
        return resourceProgressView_;
    return dustView_;
}

// The icons appear one after another, from right to left.
void ChestPrizeView::showPowerupsItems(const ChestPowerupPack& pack)
{
    double x = px(CARD_FINISH_X), delay = 0.2 + 0.1 * double(pack.powerupData.size());
    for (const auto& [name, count] : pack.powerupData) {
        View* view = addChild(make<PowerUpView>(name, count));
        view->setPosition(x - px(150), px(CARD_FINISH_Y + 240));
        view->setAlpha(0);
        delay -= 0.1;
        animationClock.tween(view, 0.25, Ease::out).to(X, x).to(ALPHA, 2).after(delay);
        powerupViews_.emplace_back(view);
        x += px(180);
    }
}

void ChestPrizeView::slideTextsIn(Callback<> onShown)
{
    slideIn(titleLabel_, -1, 0.1);
    slideIn(typeTitleLabel_, 0, 0.13);
    slideIn(descriptionTitle_, 2, 0.16).onComplete(std::move(onShown));
    ChestValuePlate* plate = visiblePlate();
    slideIn(plate, resourceProgressView_->visible() ? 8 : 3, 0.19);
    plate->setX(px(COLUMN_LEFT + 8 + DESCRIPTIONS_TWEEN_X)); // both plates start from here
    plate->show(0.3);
}

void ChestPrizeView::showShine()
{
    const double angle = shineImage_->rotation() + 5;
    animationClock.tween(shineImage_, 0.2, Ease::outBack)
        .to(SCALE, chest_->isSuperTypeAssets() ? 2 : 2.7)
        .onComplete({this, [this, angle] { cycleRotateShineImage(angle); }});
}

void ChestPrizeView::cycleRotateShineImage(double angle)
{
    animationClock.tween(shineImage_, 8)
        .to(ROTATION, shineImage_->rotation() + angle)
        .onComplete({this, [this, angle] { cycleRotateShineImage(angle); }});
}

void ChestPrizeView::showRareAnimation(bool on)
{
    if (on && !rareAnimationMagicFx_) {
        rareAnimationMagicFx_ = make<AnimationContainer>(MovieClipAsset::PackCommon());
        rareAnimationMagicFx_->setScale(0);
        addChildAbove(rareAnimationMagicFx_, particleEffect_);
        rareAnimationMagicSlash_ = addChild(make<AnimationContainer>(MovieClipAsset::PackCommon()));
        rareAnimationMagicSlash_->setBlend(Blend::add);
    }
    if (!rareAnimationMagicFx_)
        return;
    if (on) {
        rareAnimationMagicFx_->playTimeline("magic_fx", true, true);
        rareAnimationMagicSlash_->playTimeline("magic_slash", true);
        rareAnimationMagicSlash_->setScale(5);
    }
    for (const auto& animation : {rareAnimationMagicFx_, rareAnimationMagicSlash_}) {
        animation->setPosition(px(CARD_FINISH_X), px(CARD_FINISH_Y));
        animationClock.tween(animation, 0.05).to(SCALE, on ? 4 : 0);
    }
}

// Hiding a prize

void ChestPrizeView::hideItem(std::optional<std::size_t> nextIndex)
{
    // A card that was never shown must not flash up on its way out.
    const double swell = awardImage_->scale() > 0 ? 1.1 : 0;
    auto& cardGone = animationClock.tween(awardImage_, 0.1)
                         .to(ROTATION, radians(-4))
                         .to(SCALE, swell)
                         .then(0.15, Ease::in)
                         .to(ROTATION, radians(4))
                         .to(SCALE, 0);
    if (nextIndex) {
        showPuffTween(0.3);
        flyCard(cardGone.then(0.001).after(0.22), *nextIndex);
    }

    animationClock.removeTweens(shineImage_);
    animationClock.tween(shineImage_, 0.2, Ease::in).to(SCALE, 0).after(0.1);
    slideOut(titleLabel_, 0.1);
    slideOut(typeTitleLabel_, 0.13);
    slideOut(descriptionTitle_, 0.16);
    slideOut(visiblePlate(), 0.19);
    animationClock.tween(cardsIcon_, 0.3, Ease::inBack).to(SCALE_Y, 0).after(0.3);
    animationClock.tween(cardsLabel_, 0.3, Ease::inBack).to(SCALE_Y, 0).after(0.3);
    resourceProgressView_->hide(0.22);
    dustView_->hide(0.22);
    particleEffect_->stop();
    showRareAnimation(false);

    double delay = 0;
    for (const auto& view : powerupViews_) {
        animationClock.removeTweens(view);
        animationClock.tween(view, 0.15, Ease::in)
            .to(X, view->x() + px(150))
            .to(ALPHA, 0)
            .after(delay)
            .onComplete({view, &View::removeFromParent});
        delay += 0.1;
    }
    SoundManager::instance()->playSfx(SoundAsset::OpenChestChestReopen());
}

void ChestPrizeView::removeTweens()
{
    animationClock.cancel(particlesCall_);
    for (const View* part : std::initializer_list<const View*>{shineImage_, puffImage_, titleLabel_,
             typeTitleLabel_, descriptionTitle_, resourceProgressView_, dustView_, awardImage_,
             rareAnimationMagicFx_, rareAnimationMagicSlash_})
        if (part)
            animationClock.removeTweens(part);
    puffImage_->setAlpha(0);
    resourceProgressView_->hide(0, true);
    dustView_->hide(0, true);
}
