#include "game/features/chests/FreeChestHint.h"

#include "game/core/LayoutHelper.h"
#include "game/features/chests/ChestPartsView.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/ui/widgets/FadeQuad.h"

FreeChestHint::FreeChestHint(
    View* gameScreen, View* chestIcon, int chestType, Callback<> onDismissed, Callback<> onChestPressed)
    : chestIcon_(chestIcon)
    , copy_(make<ChestPartsView>(chestType, 0.78, ChestPartsView::InitState::shown, 0, -14 * pxScale()))
    , onChestPressed_(std::move(onChestPressed))
{
    FadeQuad::show(gameScreen, 0.2, 0.8, true, std::move(onDismissed), 1000);
    chestIcon->setVisible(false);

    const View* slot = chestIcon->parent();
    const Point at = slot->planeTo(gameScreen)(Point{chestIcon->x(), chestIcon->y()});
    copy_->setPosition(at.x, at.y);
    copy_->setScale(slot->scale());
    copy_->setHandCursor(true);
    copy_->addEventListener(View::TOUCH, {this, &FreeChestHint::onCopyTouched});
    gameScreen->addChild(copy_);
    gameManager()->tutorialManager()->showHand(
        gameScreen, at.x + 75 * pxScale() * slot->scale(), at.y, 0.5, 0, -1, 1);
}

void FreeChestHint::hide()
{
    FadeQuad::hide();
    gameManager()->tutorialManager()->hideHand();
    chestIcon_->setVisible(true);
    copy_->destroy();
}

void FreeChestHint::onCopyTouched(Event& event)
{
    event.stopPropagation();
    if (event.data<Touches>().on(copy_, TouchPhase::began))
        onChestPressed_();
}
