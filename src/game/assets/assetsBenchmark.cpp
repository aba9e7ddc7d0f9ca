#include "game/GameManager.h"
#include "game/assets/AssetsManager.h"
#include "game/assets/AtlasAsset.h"
#include "game/assets/BackgroundAsset.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/assets/SoundAsset.h"
#include "game/assets/SoundZipAsset.h"
#include "game/assets/XmlAsset.h"
#include "game/assets/index/AssetIndexManager.h"
#include "game/core/BackgroundThreadManager.h"
#include "game/core/Settings.h"
#include "game/session/LoadAssetIndices.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/device/Device.h"
#include "runtime/storage/files.h"
#include "testing/HostProgram.h"
#include "testing/playUntil.h"

#include <benchmark/benchmark.h>

namespace {

/// Returns null for files that belong to another asset or to the small screens' set.
Ref<IAsset> assetAt(const std::string& path)
{
    if (path.starts_with("480/"))
        return nullptr;
    const std::string name = path.substr(0, path.rfind('.'));
    const auto below = [](const std::string& file, const std::string& folder) {
        return file.starts_with(folder) ? file.substr(folder.size()) : "";
    };
    if (const std::string image = below(path, "720/images/"); !image.empty())
        return make<ImageAsset>(image);
    if (const std::string bundle = below(name, "720/animations/"); !bundle.empty())
        return make<MovieClipAsset>(bundle);
    if (path.ends_with(".atf"))
        return make<AtlasAsset>(below(name, "720/"));
    if (path.starts_with("backgrounds/"))
        return make<BackgroundAsset>(path);
    if (path.ends_with(".pex"))
        return make<XmlAsset>(path);
    if (path.ends_with(".mp3"))
        return make<SoundAsset>(path, SoundAsset::TYPE_SOUNDTRACK);
    if (path.ends_with(".zip"))
        return make<SoundZipAsset>(path);
    return nullptr;
}

AssetList wholePack()
{
    AssetList assets;
    for (const std::string& line : split(readFile(programFolder() + "pack/assetIndex.txt"), '\n'))
        if (const std::vector<std::string> fields = split(line, ';'); fields.size() == 4)
            if (Ref<IAsset> asset = assetAt(fields[1]))
                assets.push_back(std::move(asset));
    return assets;
}

void readIndices()
{
    const std::string folder = "http://" + device.host + ":9093/assets/";
    Settings::instance()->parseFromJSON(R"({"s3_assets_directory":")" + folder + R"("})");
    const auto indices = make<LoadAssetIndices>();
    indices->execute();
    playUntil([&] { return indices->finished(); });
}

struct LoadTimes {
    double seconds = 0;
    double longestFrame = 0; // milliseconds
};

/// Loads with the frame budget of the loading screen.
LoadTimes load(const AssetList& assets)
{
    using namespace std::chrono;
    gameManager()->backgroundThreadManager()->setBudgetForBlockingLoad();
    bool done = false;
    LoadTimes times;
    const auto begin = steady_clock::now();
    AssetsManager::instance()->loadAssetsIfNeeded(assets, always([&done] { done = true; }));
    while (!done) {
        const auto frame = steady_clock::now();
        arrivals.run();
        animationClock.advance(1.0 / 60);
        Object::sweep();
        const double worked = duration<double, std::milli>(steady_clock::now() - frame).count();
        times.longestFrame = std::max(times.longestFrame, worked);
        std::this_thread::sleep_until(frame + microseconds(16'667));
    }
    times.seconds = duration<double>(steady_clock::now() - begin).count();
    return times;
}

void waitUntilCached(const AssetList& assets)
{
    playUntil([&] {
        return std::ranges::all_of(assets, [](const Ref<IAsset>& asset) {
            return AssetsManager::instance()->assetIndexManager()->cachedFileIsUpToDate(asset->uri());
        });
    });
    playUntil([frames = 90]() mutable { return --frames == 0; }); // waits for the index to be saved
}

/// Loads the whole pack: from a local host on the first start, from the cache on the second.
void loadWholePack(benchmark::State& state)
{
    const HostProgram host;
    for (auto _ : state) {
        LoadTimes times;
        for (std::int64_t start = 1; start <= state.range(0); ++start) {
            readIndices();
            const AssetList assets = wholePack();
            times = load(assets);
            if (start < state.range(0))
                waitUntilCached(assets);
            state.counters["assets"] = double(assets.size());
            endRun();
        }
        state.SetIterationTime(times.seconds);
        state.counters["longest_frame_ms"] = times.longestFrame;
    }
}

BENCHMARK(loadWholePack)
    ->ArgName("start")
    ->Arg(1)
    ->Arg(2)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kSecond);

}
