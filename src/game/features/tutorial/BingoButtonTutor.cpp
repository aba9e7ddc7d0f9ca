#include "game/features/tutorial/BingoButtonTutor.h"

#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/ui/widgets/FadeQuad.h"
#include "game/ui/widgets/XButton.h"

namespace {

constexpr double HINT_DELAY = 3;
constexpr int TOUCH_LOCK = 2000; // milliseconds

}

void BingoButtonTutor::onDaub()
{
    if (!showCall_ && !gameManager()->tutorialManager()->tutorialFirstLevelPassed()
        && !card_->checkIsBingo().empty())
        showCall_ = animationClock.delayedCall(HINT_DELAY, {this, &BingoButtonTutor::show});
}

void BingoButtonTutor::show()
{
    GameUI* gameUI = GameUI::current();
    if (!gameUI)
        return;
    shown_ = true;
    View* layer = gameUI->topLayer();
    layer->setTouchable(true);
    FadeQuad::show(layer, 0.2, 0.8, true, {this, &BingoButtonTutor::hide}, TOUCH_LOCK);

    XButton* button = card_->bingoButton();
    const double scale = card_->scale();
    const Point position = card_->container()->localToGlobal({button->x(), button->y()});
    layer->addChild(Ref(button));
    button->setPosition(position.x, position.y);
    card_->pulseBingoButton(scale);
    gameManager()->tutorialManager()->showHand(layer,
        position.x - button->bounds().width / 2 * scale + 15 * scale * pxScale(), position.y, 0.5, 0, scale,
        scale);
}

void BingoButtonTutor::onResize()
{
    if (shown_)
        hide();
}

void BingoButtonTutor::hide()
{
    animationClock.cancel(showCall_);
    if (!std::exchange(shown_, false))
        return;
    GameUI::current()->topLayer()->setTouchable(false);
    FadeQuad::hide();
    gameManager()->tutorialManager()->hideHand();
    card_->takeBingoButtonBack();
}
