/*
 * Drives the cabinet through its clips and carries out theme changes in steps. A request goes
 * through setAnimationState to changeTheme, which either queues it or starts the hide clip;
 * onClipComplete then feeds the queued step back into setAnimationState until the new theme
 * appears. Starting a clip moves the reels and the indicator into its layers and clears the queue.
 * Without a queued step, a finished clip leads to idle, or to another spin.
 */
#include "game/features/slots/SlotsCatAnimation.h"

#include "game/assets/AnimationContainer.h"
#include "game/audio/SoundManager.h"
#include "game/features/slots/SpeedSpinMode.h"

namespace {

constexpr int WIN_START_FRAME = 35;

}

SlotsCatAnimation::SlotsCatAnimation(
    MovieClipAsset* asset, Theme theme, Ref<View> reels, Ref<View> indicator, Ref<SpeedSpinMode> speedMode)
    : animation_(make<AnimationContainer>(asset))
    , reels_(std::move(reels))
    , indicator_(std::move(indicator))
    , speedMode_(std::move(speedMode))
    , shown_{State::APPEAR, theme}
    , requestedTheme_(theme)
{
    setTouchable(false);
    addChild(animation_)->addEventListener(COMPLETE, {this, &SlotsCatAnimation::onClipComplete});
    startClip(shown_);
    animation_->goToAndStop(1);
}

SlotsCatAnimation::~SlotsCatAnimation() = default;

void SlotsCatAnimation::playAppear()
{
    if (state() == State::APPEAR) // an early spin may have replaced it
        animation_->play();
}

void SlotsCatAnimation::requestTheme(Theme theme)
{
    requestedTheme_ = theme;
    actualizeCatType();
}

void SlotsCatAnimation::actualizeCatType()
{
    if (requestedTheme_ == theme())
        return;
    setAnimationState({State::APPEAR, requestedTheme_});
    dispatchEvent(THEME_REQUESTED, requestedTheme_);
}

void SlotsCatAnimation::setFps(int fps)
{
    if (Clip* clip = animation_->currentClip())
        clip->setFramesPerSecond(fps);
}

void SlotsCatAnimation::setAnimationState(SlotsAnimationState requested, int cycleCount)
{
    if (requested.type != theme())
        return changeTheme(requested);
    // Hide clips start only in changeTheme, so a request for one within the same theme is ignored.
    if (requested == shown_ || requested.state == State::HIDE)
        return;
    if (requested.state == State::SPIN)
        return startSpinClip();
    startClip(requested);
    if (requested.state == State::IDLE) {
        // A clip started by play() clears a queued theme change. Asking again here, where idle
        // needs no waiting, makes sure the requested theme still comes.
        actualizeCatType();
    } else if (requested.state != State::APPEAR) {
        animation_->goToAndPlay(WIN_START_FRAME);
        const auto [first, last] = SlotsAnimationState::getCycleSettings(requested.type, requested.state);
        // The normal run through the section counts as one, so the default of 3 asks for 2
        // repeats, in hell's WIN of frames 50 to 90.
        if (cycleCount > 1)
            animation_->cycle(requested.timelineName(), first, last, cycleCount - 1, true);
    }
}

void SlotsCatAnimation::changeTheme(SlotsAnimationState requested)
{
    if (!clipFinished_ && state() != State::IDLE) {
        queued_ = requested;
    } else if (state() != State::HIDE) {
        startClip({State::HIDE, theme()});
        // Must follow startClip, which empties the queue.
        queued_ = {State::HIDE, requested.type}; // only the theme counts: its appear clip follows
    } else {
        startClip({State::APPEAR, requested.type});
        dispatchEvent(THEME_CHANGED, requested.type);
    }
}

void SlotsCatAnimation::startSpinClip()
{
    startClip({State::SPIN, theme()});
    SoundManager::instance()->playSfx(SoundAsset::SlotsSpinReel(), 0, 0, 0.7);
}

void SlotsCatAnimation::startClip(SlotsAnimationState clip)
{
    shown_ = clip;
    queued_.reset();
    clipFinished_ = false;
    // The container disposes the old clip with everything in it.
    reels_->removeFromParent();
    indicator_->removeFromParent();
    const std::string name = clip.timelineName();
    animation_->playTimeline(name, true, clip.state == State::IDLE, speedMode_->animationFps());
    // Puts the view into the clip's layer of that name, or directly into this view if there is no
    // such layer.
    const auto attach = [&](View* view, const char* layerId) {
        const Clip* current = animation_->currentClip();
        View* layer = current ? current->part(name + layerId) : nullptr;
        (layer ? layer : this)->addChild(Ref(view));
    };
    attach(reels_, SlotsAnimationState::LAYER_REELS_ID);
    attach(indicator_, SlotsAnimationState::LAYER_SCREEN_ID);
}

void SlotsCatAnimation::onClipComplete()
{
    clipFinished_ = true;
    if (const auto next = std::exchange(queued_, {})) {
        setAnimationState(*next);
    } else if (state() == State::SPIN && (spinHeld || speedMode_->repeatsSpinClip())) {
        // play(SPIN) would return early here because spin is already the shown state.
        startSpinClip();
        dispatchEvent(SPIN_CLIP_REPEATED);
    } else {
        play(State::IDLE);
    }
}
