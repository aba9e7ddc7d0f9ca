#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/features/chests/ChestTakeOutDialog.h"
#include "game/models/powerups/Powerup.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/time.h"
#include "runtime/device/Heartbeat.h"
#include "runtime/device/Window.h"
#include "runtime/drawing/GlRenderer.h"
#include "runtime/text/FontBook.h"
#include "testing/loadFromPack.h"

#include <benchmark/benchmark.h>

namespace {

/// A frame of a super chest with 20 prizes, from the animations to the driver. The argument is the number of taps:
/// the first prize is a pack of power-ups with all its effects, and the 21st tap shows the grid.
void chestTakeOut(benchmark::State& state)
{
    FontBook::shared().load(programFolder() + "pack/fonts");
    device = Device(Edition::google, "tablet");
    {
        HeldTime time;
        Window window{"benchmark", 1280, 720, true};
        GlRenderer renderer;
        const auto stage = make<Stage>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight());
        stage->setWindowSize(device.screenWidth, device.screenHeight);
        gameManager()->setStage(stage);
        Heartbeat heartbeat{*stage};
        loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase(), MovieClipAsset::PackCommon()});
        DrawList list;
        const auto frame = [&] {
            time.pass(Heartbeat::FRAME * 1000);
            heartbeat.advance(Heartbeat::FRAME);
            stage->render(list);
            renderer.load();
            renderer.draw(list, device.screenWidth, device.screenHeight);
        };

        const auto pack =
            ChestPowerupPack::create(Powerup::RARITY_NORMAL, {{"daub", 3}, {"xp", 2}, {"cash", 4}});
        const auto chest = make<ChestData>();
        chest->fillChest(protocol::SUPER, false, 1, 1, {{}, {}, std::vector(20, pack), {}});
        const auto dialog = make<ChestTakeOutDialog>(chest);
        DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
        DialogsManager::addDialog(dialog);
        for (int tap = 0; tap < state.range(0); ++tap) {
            dialog->close();
            for (int i = 0; i < 240; ++i)
                frame();
        }
        for (auto _ : state)
            frame();
        state.counters["calls"] = double(list.calls.size());
        stage->destroy();
        releaseShared();
    }
    device = Device();
}
BENCHMARK(chestTakeOut)->Arg(1)->Arg(21)->Unit(benchmark::kMillisecond);

}
