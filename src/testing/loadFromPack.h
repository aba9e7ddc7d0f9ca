// Loads assets directly from the built pack, without a host. For the gallery and view tests.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/assets/loading/LoadManager.h"
#include "game/core/LayoutHelper.h"
#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/device/Device.h"
#include "runtime/storage/files.h"

#include <thread>

/// Returns when all are loaded. Example: loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase()})
/// Throws std::runtime_error if one is missing.
inline void loadFromPack(const AssetList& assets)
{
    LoadManager::instance()->setApplicationFolder(programFolder() + "pack");
    layoutHelper(); // created now, so that it fits the original device
    // Replace the emulated device by a phone while loading, because the canvas edition loads only from a host.
    struct MobileDevice {
        ~MobileDevice() { std::swap(device, original); }
        Device original = std::exchange(device, Device());
    } mobileDevice;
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
