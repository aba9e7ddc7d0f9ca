#include "game/features/slots/SlotsDialog.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/BenchmarkTablet.h"
#include "testing/offlinePlayer.h"
#include "testing/slotTables.h"

#include <benchmark/benchmark.h>

namespace {

/// The frames of a mega cash win: background effect, cat, jumping symbols, star bursts and the count-up. The argument
/// is the bet index, which selects the theme: 2 is hell and 1 is heaven.
void slotMegaWin(benchmark::State& state)
{
    constexpr int winFrames = 210;
    BenchmarkTablet tablet;
    signInOffline();
    SlotsModel* model = gameManager()->slotsModel();
    loadFromPack({AtlasAsset::ScratchCardAtlas(), model->animationAsset()});
    model->deserializeStaticData(slotTables());
    model->setStoredBetIndex(int(state.range(0)));
    DialogsManager::setDialogsLayer(tablet.stage()->addChild(make<View>()));
    model->showDialog();
    auto* dialog = DialogsManager::instance()->getDialogByClass<SlotsDialog>();
    const auto win = make<SpinResult>();
    win->reward = SlotMachineReward::create("vaults", model->getCommodityItemByTypeAndStake("vaults", 25));

    int frame = 0;
    double worst = 0;
    for (auto _ : state) {
        if (frame++ % winFrames == 0) {
            state.PauseTiming();
            dialog->debugSpin(win);
            for (int i = 0; i < 600 && dialog->isSpinning(); ++i)
                tablet.frame();
            state.ResumeTiming();
        }
        const double begin = processorMilliseconds();
        tablet.frame();
        worst = std::max(worst, processorMilliseconds() - begin);
    }
    state.counters["worst_ms"] = worst;
}
BENCHMARK(slotMegaWin)->Unit(benchmark::kMillisecond)->Arg(2)->Arg(1)->Iterations(2100);

}
