#include "game/features/round/hud/ScreenCatScooter.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "game/models/room/Room.h"
#include "game/ui/ResizeUtils.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"
#include "runtime/core/time.h"
#include "runtime/display/Quad.h"

namespace {

constexpr double CLOSE_TIME = 1.9;
constexpr int MEOW_STAKE = 5;

// Heights are fractions of the stage height.

struct Step {
    double duration, height;
};

struct Band {
    Color color;
    double delay;
    std::array<Step, 3> opening;
    Step pulse;
};

constexpr std::array bands{
    Band{0x1a3f9f, 0, {{{0.1, 0.93}, {0.16, 0.519}, {0.2, 0.885}}}, {0.08, 0.87}},
    Band{0x32a6f9, 0.1, {{{0.13, 0.7}, {0.16, 0.815}, {0.2, 0.6}}}, {0.08, 0.58}},
    Band{0xf4fbff, 0.26, {{{0.12, 0.476}, {0.13, 0.18}, {0.16, 0.265}}}, {0.06, 0.23}},
};

// Start points of the icons, in design pixels (720p) from the centre
constexpr Point A{5, -93}, B{300, -88}, C{345, -75};

struct Icon {
    Point start;
    double delay;
};

const std::vector<Icon>& iconsFor(int scorePowerups)
{
    static const std::vector<Icon> two{{B, 0.8}, {C, 1.25}};
    static const std::vector<Icon> three{{A, 0.4}, {B, 0.8}, {C, 1.25}};
    static const std::vector<Icon> five{{A, 0.4}, {B, 0.7}, {C, 0.9}, {B, 1.1}, {C, 1.25}};
    return scorePowerups == 2 ? two : scorePowerups == 5 ? five : three;
}

constexpr std::array MARKS_FLY{
    SoundAsset::MarksFly_01, SoundAsset::MarksFly_02, SoundAsset::MarksFly_03, SoundAsset::MarksFly_04};

double screenScale()
{
    return layoutHelper()->independentScaleFromEtalonMin();
}

const StakeData* stake()
{
    return Room::current() ? Room::current()->stakeData() : nullptr;
}

}

ScreenCatScooter::ScreenCatScooter()
    : backLayer_(addChild(make<View>()))
    , stripsLayer_(addChild(make<View>()))
    , frontLayer_(addChild(make<View>()))
    , stageWidth_(layoutHelper()->stageWidth())
    , stageHeight_(layoutHelper()->stageHeight())
    , stripSpeed_(stageWidth_ / (60 * stripsTweenTime))
{
    fadeQuad_ = backLayer_->addChild(make<Quad>(stageWidth_, stageHeight_, BLACK));
    fadeQuad_->setAlpha(0);
}

ScreenCatScooter::~ScreenCatScooter() = default;

void ScreenCatScooter::show(View* container)
{
    container->addChild(this);
    animationClock.tween(fadeQuad_, 0.5).to(ALPHA, 1).after(0.2);
    openBands();
    nextTranslucentStripTime_ = uptime() + 450;
    stripsLayer_->addEventListener(ENTER_FRAME, {this, &ScreenCatScooter::onFrame});
    rideCat();
    SoundManager::instance()->playSfx(
        stake() && stake()->multiplier == MEOW_STAKE ? SoundAsset::CatMoto() : SoundAsset::CatMotoNoMeow());
    flyIcons();
    animationClock.delayedCall(CLOSE_TIME, {this, &ScreenCatScooter::close});
}

void ScreenCatScooter::removeLayer(View* layer)
{
    layer->destroy();
    if (children().empty())
        destroy();
}

void ScreenCatScooter::openBands()
{
    for (const Band& band : bands) {
        auto* quad = backLayer_->addChild(make<Quad>(stageWidth_, 1, band.color));
        quad->setPivotY(0.5);
        quad->setY(stageHeight_ / 2);
        quad->setScaleY(0);
        auto* tween = &animationClock.tween(quad, band.opening[0].duration).after(band.delay);
        tween->to(SCALE_Y, band.opening[0].height * stageHeight_);
        for (const Step& step : std::span(band.opening).subspan(1))
            tween = &tween->then(step.duration).to(SCALE_Y, step.height * stageHeight_);
        tween->then(band.pulse.duration)
            .to(SCALE_Y, band.pulse.height * stageHeight_)
            .swing(Tween<Quad>::WITHOUT_END);
        bands_.push_back(quad);
    }
}

void ScreenCatScooter::rideCat()
{
    cat_ = frontLayer_->addChild(make<AnimationContainer>(MovieClipAsset::PackCommon()));
    cat_->setPosition(stageWidth_ / 2, stageHeight_ / 2);
    cat_->setScale(screenScale() * catScooterScale);
    cat_->addEventListener(COMPLETE, {this, [this] { removeLayer(frontLayer_); }});
    cat_->playTimeline("cat_scooter");
}

