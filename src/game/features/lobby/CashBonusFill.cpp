/*
 * Draws the fill at full size and shows part of it through a mask whose width setProgress()
 * tweens. The effects lie in a separate view with its own mask, and each step of the tween calls
 * followFill() to keep the wave at the moving edge. showFillViews() may be called repeatedly, as
 * it acts only on a change.
 */
#include "game/features/lobby/CashBonusFill.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/ui/ResizeUtils.h"
#include "game/ui/effects/EffectsManager.h"
#include "runtime/display/Quad.h"

CashBonusFill::CashBonusFill()
    : progressFillImage_(make<Image>(commonTexture("controls/cash_bar_progress")))
    , glass_(make<Image>(commonTexture("controls/cash_bar_glass")))
    , progressFillMask_(make<Quad>(progressFillImage_->width(), progressFillImage_->height()))
{
    progressFillImage_->setMask(progressFillMask_);
    addChild(progressFillImage_);
    glass_->setScale9Grid(ResizeUtils::getScaledRect(13, 0, 1, 0));
    // This is the frame width of 380 in CashBonusProgress less its edge of 12.5 on both sides.
    glass_->setWidth(355 * pxScale());
    addChild(glass_);
    // A second image at full width clips the effects, so they may pass the edge of the current
    // fill but not leave the bar.
    auto shape = make<Image>(progressFillImage_->texture());
    shape->setAlphaThreshold(0.5);
    window_->setMask(shape);
    addChild(window_);
}

CashBonusFill::~CashBonusFill() = default;

void CashBonusFill::setProgress(double ratio)
{
    ratio = std::clamp(ratio, 0.0, 1.0);
    // CashBonusProgress calls this on each timer tick, so an unfinished tween must go before the
    // next one moves the same width.
    animationClock.removeTweens(progressFillMask_);
    // The mask stops 3 pixels short of either end: an image 300 wide gives 3 + 294 * 0.5 = 150 at
    // half, 3 at zero and 297 when full.
    animationClock.tween(progressFillMask_, ratio == 0 ? 1.2 : 0.5, Ease::out)
        .to(WIDTH, 3 + (progressFillImage_->width() - 6) * ratio)
        .onUpdate({this, &CashBonusFill::followFill});
}

void CashBonusFill::followFill()
{
    if (waveAnimation_)
        waveAnimation_->setX(progressFillMask_->width() - 2);
}

void CashBonusFill::showFillViews(bool show)
{
    // The glow exists exactly while the effects are shown, so it serves as the flag.
    if (show == bool(progressGlow_))
        return;
    if (show) {
        addGlow();
        addWave();
        addLight();
        addPuffs();
        // Places the new wave at once instead of at the next step of a tween.
        return followFill();
    }
    for (Ref<Image>* image : {&progressGlow_, &progressLight_})
        std::exchange(*image, nullptr)->destroy();
    waveAnimation_->removeFromParent();
    // The member becomes null, so followFill() skips the wave until addWave() makes a new one.
    std::exchange(waveAnimation_, nullptr)->dispose();
    progressParticles_->stop();
}

void CashBonusFill::addGlow()
{
    progressGlow_ = window_->addChild(make<Image>(commonTexture("controls/cash_bar_glow")));
    progressGlow_->setScale9Grid(ResizeUtils::getScaledRect(0, 19, 0, 1));
    progressGlow_->setHeight(84 * pxScale());
    progressGlow_->setY((progressFillImage_->height() - progressGlow_->height()) / 2);
    animationClock.tween(progressGlow_, 0.4).to(ALPHA, 0.6).swing(Tween<Image>::WITHOUT_END);
}

void CashBonusFill::addWave()
{
    waveAnimation_ = window_->addChild(make<AnimationContainer>(MovieClipAsset::PackBase()));
    waveAnimation_->setPivot(42 * pxScale(), 41 * pxScale());
    waveAnimation_->setY(progressFillImage_->height() / 2);
    waveAnimation_->playTimeline("wave", false, true, 24);
}

void CashBonusFill::addLight()
{
    progressLight_ = window_->addChild(make<Image>(commonTexture("controls/cash_bar_light")));
    progressLight_->centerPivot();
    progressLight_->setPosition(12 * pxScale(), progressFillImage_->height() / 2);
    progressLight_->setScaleX(0.7);
    animationClock.tween(progressLight_, 0.4)
        .to(SCALE_X, 0.55)
        .to(SCALE_Y, 0.9)
        .to(ALPHA, 1)
        .swing(Tween<Image>::WITHOUT_END);
}

void CashBonusFill::addPuffs()
{
    // Unlike the other effects, the emitter is kept after hiding and is set up only once.
    if (!progressParticles_) {
        progressParticles_ = make<ParticleExplosion>(AtlasAsset::CommonAtlas(), "effects/puff_ball");
        progressParticles_->setProperties(
            {.speed = 2.8, .scaleSpeed = -0.003, .rotationSpeed = 0.03, .fadeSpeed = -0.008 / pxScale()});
        progressParticles_->setFineProperties({.startScale = 0.4 * pxScale(),
            .startScaleRandomMultiplier = 0.7 * pxScale(),
            .fastParticlesRatio = 0,
            .fastRandomMultiplier = 0,
            .fastRotationRatio = 0,
            .fastRotationMultiplier = 0,
            .startYAmplitude = 56});
        progressParticles_->setDirectionAngleProperties({.speed = 0.04, .amplitude = 4});
        progressParticles_->setEmitDirectionAngleProperties(1, 0, 0);
        progressParticles_->setPosition(8 * pxScale(), 3 * pxScale());
    }
    window_->addChild(progressParticles_);
    progressParticles_->play(0, 16, 0, 180);
}

void CashBonusFill::setPulsing(bool pulsing)
{
    // With a maxScale of 1, the pulse changes the brightness and not the size.
    if (pulsing)
        EffectsManager::jump(
            progressFillImage_, {.maxScale = 1, .timeIn = 0.7, .timeOut = 0.3, .brightness = 2});
    else
        EffectsManager::removeJump(progressFillImage_);
}

void CashBonusFill::dispose()
{
    setPulsing(false);
    View::dispose();
}
