#include "game/features/slots/SlotsPayoutsDialog.h"

#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/features/slots/PayoutsBlock.h"
#include "game/ui/effects/EffectsManager.h"
#include "game/ui/widgets/StarTitle.h"

namespace {

constexpr double TITLE_Y = 44; // of its centre
constexpr double BLOCKS_Y = 70;
constexpr double BLOCK_MARGIN = 8;

}

SlotsPayoutsDialog::SlotsPayoutsDialog() = default;

SlotsPayoutsDialog::~SlotsPayoutsDialog() = default;

void SlotsPayoutsDialog::initialize()
{
    MiniGameDialogBase::initialize();
    const SlotsModel* model = gameManager()->slotsModel();
    cashBlock_ = blocks_->addChild(make<PayoutsBlock>(0xdc8fff, 0xf271ff, "MULTIPLIER"));
    cashBlock_->setContent(model->cashPayoutsData(), model->freeSpinsMinMax());
    itemsBlock_ = blocks_->addChild(make<PayoutsBlock>(0x8ff3ff, 0x71d9ff, "QUANTITY"));
    itemsBlock_->setContent(model->itemsPayoutsData(), model->freeSpinsMinMax());
    addChild(blocks_);

    constexpr int gap = 8, starsShiftY = -4;
    title_ = addChild(make<StarTitle>("PAYOUTS", XTextFieldStyle::getWalrus(48), gap, 0, starsShiftY));
    title_->centerPivot();
    addChild(Ref(closeButton()));
}

void SlotsPayoutsDialog::resize()
{
    MiniGameDialogBase::resize();
    const double px = pxScale();
    title_->setPosition(ownWidth() / 2, TITLE_Y * px);
    closeButton()->setY(title_->y());
    const double width = ownWidth() / 2 - BLOCK_MARGIN * px, height = ownHeight() - BLOCKS_Y * px;
    cashBlock_->setPosition(BLOCK_MARGIN * px, BLOCKS_Y * px);
    cashBlock_->resize(width, height);
    itemsBlock_->setPosition(ownWidth() / 2, BLOCKS_Y * px);
    itemsBlock_->resize(width, height);
}

void SlotsPayoutsDialog::appear()
{
    SoundManager::instance()->playSfx(SoundAsset::RoundResultsPopup());
    slideBackdropIn(0.22);
    EffectsManager::scaleJumpAppearElastic(closeButton(), 1, 0.6, 0.4);
    blocks_->setY(stageArea().y - ownHeight());
    animationClock.tween(blocks_, 0.4, Ease::outBack).to(Y, 0);
    animationClock.tween(title_, 0.23, Ease::outBack).to(Y, title_->y()).after(0.2);
    title_->setY(stageArea().y - title_->height());
}

void SlotsPayoutsDialog::close()
{
    if (!startHiding())
        return;
    const Rect area = stageArea();
    for (View* part : std::initializer_list<View*>{backdrop(), blocks_, title_})
        animationClock.removeTweens(part);
    animationClock.tween(backdrop(), 0.2).to(PIVOT_Y, area.height).after(0.05);
    EffectsManager::scaleJumpDisappear(closeButton(), 0.2);
    animationClock.tween(blocks_, 0.2).to(Y, area.y - ownHeight());
    animationClock.tween(title_, 0.15).to(SCALE_X, 0.8).to(SCALE_Y, 1.1).to(Y, area.y - title_->height());
    animationClock.delayedCall(0.5, {this, [this] {
        cashBlock_->clean();
        itemsBlock_->clean();
        destroy();
    }});
}