void ScreenCatScooter::close()
{
    stripsFinished_ = true;
    animationClock.tween(fadeQuad_, 0.13).to(ALPHA, 0).onComplete({this, [this] {
        removeLayer(backLayer_);
    }});
    for (const auto& band : bands_) {
        animationClock.removeTweens(band);
        animationClock.tween(band, 0.08).to(SCALE_Y, 0);
    }
    if (!cat_->currentClip())
        removeLayer(frontLayer_);
}

// Strips

void ScreenCatScooter::onFrame()
{
    for (const Ref<View>& strip : std::vector(stripsLayer_->children())) {
        strip->setX(strip->x() + stripSpeed_);
        if (strip->x() > stageWidth_) {
            strip->removeFromParent();
            auto& pool = strip->name().empty() ? plainStrips_ : translucentStrips_;
            pool.push_back(static_cast<Image*>(strip.get()));
        }
    }
    if (stripsFinished_) {
        if (stripsLayer_->children().empty())
            removeLayer(stripsLayer_);
        return;
    }
    const std::int64_t now = uptime();
    if (now > nextPlainStripTime_) {
        addPlainStrip();
        nextPlainStripTime_ = now + 150 + std::int64_t(randomDouble() * 250);
    }
    if (now > nextTranslucentStripTime_) {
        addTranslucentStrips();
        nextTranslucentStripTime_ = now + 150 + std::int64_t(randomDouble() * 150);
    }
}

Ref<Image> ScreenCatScooter::takeStrip(bool translucent)
{
    auto& pool = translucent ? translucentStrips_ : plainStrips_;
    Ref<Image> strip;
    if (!pool.empty()) {
        strip = pool.back();
        pool.pop_back();
    } else {
        strip = make<Image>(commonTexture(translucent ? "effects/strip_blue" : "effects/ball_blue"));
        if (translucent)
            strip->setName("translucent");
        else
            strip->setScale9Grid(ResizeUtils::getScaledRect(12, 0, 2, 0));
    }
    stripsLayer_->addChildAt(strip, 0);
    return strip;
}

void ScreenCatScooter::addPlainStrip()
{
    const Ref<Image> strip = takeStrip(false);
    strip->setWidth(0.8 * stageWidth_);
    strip->setHeight((randomDouble() < 0.3 ? 10 : 24) * pxScale() * screenScale());
    const double roll = randomDouble();
    const double y = roll > 0.6 ? (1 - 0.19) / 2 + randomDouble() * 0.19
        : roll > 0.3            ? 0.208 + randomDouble() * 0.15
                                : 0.615 + randomDouble() * 0.15;
    strip->setPosition(-strip->width() / 2, y * stageHeight_);
}

void ScreenCatScooter::addTranslucentStrips()
{
    const double range = 0.1425 * stageHeight_ - 20 * pxScale();
    for (const double top : {0.0575, 0.8}) {
        const Ref<Image> strip = takeStrip(true);
        strip->setScale((1 + randomDouble() * 0.7) * screenScale());
        const double offset = top < 0.5 ? randomDouble() * 300 * pxScale() : 0;
        strip->setPosition(-strip->width() / 2 - offset, top * stageHeight_ + randomDouble() * range);
    }
}

// Score icons

void ScreenCatScooter::flyIcons()
{
    for (const Icon& icon : iconsFor(stake() ? stake()->scorePowerupsDropped : 0))
        flyIcon(icon.start, icon.delay);
}

void ScreenCatScooter::flyIcon(Point from, double delay)
{
    const double scale = screenScale() * catScooterScale * pxScale();
    const Point start{stageWidth_ / 2 + from.x * scale, stageHeight_ / 2 + from.y * scale};
    const Point finish{stageWidth_ + 120 * pxScale(), (0.03 + randomDouble() * 0.27) * stageHeight_};
    auto* icon = frontLayer_->addChild(make<Image>(commonTexture("card/powerups/score")));
    icon->centerPivot();
    icon->setPosition(start.x, start.y);
    icon->setScale(0.45 * screenScale());
    icon->setAlpha(0);
    const double time = (finish.x - start.x) / 1000;
    animationClock.tween(icon, time)
        .bent(X, (start.x + finish.x) / 2, finish.x)
        .bent(Y, finish.y, finish.y)
        .to(SCALE, 1.4 * screenScale())
        .to(ALPHA, 10) // opaque after a tenth of the flight
        .after(delay);
    playIconSound(delay);
}

void ScreenCatScooter::playIconSound(double delay)
{
    if (iconSounds_.empty())
        for (std::size_t i = 0; i < MARKS_FLY.size(); ++i)
            iconSounds_.push_back(i);
    const auto chosen = iconSounds_.begin() + randomIndex(iconSounds_.size());
    SoundManager::instance()->playSfx(MARKS_FLY[*chosen](), delay);
    iconSounds_.erase(chosen);
}
