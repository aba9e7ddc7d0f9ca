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

namespace {

// The driver takes the calls and draws nothing.
const int driver = setenv("GALLIUM_NOOP", "1", 0);

/// The fullest picture of the game: four doubled cards that burn, called numbers that blink, and a daub with its sparks
/// every tenth of a second. A frame moves everything, writes the draw list and hands it to the driver.
void fourDoubledCards(benchmark::State& state)
{
    device = Device(Edition::google, "tablet");
    FontBook::shared().load(programFolder() + "pack/fonts");
    Window window("benchmark", device.screenWidth, device.screenHeight, true);
    GlRenderer renderer;
    auto stage = make<Stage>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight());
    stage->fitInto(device.screenWidth, device.screenHeight);
    gameManager()->setStage(stage);
    loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::LoadingAtlas(), MovieClipAsset::PackBase()});
    loadFromPack(gameManager()->skinningData()->getAssets());

    HeldTime time;
    Heartbeat heartbeat(*stage);
    const auto pass = [&] {
        time.pass(Heartbeat::FRAME * 1000);
        heartbeat.advance(Heartbeat::FRAME);
    };
    auto round = stage->addChild(make<PlayedRound>(4));
    for (int i = 0; i < 200; ++i)
        pass();
    for (std::size_t card = 0; card < 4; ++card) {
        round->daub(round->drop(Powerup::X2, card), card);
        for (std::size_t cell = 0; cell < 24; cell += 2)
            if (!round->cell(cell, card).marked())
                round->call(round->cell(cell, card).number());
    }

    DrawList list;
    int frame = 0;
    double worst = 0;
    for (auto _ : state) {
        state.PauseTiming();
        const std::size_t card = std::size_t(frame / 6 % 4), cell = std::size_t(1 + frame / 24 % 11 * 2);
        if (frame++ % 30 == 0) // each blinks for a second
            for (const std::uint32_t number : round->room()->numbers())
                round->cards()->addBall(number);
        state.ResumeTiming();
        const auto begin = std::chrono::steady_clock::now();
        if (frame % 6 == 0)
            round->cell(cell, card).daub();
        pass();
        stage->render(list);
        renderer.load();
        renderer.draw(list, device.screenWidth, device.screenHeight);
        worst = std::max(worst,
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
    }
    state.counters["quads"] = double(list.vertices.size()) / 4;
    state.counters["hints"] =
        double(findViews<AnimationContainer>(round->card()->cellLayerAnimations()).size());
    state.counters["calls"] = double(list.calls.size());
    state.counters["worst_ms"] = worst;
    stage->destroy();
    releaseShared();
    device = Device();
}
BENCHMARK(fourDoubledCards)->Unit(benchmark::kMillisecond)->Iterations(1500); // as long as they burn

}
