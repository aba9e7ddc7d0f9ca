#include "game/features/round/hud/ReadyGo.h"

#include "game/assets/AtlasAsset.h"
#include "game/audio/SoundManager.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/display/Quad.h"

namespace {

Ref<Image> word(const char* name)
{
    auto image = make<Image>(commonTexture(name));
    image->centerPivot();
    image->setPosition(
        std::trunc(layoutHelper()->stageWidth() / 2), std::trunc(layoutHelper()->stageHeight() / 2));
    image->setScale(0);
    return image;
}

}

ReadyGo::ReadyGo()
    : quad_(addChild(make<Quad>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight(), BLACK)))
    , ready_(addChild(word("game/word_ready")))
    , go_(addChild(word("game/word_go")))
{
    quad_->setAlpha(0);
}

void ReadyGo::show(View* container, double delay)
{
    container->addChild(this);
    animationClock.tween(quad_, 0.17).to(ALPHA, 0.4).after(delay);
    animateWord(ready_, "ready", delay, 0.1, 0.3);
    animateWord(go_, "go", delay + 0.9, 0.15, 0.4);
    animationClock.delayedCall(delay + 1.45, {this, &ReadyGo::fadeOut});
}

void ReadyGo::animateWord(
    Image* word, const std::string& voice, double delay, double growTime, double settleTime)
{
    const double scale = layoutHelper()->scaleFromEtalonMin();
    animationClock.tween(word, growTime, Ease::outBack)
        .to(SCALE, 1.08 * scale)
        .after(delay)
        .onStart({this, [voice] { SoundManager::instance()->playVoiceover(voice); }})
        .then(settleTime)
        .to(SCALE, scale)
        .then(0.1, Ease::in)
        .to(SCALE, 0);
}

void ReadyGo::fadeOut()
{
    animationClock.tween(quad_, 0.13).to(ALPHA, 0).onComplete({this, &View::destroy});
}
