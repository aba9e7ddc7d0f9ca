#include "game/assets/AnimationContainer.h"
#include "game/models/skinning/SkinningData.h"
#include "testing/BenchmarkTablet.h"
#include "testing/PlayedRound.h"
#include "testing/findView.h"

#include <benchmark/benchmark.h>

namespace {

/// A tablet shows four cards at once.
struct Tablet : BenchmarkTablet {
    Tablet()
    {
        loadFromPack(gameManager()->skinningData()->getAssets());
        round = stage()->addChild(make<PlayedRound>(4));
        for (int i = 0; i < 200; ++i)
            frame();
    }

    PlayedRound* round;
};

/// The game's heaviest scene: four cards with x2 effects, blinking hints, and a daub with particles every 100 ms.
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
        if (frame++ % 30 == 0) // each hint blinks for a second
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
BENCHMARK(fourDoubledCards)->Unit(benchmark::kMillisecond)->Iterations(1500); // ends before x2 expires

/// The frame that creates four cards, with half of the numbers already called.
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
