#include "game/features/inventory/bubbles/SetPurchaseBubbleContent.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/collections/viewParts.h"
#include "game/features/inventory/BuySetHalfCommand.h"
#include "game/features/inventory/InventoryScreen.h"
#include "game/features/inventory/bubbles/Card3DFlipView.h"
#include "game/models/skinning/SkinningData.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/DoubleTitlesButtonContent.h"
#include "game/ui/widgets/ShowNoMoneyPopup.h"
#include "runtime/controls/Button.h"

namespace {

constexpr double BUY_X = 135, BUY_Y = BubbleContentBase::PAGE_HEIGHT - 55, BUY_WIDTH = 204;

}

SetPurchaseBubbleContent::SetPurchaseBubbleContent() : BubbleContentBase(true) { }

SetPurchaseBubbleContent::~SetPurchaseBubbleContent() = default;

const CustomizerSet* SetPurchaseBubbleContent::set() const
{
    return gameManager()->skinningData()->getSetByID(std::uint32_t(card()->setID()));
}

int SetPurchaseBubbleContent::getPrice() const
{
    const CustomizerItemBase* half = card() ? set()->otherHalf(*card()) : nullptr;
    return half ? half->setPrice() : 999;
}

void SetPurchaseBubbleContent::initialize()
{
    BubbleContentBase::initialize();
    const XTextFieldStyle benefit = viewParts::paperStyle(24, 0xfff000, HAlign::left);
    addLabel(this, benefit, {30, 136, 235, 34}, "• UNIQUE  STYLE");
    addLabel(this, benefit, {30, 176, 235, 34}, "• BINGO  ALERT");
    addLabel(this, viewParts::paperStyle(24), {BUY_X - 110, BUY_Y - 73, 220, 34}, "COMPLETE SET:");

    buyFace_ = DoubleTitlesButtonContent::createBuyForCashButtonContent(
        "BUY", commonTexture("store/cash_price_icon"), "1000", 4, BUY_WIDTH * pxScale(), -2, 24, 26);
    buyButton_ = addChild(make<Button>(buyFace_));
    buyButton_->setScaleWhenDown(0.93);
    buyButton_->setHandCursor(true);
    buyButton_->validate();
    buyButton_->centerPivot();
    place(buyButton_, BUY_X, BUY_Y);
    buyButton_->addEventListener(TRIGGERED, {this, &SetPurchaseBubbleContent::onBuy});

    flipView_ = addChild(make<Card3DFlipView>());
    flipView_->alignPivot(HAlign::right, VAlign::bottom);
    place(flipView_, PAGE_WIDTH - 20, PAGE_HEIGHT - 18);
}

void SetPurchaseBubbleContent::commitHeader()
{
    headerLabel()->setText(set()->name);
    rarityLabel()->setTextStyle(XTextFieldStyle::getWalrus(25, 0xffe400).setStroke(1));
    rarityLabel()->setText(card()->name());
}

void SetPurchaseBubbleContent::draw()
{
    BubbleContentBase::draw();
    if (!isInvalid(DATA))
        return;
    flipView_->setItem(card() ? set()->otherHalf(*card()) : nullptr);
    if (!card())
        return;
    buyFace_->label2()->setText(std::to_string(getPrice()));
    buyFace_->align();
}

void SetPurchaseBubbleContent::onBuy()
{
    auto* held = dynamic_cast<CustomizerItemBase*>(card());
    const CustomizerItemBase* half = held ? BuySetHalfCommand::halfForSale(*held) : nullptr;
    if (!half)
        return dispatchEvent(EVENT_BACK);
    if (!BuySetHalfCommand::canAfford(*half)) {
        make<ShowNoMoneyPopup>(ShowNoMoneyPopup::PURPLE, this, Point{ownWidth() / 2, ownHeight() / 2})
            ->execute();
        return;
    }

    make<BuySetHalfCommand>(held)->execute();
    if (auto* screen = DialogsManager::instance()->getDialogByClass<InventoryScreen>())
        screen->setMode(InventoryScreen::modeForType(half->type()).value());
    dispatchEvent(CLOSE, true);
}
