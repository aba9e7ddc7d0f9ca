#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/models/skinning/SkinningData.h"
#include "runtime/core/time.h"
#include "runtime/device/Heartbeat.h"
#include "runtime/device/Window.h"
#include "runtime/drawing/GlRenderer.h"
#include "runtime/text/FontBook.h"
#include "testing/PlayedRound.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

// The driver takes the calls and draws nothing.
const int driver = setenv("GALLIUM_NOOP", "1", 0);

double processorMilliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) * 1e-6;
}

/// A tablet, which shows four cards at once. A frame moves everything, writes the draw list and hands it to the driver.
class Tablet {
public:
    Tablet()
    {
        stage_->fitInto(device.screenWidth, device.screenHeight);
        gameManager()->setStage(stage_);
        loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::LoadingAtlas(), MovieClipAsset::PackBase()});
        loadFromPack(gameManager()->skinningData()->getAssets());
        round = stage_->addChild(make<PlayedRound>(4));
        for (int i = 0; i < 200; ++i)
            frame();
    }

    ~Tablet()
    {
        stage_->destroy();
        releaseShared();
        device = Device();
    }

    void frame()
    {
        time_.pass(Heartbeat::FRAME * 1000);
        heartbeat_.advance(Heartbeat::FRAME);
        stage_->render(list);
        const std::vector<TextureChange> changes = renderer_.load();
        const double begin = processorMilliseconds();
        damage_.update(list, changes, device.screenWidth, device.screenHeight);
        damageMilliseconds += processorMilliseconds() - begin;
        renderer_.draw(list, device.screenWidth, device.screenHeight);
    }

    PlayedRound* round;
    DrawList list;
    double damageMilliseconds = 0; // spent on finding the regions to redraw

private:
    static Device tablet()
    {
        FontBook::shared().load(programFolder() + "pack/fonts");
        return device = Device(Edition::google, "tablet");
    }

    HeldTime time_;
    Window window_{"benchmark", tablet().screenWidth, device.screenHeight, true};
    GlRenderer renderer_;
    DamageTracker damage_;
    Ref<Stage> stage_ = make<Stage>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight());
    Heartbeat heartbeat_{*stage_};
};

/// The fullest picture of the game: four doubled cards that burn, called numbers that blink, and a daub with its sparks
/// every tenth of a second.
void fourDoubledCards(benchmark::State& state)
{
    Tablet tablet;
    PlayedRound* round = tablet.round;
    for (std::size_t card = 0; card < 4; ++card) {
        round->daub(round->drop(Powerup::X2, card), card);
        for (std::size_t cell = 0; cell < 24; cell += 2)
            if (!round->cell(cell, card).marked())
                round->call(round->cell(cell, card).number());
    }
    int frame = 0;
    double worst = tablet.damageMilliseconds = 0;
    for (auto _ : state) {
        state.PauseTiming();
        const std::size_t card = std::size_t(frame / 6 % 4), cell = std::size_t(1 + frame / 24 % 11 * 2);
        if (frame++ % 30 == 0) // each blinks for a second
            for (const std::uint32_t number : round->room()->numbers())
                round->cards()->addBall(number);
        state.ResumeTiming();
        const double begin = processorMilliseconds();
        if (frame % 6 == 0)
            round->cell(cell, card).daub();
        tablet.frame();
        worst = std::max(worst, processorMilliseconds() - begin);
    }
    state.counters["quads"] = double(tablet.list.vertices.size()) / 4;
    state.counters["hints"] =
        double(findViews<AnimationContainer>(round->card()->cellLayerAnimations()).size());
    state.counters["damage_ms"] = tablet.damageMilliseconds / frame;
    state.counters["worst_ms"] = worst;
}
BENCHMARK(fourDoubledCards)->Unit(benchmark::kMillisecond)->Iterations(1500); // as long as they burn

/// The frame in which four cards appear, half of their numbers called already.
void fourNewCards(benchmark::State& state)
{
    Tablet tablet;
    for (std::uint32_t ball = 1; ball <= 75; ball += 2)
        tablet.round->room()->numbers().push_back(ball);
    for (auto _ : state) {
        tablet.round->cards()->createCards(true);
        tablet.frame();
    }
}
BENCHMARK(fourNewCards)->Unit(benchmark::kMillisecond);

}
