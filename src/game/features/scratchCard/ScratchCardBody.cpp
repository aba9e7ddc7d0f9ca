/*
 * Takes a card from purchase to result. startGame() leads to beginScratching(), which fills the
 * grid and enables the foil. Once the foil reports that it is cleared, onFoilCleared() credits the
 * win and fades the foil out, and presentWin() or presentLoss() then plays the result, restores
 * the foil and ends the game. The steps of that last part are kept in pendingSteps_ so that the
 * next card can cancel them.
 */
#include "game/features/scratchCard/ScratchCardBody.h"

#include "game/audio/SoundManager.h"
#include "game/features/scratchCard/CollectScratchCardWin.h"
#include "game/features/scratchCard/scratchCardLook.h"
#include "game/platform/SharedObjectManager.h"

namespace {

constexpr const char* PROMPT_COUNT_KEY = "scratchCardPromptShown";
constexpr double GRID_INSET = 6; // design pixels
constexpr double FOIL_FADE_OUT = 0.5, RESULT_VOLUME = 0.55;

void playResultSound(SoundAsset* sound)
{
    SoundManager::instance()->playSfx(sound, 0, 0, RESULT_VOLUME);
}

}

ScratchCardBody::ScratchCardBody(Texture scratchOffTexture)
    : foil_(make<ScratchLayer>(std::move(scratchOffTexture)))
{
    const Image* background = addChild(make<Image>(scratchCard::texture("scratch_background")));
    setSize(background->width(), background->height());

    const double inset = GRID_INSET * pxScale();
    grid_ = addChild(make<ItemLayer>(ownWidth() - 2 * inset, ownHeight() - 2 * inset));
    grid_->setPosition(inset, inset);

    addChild(foil_)->setIsEnabled(false);
    foil_->addEventListener(TRIGGERED, {messages_, &scratchCard::MessageContainer::hideTutorial});
    foil_->addEventListener(TOUCH, {this, &ScratchCardBody::onFoilTouch});

    addChild(messages_)->setSize(ownWidth(), ownHeight());
    messages_->showTutorial();
}

// Runs before the touch bubbles to the stage, where the foil listens, so the touch that buys a card also scratches it.
void ScratchCardBody::onFoilTouch(const Touches& touches)
{
    if (const Touch* touch = touches.on(foil_, TouchPhase::began))
        dispatchEvent(FOIL_TRIGGERED, touch->position);
}

void ScratchCardBody::startGame(ScratchResult* result)
{
    result_ = result;
    // Steps left from the previous card would restore the foil and dispatch FINISHED in the middle
    // of the new game.
    for (const ClockId step : std::exchange(pendingSteps_, {}))
        animationClock.cancel(step);
    // The state stays stateInProgress after a card ends, so a further card takes the fade below.
    // The first card, or one after an invitation, starts at once.
    if (state_ != State::stateInProgress)
        return beginScratching();
    // The foil must cover the grid before the new amounts are set, or the player would see them.
    isStarting_ = true;
    restoreFoil().onComplete({this, &ScratchCardBody::beginScratching});
}

void ScratchCardBody::beginScratching()
{
    isStarting_ = false;
    // autoScratch() and finishScratch() can get here while the foil is still fading in. Without
    // this, the end of that fade would start the same card again.
    animationClock.removeTweens(foil_);
    foil_->setAlpha(1);
    state_ = State::stateInProgress;
    grid_->setScratchResult(result_);
    foil_->addEventListener(ScratchLayer::FINISHED, {this, &ScratchCardBody::onFoilCleared});
    foil_->setIsEnabled(true);
    if (noTutorial_)
        messages_->hideAllMessages();
    else
        messages_->showTutorial();
}

void ScratchCardBody::autoScratch()
{
    foil_->reset();
    beginScratching();
    foil_->autoScratch();
    // These two steps must follow beginScratching(), which may show the tutorial and enables the
    // foil.
    messages_->hideAllMessages();
    foil_->setIsEnabled(false);
}

void ScratchCardBody::finishScratch()
{
    // During the fade-in the grid still holds the previous card, so the new one must be set before
    // the foil is cleared.
    if (isStarting_)
        beginScratching();
    foil_->finishAutoScratch();
}

void ScratchCardBody::onFoilCleared()
{
    foil_->removeEventListener(ScratchLayer::FINISHED, {this, &ScratchCardBody::onFoilCleared});
    // The win is credited before the animations, so a new game that cancels them does not lose it.
    // The delay keeps the cash bar still until the foil has faded out.
    make<CollectScratchCardWin>(result_, FOIL_FADE_OUT)->execute();
    animationClock.tween(foil_, FOIL_FADE_OUT).to(ALPHA, 0).onComplete({this, [this] {
        foil_->setIsEnabled(false);
        if (result_->isWin())
            presentWin();
        else
            presentLoss();
    }});
    dispatchEvent(SCRATCH_FINISHED);
}

void ScratchCardBody::presentLoss()
{
    playResultSound(SoundAsset::SfxScratchCardTryAgain());
    schedule(0.1, {this, [this] {
        restoreFoil();
        endGame();
    }});
}

void ScratchCardBody::presentWin()
{
    grid_->highlightWinnings(result_->primeItem());
    schedule(0.2, {this, [] { playResultSound(SoundAsset::SfxScratchCardWin()); }});
    // The foil takes 0.2 seconds to fade in, so it is opaque at 3.68, shortly before endGame() at
    // 3.78.
    schedule(3.48, {this, [this] { restoreFoil(); }});
    schedule(3.78, {this, &ScratchCardBody::endGame});
}

Tween<ScratchLayer>& ScratchCardBody::restoreFoil()
{
    foil_->reset();
    // A fade-out that is still running would work against the fade-in and then present the old
    // result.
    animationClock.removeTweens(foil_);
    return animationClock.tween(foil_, 0.2, Ease::in).to(ALPHA, 1);
}

void ScratchCardBody::endGame()
{
    messages_->showTryAgainMessage();
    dispatchEvent(FINISHED);
}

void ScratchCardBody::schedule(double seconds, Callback<> step)
{
    pendingSteps_.push_back(animationClock.delayedCall(seconds, std::move(step)));
}

void ScratchCardBody::showInvitation()
{
    messages_->showInvitationMessage();
    // Leaving stateInProgress lets the next startGame() skip the foil's fade-in.
    state_ = State::stateInvitationShown;
}

void ScratchCardBody::showPromptIfNeeded()
{
    SharedObjectManager* store = SharedObjectManager::instance();
    const std::int32_t count = store->getSharedProperty(PROMPT_COUNT_KEY, 0).toInt32();
    // Stored counts of 0, 1 and 2 show the prompt and become 1, 2 and 3. From 3 on, the messages
    // are only hidden.
    if (count >= SHOW_PROMPT_LIMIT)
        return messages_->hideAllMessages();
    messages_->showPrompt();
    store->setSharedProperty(PROMPT_COUNT_KEY, count + 1);
}
