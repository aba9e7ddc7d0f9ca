#include "game/features/tutorial/BingoButtonTutor.h"

#include "game/core/LayoutHelper.h"
#include "game/features/round/GameUI.h"
#include "game/features/round/card/GameCard.h"
#include "game/features/tutorial/TutorialManager.h"
#include "game/ui/widgets/FadeQuad.h"
#include "game/ui/widgets/XButton.h"

namespace {

constexpr double TIME_TO_FIND_IT = 3;
constexpr int TOUCH_LOCK = 2000; // milliseconds

}

void BingoButtonTutor::onDaub()
{
    if (!showing_ && !gameManager()->tutorialManager()->tutorialFirstLevelPassed()
        && !card_->checkIsBingo().empty())
        showing_ = animationClock.delayedCall(TIME_TO_FIND_IT, {this, &BingoButtonTutor::show});
}

void BingoButtonTutor::show()
{
    GameUI* gameUI = card_->gameUI();
    if (!gameUI)
        return;
    shown_ = true;
    View* layer = gameUI->topLayer();
    layer->setTouchable(true);
    FadeQuad::show(layer, 0.2, 0.8, true, {this, &BingoButtonTutor::hide}, TOUCH_LOCK);

    XButton* button = card_->bingoButton();
    const double scale = card_->scale();
    const Point place = card_->container()->localToGlobal({button->x(), button->y()});
    layer->addChild(Ref(button));
    button->setPosition(place.x, place.y);
    card_->pulseBingoButton(scale);
    gameManager()->tutorialManager()->showHand(layer,
        place.x - button->bounds().width / 2 * scale + 15 * scale * pxScale(), place.y, 0.5, 0, scale, scale);
}

void BingoButtonTutor::hide()
{
    animationClock.cancel(showing_);
    if (!std::exchange(shown_, false))
        return;
    card_->gameUI()->topLayer()->setTouchable(false);
    FadeQuad::hide();
    gameManager()->tutorialManager()->hideHand();
    card_->takeBingoButtonBack();
}
