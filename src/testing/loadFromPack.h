// For galleries and tests of views: assets from the pack beside the program, without a host.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/device/Device.h"
#include "runtime/storage/files.h"

#include <thread>

/// Returns when all are loaded: loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase()}).
/// Throws std::runtime_error when one is missing.
inline void loadFromPack(const AssetList& assets)
{
    LoadManager::instance()->setApplicationFolder(programFolder() + "pack");
    layoutHelper(); // measured on the device as it is
    // On a web page there is nothing beside the program, so it takes itself for a handset meanwhile.
    struct Handset {
        ~Handset() { std::swap(device, other); }
        Device other = std::exchange(device, Device());
    } handset;
    for (const Ref<IAsset>& asset : assets) {
        bool failed = false;
        asset->load({}, always([&failed] { failed = true; }));
        while (!asset->loaded() && !failed) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            arrivals.run();
            animationClock.advance(0);
        }
        if (failed)
            throw std::runtime_error(asset->toString() + " cannot be loaded");
    }
}
