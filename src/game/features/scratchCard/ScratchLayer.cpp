#include "game/features/scratchCard/ScratchLayer.h"

#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/logging/sosTrace.h"
#include "runtime/display/Stage.h"
#include "runtime/sound/SoundInstance.h"

namespace {

// In design pixels
constexpr double TOUCH_PADDING = 30, AUDIBLE_DISTANCE = 5;

SoundInstance* scratchSound()
{
    const SoundAsset* asset = SoundAsset::SfxScratchCardScratch();
    return asset->loaded() ? asset->instance() : nullptr;
}

const Touch* findNewTouch(const Touches& touches)
{
    for (const TouchPhase phase : {TouchPhase::began, TouchPhase::moved, TouchPhase::stationary})
        if (const auto found = std::ranges::find(touches.all(), phase, &Touch::phase);
            found != touches.all().end())
            return &*found;
    return nullptr;
}

}

ScratchLayer::ScratchLayer(Texture foil)
    : foil_(make<Image>(foil)), brush_(pxScale()), calculator_(pxScale(), foil.width(), foil.height())
{
    createSurface();
}

void ScratchLayer::setScratchLayerTexture(Texture foil)
{
    if (foil == foil_->texture())
        return;
    foil_ = make<Image>(std::move(foil));
    createSurface();
}

void ScratchLayer::createSurface()
{
    const Texture& foil = foil_->texture();
    setSize(foil.width(), foil.height());
    surface_ = make<Canvas>(foil.width(), foil.height(), foil.scale);
    removeChildren();
    addChild(make<Image>(surface_->texture()));
    reset();
}

void ScratchLayer::reset()
{
    surface_->clear();
    surface_->draw(*foil_);
    dispatchedFirstTouch_ = dispatchedFinish_ = false;
    calculator_.reset();
    stopSound();
}

void ScratchLayer::stageChanged(bool shown)
{
    Control::stageChanged(shown);
    if (shown) {
        listenedStage_ = stage();
        listenedStage_->addEventListener(TOUCH, {this, &ScratchLayer::onStageTouch});
        listenedStage_->addEventListener(Stage::GRAPHICS_RENEWED, {this, &ScratchLayer::createSurface});
        return;
    }
    stopSound();
    if (View* left = listenedStage_) {
        left->removeEventListener(TOUCH, {this, &ScratchLayer::onStageTouch});
        left->removeEventListener(Stage::GRAPHICS_RENEWED, {this, &ScratchLayer::createSurface});
    }
}

void ScratchLayer::dispose()
{
    sosTrace("ScratchLayer.dispose");
    stopSound();
    dropCallbacks();
    removeChildren();
    surface_ = nullptr;
    brush_.reset();
    Control::dispose();
}

// Scratching by hand

void ScratchLayer::onStageTouch(const Touches& touches)
{
    if (touches.all().empty() || touches.all().front().phase == TouchPhase::hover)
        return;
    if (!isEnabled_)
        touchPointID_.reset();
    if (!isEnabled_ || autoDraw_)
        return;

    if (touchPointID_) {
        const auto tracked = std::ranges::find(touches.all(), *touchPointID_, &Touch::id);
        if (tracked == touches.all().end())
            return;
        moveTo(*tracked);
        if (tracked->phase == TouchPhase::ended) {
            setCurrentState(State::notTouching);
            touchPointID_.reset();
        }
    } else if (const Touch* touch = findNewTouch(touches)) {
        moveTo(*touch);
        startStroke(touchLocation_);
        touchPointID_ = touch->id;
    } else {
        setCurrentState(State::notTouching);
    }
}

void ScratchLayer::moveTo(const Touch& touch)
{
    touchLocation_ = touch.in(this);
    const auto [x, y] = touchLocation_;
    const double padding = TOUCH_PADDING * pxScale();
    const bool inBounds =
        x >= -padding && x <= ownWidth() + padding && y >= -padding && y <= ownHeight() + padding;
    setCurrentState(inBounds ? State::touchingInBound : State::touchingOutOfBounds);
}

void ScratchLayer::setCurrentState(State state)
{
    if (state == State::touchingInBound && !std::exchange(dispatchedFirstTouch_, true))
        dispatchEvent(TRIGGERED);
    currentState_ = state;
}

void ScratchLayer::startStroke(Point point)
{
    addEventListener(ENTER_FRAME, {this, &ScratchLayer::update});
    calculator_.startTracking(point.x, point.y);
    brush_->resetDrawPoint(*surface_, point.x, point.y);
}

double ScratchLayer::continueStroke(Point point)
{
    brush_->drawAtMouse(*surface_, point.x, point.y);
    return calculator_.track(point.x, point.y);
}

void ScratchLayer::stopUpdating()
{
    removeEventListener(ENTER_FRAME, {this, &ScratchLayer::update});
    setSoundOn(false);
}

void ScratchLayer::update()
{
    if (autoDraw_) {
        continueStroke({autoDrawXY_->x(), autoDrawXY_->y()});
        return setSoundOn(true);
    }
    if (!isEnabled_)
        return stopUpdating();
    if (currentState_ == State::notTouching) {
        stopUpdating();
    } else {
        const double distance = continueStroke(touchLocation_);
        setSoundOn(currentState_ == State::touchingInBound && distance > AUDIBLE_DISTANCE * pxScale());
    }
    if (!dispatchedFinish_ && calculator_.checkAllHits())
        finish();
}

void ScratchLayer::finish()
{
    dispatchedFinish_ = true;
    dispatchEvent(FINISHED);
}

// Auto-scratch

void ScratchLayer::autoScratch()
{
    autoDraw_ = true;
    touchPointID_.reset(); // its end would go unnoticed
    stopUpdating();
    const double w = ownWidth(), h = ownHeight(), p = TOUCH_PADDING * pxScale();
    const Point start{w / 3, -p};
    const std::array<Point, 8> legs{{{-p, h / 3}, {w + p, -p}, {-p, 2 * h / 3}, {w, h / 3}, {-p, h},
        {w + p, h / 2}, {w / 3, h + p}, {w + p, 3 * h / 4}}};

    animationClock.removeTweens(autoDrawXY_);
    autoDrawXY_->setPosition(start.x, start.y);
    Tween<View>* tween =
        &animationClock.tween(autoDrawXY_, 0.1, Ease::inOutSine).after(0.15).onStart({this, [this, start] {
        startStroke(start);
    }});
    for (std::size_t i = 0; i < legs.size(); ++i) {
        if (i > 0)
            tween = &tween->then(0.1, Ease::inOutSine);
        tween->to(X, legs[i].x).to(Y, legs[i].y);
    }
    tween->onComplete({this, &ScratchLayer::finishAutoScratch});
}

void ScratchLayer::finishAutoScratch()
{
    animationClock.removeTweens(autoDrawXY_);
    autoDraw_ = false;
    stopUpdating();
    finish();
}

// Sound

void ScratchLayer::setSoundOn(bool on)
{
    SoundInstance* sound = scratchSound();
    if (!sound || on == soundPlaying_)
        return;
    if (!SoundManager::instance()->canPlaySfx())
        return stopSound();
    soundPlaying_ = on;
    const double volume = SCRATCH_SOUND_VOLUME * SoundManager::SOUNDS_VOLUME;
    if (!on)
        sound->fadeTo(0, 300);
    else if (sound->isPlaying())
        sound->fadeTo(volume, 100);
    else
        sound->play(volume, 0, SoundInstance::WITHOUT_END);
}

void ScratchLayer::stopSound()
{
    soundPlaying_ = false;
    if (SoundInstance* sound = scratchSound())
        sound->stop();
}
