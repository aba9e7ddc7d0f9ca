// Knows which assets the game has asked for, and loads what a screen needs.
#pragma once
#include "game/Constants.h"
#include "game/assets/loading/AssetQueue.h"
#include "game/logging/sosTrace.h"
#include "runtime/core/shared.h"

class AssetIndexManager;
class IScreen;

struct AssetLoadingEvent {
    /// An asset of a queue cannot be had; the data is its path.
    static constexpr EventType<std::string> FAIL{"asset_fail"};
};

class AssetsManager : public EventDispatcher {
public:
    static AssetsManager* instance() { return shared<AssetsManager>(); }

    AssetsManager();
    ~AssetsManager() override;

    /// The log of everything that is loaded, which is mostly off.
    template <class... Things>
    static void deployToSosTrace(const Things&... things)
    {
        if constexpr (Constants::ASSET_MANAGER_SOS_LOG_ENABLED)
            sosTrace(things...);
    }

    AssetIndexManager* assetIndexManager() const { return assetIndexManager_; }

    /// Whether each asset was requested through this manager and is loaded or was skipped.
    bool checkIfAssetsLoaded(const AssetList& assets) const;
    /// Records that an optional asset has failed, so that no screen waits for it until the next reload.
    void markSkipped(IAsset* asset);
    /// Purges what only earlier screens needed, on handsets before the loading, and on the web and behind the loading
    /// screen after it. No queue when all is there already; then `onComplete` is called at once.
    AssetQueue* loadAssetsForScreen(
        IScreen* screen, const Callback<>& onComplete = {}, const std::string& name = "unnamed");
    /// Those that nobody has asked for yet. No queue without any; then `onComplete` is called at once, though others
    /// may still be on their way.
    AssetQueue* loadAssetsIfNeeded(
        const AssetList& assets, const Callback<>& onComplete, const std::string& name = "unnamed");
    /// Forgets what is not loaded yet, and who waits for it.
    void stopAllLoading();

private:
    AssetQueue* loadAssets(const AssetList& assets, const Callback<>& onComplete, const std::string& name);
    void remove(const AssetList& assets);
    bool isTracked(const IAsset* asset) const;

    Ref<AssetIndexManager> assetIndexManager_;
    AssetList trackedAssets_, skippedAssets_;
};
