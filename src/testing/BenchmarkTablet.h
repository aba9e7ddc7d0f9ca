// An emulated tablet in a hidden window, for benchmarks that measure whole frames.
#pragma once
#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "runtime/core/time.h"
#include "runtime/device/Heartbeat.h"
#include "runtime/device/Window.h"
#include "runtime/drawing/GlRenderer.h"
#include "runtime/text/FontBook.h"
#include "testing/loadFromPack.h"
#include "testing/processorTime.h"

// Makes the OpenGL driver accept all calls but draw nothing.
inline const int benchmarkDriver = setenv("GALLIUM_NOOP", "1", 0);

/// Each frame advances all animations, writes the draw list and submits it to the driver.
class BenchmarkTablet {
public:
    BenchmarkTablet()
    {
        stage_->setWindowSize(device.screenWidth, device.screenHeight);
        gameManager()->setStage(stage_);
        loadFromPack({AtlasAsset::CommonAtlas(), AtlasAsset::LoadingAtlas(), MovieClipAsset::PackBase()});
    }

    ~BenchmarkTablet()
    {
        stage_->destroy();
        releaseShared();
        device = Device();
    }

    /// Advances the game by one frame and draws it.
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

    Stage* stage() const { return stage_; }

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
