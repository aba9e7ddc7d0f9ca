#include "game/features/collections/PageRewardBubbleContent.h"

#include "game/core/LayoutHelper.h"
#include "game/core/StringUtils.h"
#include "game/features/collections/PageRewardPrizeDisplay.h"
#include "game/features/collections/viewParts.h"
#include "game/features/profile/TrophyRenderer.h"
#include "game/ui/widgets/ImageAssetContainer.h"

using namespace viewParts;

namespace {

std::string bonusText(const protocol::ModificatorMessage* effect)
{
    static constexpr const char* templates[]{
        "+{0}% SCORE", "+{0}% CASH BONUS", "+{0}% XP", "{0}% CARD DISCOUNT"};
    if (!effect || effect->type() < protocol::SCORE_MOD || effect->type() > protocol::DISCOUNT_MOD)
        return "";
    return StringUtils::substitute(templates[effect->type() - protocol::SCORE_MOD], effect->quantity());
}

}

PageRewardBubbleContent::PageRewardBubbleContent()
{
    setSize(471 * pxScale(), 344 * pxScale());
}

void PageRewardBubbleContent::setCollectionPage(CollectionPage* page)
{
    if (page == collectionPage_)
        return;
    collectionPage_ = page;
    invalidate(DATA);
}

void PageRewardBubbleContent::initialize()
{
    using Style = XTextFieldStyle;
    addHeaderPlate(this, {15, 13, 446, 102});
    addLabel(this, Style::getWalrus(36).setShadow(1.5), {15, 21, 446, 50}, "COLLECTION BONUS");
    pageNameLabel_ = addLabel(this, Style::getWalrus(28, 0xaf5555), {15, 69, 446, 38});
    addLabel(this, paperStyle(32, 0xf6ff00), {30, 130, 180, 46}, "REWARD");

    cashPrize_ = addChild(make<PageRewardPrizeDisplay>(PageRewardPrizeDisplay::Kind::cash, -4));
    place(cashPrize_, 66, 220);
    cashPrize_->show(0, 0);
    powerupsPrize_ = addChild(make<PageRewardPrizeDisplay>(PageRewardPrizeDisplay::Kind::powerups));
    place(powerupsPrize_, 66, 297);
    powerupsPrize_->show(0, 0);

    trophyImage_ = addChild(make<ImageAssetContainer>());
    trophyImage_->setPivot(HAlign::center, VAlign::center);
    trophyImage_->setImageSize(TrophyRenderer::IMAGE_WIDTH, TrophyRenderer::IMAGE_HEIGHT);
    place(trophyImage_, 350, 190);
    permanentBonusLabel_ = addLabel(this, Style::getWalrus(28, 0x5487c0), {232, 294, 228, 40});
}

void PageRewardBubbleContent::draw()
{
    if (!isInvalid(DATA) || !collectionPage_)
        return;
    cashPrize_->setValue(int(collectionPage_->getCashReward()));
    powerupsPrize_->setValue(int(collectionPage_->getPowerupReward()));
    permanentBonusLabel_->setText(bonusText(collectionPage_->getPermanentEffect()));
    pageNameLabel_->setText(collectionPage_->name());
    trophyImage_->setSource(Ref(collectionPage_->trophyImage()));
}
