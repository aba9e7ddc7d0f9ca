// A test fixture for views: a stage sized like the game's, with fonts but without a window.
#pragma once
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/display/Stage.h"
#include "runtime/storage/files.h"
#include "runtime/text/FontBook.h"
#include "testing/DeviceTest.h"
#include "testing/tap.h"

class GameViewTest : public DeviceTest {
protected:
    static void SetUpTestSuite() { FontBook::shared().load(programFolder() + "pack/fonts"); }

    GameViewTest() { startWithStage(); }
    ~GameViewTest() override { stage->destroy(); }

    /// Restarts with another edition or device. `name` is the name of the emulated device, such as "tablet".
    void startWithStage(Edition edition = Edition::google, const std::string& name = "phone")
    {
        if (stage)
            stage->destroy();
        stage = nullptr;
        start(edition, name);
        stage = make<Stage>(layoutHelper()->stageWidth(), layoutHelper()->stageHeight());
        stage->setWindowSize(int(layoutHelper()->stageWidth()), int(layoutHelper()->stageHeight()));
        gameManager()->setStage(stage);
    }

    /// Points are in stage coordinates. `cancelled` simulates a touch that the system has ended.
    void touch(TouchPhase phase, Point at, bool cancelled = false) { stage->touch(0, phase, at, cancelled); }

    void tap(Point at) { tapStage(stage, at); }

    /// Advances animations, delayed calls and the layout. Timers and the server clock stand still.
    void wait(double seconds)
    {
        for (double left = seconds; left > 1e-9; left -= FRAME) {
            stage->enterFrame();
            animationClock.advance(std::min(left, FRAME));
            layoutPhase.run();
        }
    }

    static constexpr double FRAME = 1.0 / 60;
    Ref<Stage> stage;
};
