#include "game/features/scratchCard/ScratchCardView.h"
#include "game/features/scratchCard/ScratchCardWindow.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/BenchmarkTablet.h"
#include "testing/offlinePlayer.h"
#include "testing/scratchTables.h"
#include "testing/tap.h"

#include <benchmark/benchmark.h>

namespace {

/// A whole frame of the window while a finger circles on the foil. It misses the corners, so the card never ends.
void scratchFinger(benchmark::State& state)
{
    BenchmarkTablet tablet;
    signInOffline();
    loadFromPack({AtlasAsset::ScratchCardAtlas()});
    loadScratchTables();
    DialogsManager::setDialogsLayer(tablet.stage()->addChild(make<View>()));
    const auto window = make<ScratchCardWindow>(ScratchCardModel::X20_CARD_TYPE);
    DialogsManager::addDialog(window);
    for (int i = 0; i < 90; ++i)
        tablet.frame();

    const ScratchCardBody* body = window->card()->body();
    TouchPhase phase = TouchPhase::began;
    double angle = 0;
    for (auto _ : state) {
        angle += 0.3;
        const Point at{
            body->width() * (0.5 + 0.2 * std::cos(angle)), body->height() * (0.5 + 0.2 * std::sin(angle))};
        touchStage(tablet.stage(), std::exchange(phase, TouchPhase::moved), body->localToGlobal(at));
        tablet.frame();
    }
    if (window->state() != ScratchCardWindow::State::CARD_BOUGHT)
        state.SkipWithError("No card is in play");
}
BENCHMARK(scratchFinger)->Unit(benchmark::kMillisecond)->Iterations(2000);

}
