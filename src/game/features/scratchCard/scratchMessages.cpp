#include "game/features/scratchCard/scratchMessages.h"

#include "game/Constants.h"
#include "game/features/scratchCard/scratchCardLook.h"
#include "runtime/core/Clock.h"

namespace {

constexpr int WITHOUT_END = Tween<View>::WITHOUT_END;
constexpr double KITTEN_LIFT = 24; // design pixels from the middle of the text to the kitten's feet

}

ScratchMessage::ScratchMessage(double width, double height, std::string text, int fontSize)
    : label_(make<XTextField>(width, height, scratchCard::outlined(fontSize), std::move(text)))
{
    setSize(width, height);
    label_->setShrinkToFit(false);
    label_->setPivot(width / 2, height / 2);
    addChild(label_)->setPosition(width / 2, height / 2);
}

TutorialMessage::TutorialMessage(double width, double height)
    : ScratchMessage(width, height, "SCRATCH & MATCH 3\nTO WIN", 46)
{
}

void TutorialMessage::stageChanged(bool shown)
{
    ScratchMessage::stageChanged(shown);
    animationClock.removeTweens(label());
    if (!shown)
        return;
    label()->setAlpha(0.2);
    animationClock.tween(label(), 0.4, Ease::inOut).to(ALPHA, 1).swing(WITHOUT_END);
}

TryAgainMessage::TryAgainMessage(double width, double height)
    : ScratchMessage(width, height, "TRY AGAIN!", 74)
    , kitten_(make<Image>(scratchCard::texture("try_again_kitten")))
{
    kitten_->alignPivot(HAlign::center, VAlign::bottom);
    kitten_->setPosition(width / 2, height / 2 - KITTEN_LIFT * pxScale());
    addChildAt(kitten_, 0);
}

void TryAgainMessage::animate()
{
    stop();
    label()->setAlpha(0);
    label()->setScale(0);
    animationClock.tween(label(), 0.1).to(ALPHA, 1);
    animationClock.tween(label(), 0.4, Ease::outElastic)
        .to(SCALE, 1)
        .then(0.3, Ease::inOut)
        .to(ALPHA, 0.2)
        .swing(WITHOUT_END);
    kitten_->setAlpha(0);
    kitten_->setScale(0.9);
    animationClock.tween(kitten_, 0.2, Ease::out).to(ALPHA, 1).to(SCALE, 1).after(0.1);
}

void TryAgainMessage::stop()
{
    animationClock.removeTweens(label());
    animationClock.removeTweens(kitten_);
}

InvitationMessage::InvitationMessage(double width, double height)
    : ScratchMessage(width, height, Constants::SCRATCH_CARD_INVITATION)
{
}

PromptMessage::PromptMessage(double width, double height)
    : ScratchMessage(width, height, Constants::SCRATCH_CARD_PROMPT)
{
}
