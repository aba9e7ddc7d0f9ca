#include "game/features/chests/ChestTakeOutDialog.h"
#include "game/models/powerups/Powerup.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/BenchmarkTablet.h"

#include <benchmark/benchmark.h>

namespace {

/// A frame of a super chest with 20 prizes, from the animations to the driver. The argument is the number of taps:
/// the first prize is a pack of power-ups with all its effects, and the 21st tap shows the grid.
void chestTakeOut(benchmark::State& state)
{
    BenchmarkTablet tablet;
    loadFromPack({MovieClipAsset::PackCommon()});
    const auto pack = ChestPowerupPack::create(Powerup::RARITY_NORMAL, {{"daub", 3}, {"xp", 2}, {"cash", 4}});
    const auto chest = make<ChestData>();
    chest->fillChest(protocol::SUPER, false, 1, 1, {{}, {}, std::vector(20, pack), {}});
    const auto dialog = make<ChestTakeOutDialog>(chest);
    DialogsManager::setDialogsLayer(tablet.stage()->addChild(make<View>()));
    DialogsManager::addDialog(dialog);
    for (int tap = 0; tap < state.range(0); ++tap) {
        dialog->close();
        for (int i = 0; i < 240; ++i)
            tablet.frame();
    }
    for (auto _ : state)
        tablet.frame();
    state.counters["calls"] = double(tablet.list.calls.size());
}
BENCHMARK(chestTakeOut)->Arg(1)->Arg(21)->Unit(benchmark::kMillisecond);

}
