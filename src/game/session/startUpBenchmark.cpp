#include "game/Game.h"
#include "game/Preloader.h"
#include "runtime/device/MainLoop.h"
#include "runtime/device/Window.h"
#include "testing/HostProgram.h"
#include "testing/processorTime.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <thread>

namespace {

using namespace std::chrono;

/// Seconds since the window opened
struct Waited {
    double signIn = 0;
    double lobby = 0;
    double signInProcessor = 0; // CPU time of the game's thread
    double receivedMegabytes = 0; // before the lobby
};

/// Returns what has passed through the loopback device, so other programs must not use it.
double loopbackMegabytes()
{
    const std::string table = readFile("/proc/net/dev");
    return std::stod(table.substr(table.find(" lo:") + 4)) / 1e6;
}

Waited startGame()
{
    const auto begin = steady_clock::now();
    const double processorAtBegin = processorMilliseconds(), receivedAtBegin = loopbackMegabytes();
    Window window("benchmark", device.screenWidth, device.screenHeight, true);
    const auto stage = make<Stage>(device.screenWidth, device.screenHeight);
    stage->setScreen(device.screenWidth, device.screenHeight);
    MainLoop loop(window, *stage);
    stage->overlay()->addChild(make<Preloader>(programFolder() + "pack/"));

    auto playUntil = [&, last = begin](const std::function<bool()>& condition) mutable {
        while (!condition()) {
            std::this_thread::sleep_until(last + microseconds(16'667));
            const auto now = steady_clock::now();
            if (now - begin > minutes(1))
                throw std::runtime_error("The game does not start");
            loop.frame(std::min(0.1, duration<double>(now - last).count()));
            glFinish(); // a visible window waits for the driver, too
            last = now;
        }
        return duration<double>(steady_clock::now() - begin).count();
    };
    Waited waited;
    waited.signIn = playUntil([] { return Game::current() && Game::current()->isSignInComplete(); });
    waited.signInProcessor = (processorMilliseconds() - processorAtBegin) / 1000;
    waited.lobby = playUntil([] { return Game::current()->gameScreen(); });
    waited.receivedMegabytes = loopbackMegabytes() - receivedAtBegin;
    playUntil([frames = 300]() mutable { return --frames == 0; }); // waits until the downloads are cached
    stage->destroy();
    return waited;
}

/// Measures the startup time on a phone: first with an empty cache, then with a full one.
void startUp(benchmark::State& state)
{
    const HostProgram host;
    for (auto _ : state) {
        Waited waited;
        for (std::int64_t start = 1; start <= state.range(0); ++start) {
            waited = startGame();
            endRun();
        }
        state.SetIterationTime(waited.signIn);
        state.counters["lobby_s"] = waited.lobby;
        state.counters["cpu_s"] = waited.signInProcessor;
        state.counters["received_mb"] = waited.receivedMegabytes;
    }
}

BENCHMARK(startUp)->ArgName("start")->Arg(1)->Arg(2)->Iterations(1)->UseManualTime()->Unit(
    benchmark::kSecond);

}
