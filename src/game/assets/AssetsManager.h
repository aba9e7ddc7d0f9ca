// Tracks requested assets and loads those that a screen needs.
#pragma once
#include "game/Constants.h"
#include "game/assets/loading/AssetQueue.h"
#include "game/logging/sosTrace.h"
#include "runtime/core/shared.h"

class AssetIndexManager;
class IScreen;

struct AssetLoadingEvent {
    /// Dispatched with the path of a queued asset that failed to load.
    static constexpr EventType<std::string> FAIL{"asset_fail"};
};

/// Tracks an asset from the first request until a screen change purges it.
class AssetsManager : public EventDispatcher {
public:
    static AssetsManager* instance() { return shared<AssetsManager>(); }

    AssetsManager();
    ~AssetsManager() override;

    /// Like sosTrace(), but for the detailed log of asset loading, which is off by default.
    template <class... Things>
    static void deployToSosTrace(const Things&... things)
    {
        if constexpr (Constants::ASSET_MANAGER_SOS_LOG_ENABLED)
            sosTrace(things...);
    }

    /// Tracks the version of each file on the content host and in the local cache.
    AssetIndexManager* assetIndexManager() const { return assetIndexManager_; }

    /// Returns true if all these assets were requested through this manager, and each one is loaded or was passed to
    /// markSkipped().
    bool checkIfAssetsLoaded(const AssetList& assets) const;
    /// Records that an optional asset has failed, so that no screen waits for it.
    void markSkipped(IAsset* asset);
    /// Loads a screen's assets and purges the removable assets that it does not need. The mobile editions purge before
    /// loading, unless the loading screen is shown. In all other cases, the purge follows the load.
    /// If everything is already loaded, calls `onComplete` immediately and returns null. `name` is only for the log.
    AssetQueue* loadAssetsForScreen(
        IScreen* screen, const Callback<>& onComplete = {}, const std::string& name = "unnamed");
    /// Loads the assets not requested yet. If there are none, calls `onComplete` immediately and returns null, even if
    /// earlier requests are still loading. `name` is only for the log.
    AssetQueue* loadAssetsIfNeeded(
        const AssetList& assets, const Callback<>& onComplete, const std::string& name = "unnamed");
    /// Loads the assets that are not loaded yet in several queues, because each loads only two at a time.
    void loadSideBySide(const AssetList& assets, const std::string& name);
    /// Cancels all pending loads, drops their callbacks and clears the list of skipped assets.
    void stopAllLoading();

private:
    AssetQueue* loadAssets(const AssetList& assets, const Callback<>& onComplete, const std::string& name);
    void remove(const AssetList& assets);
    bool isTracked(const IAsset* asset) const;

    Ref<AssetIndexManager> assetIndexManager_;
    AssetList trackedAssets_, skippedAssets_;
};
