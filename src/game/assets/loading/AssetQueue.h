// Loads a list of assets, two at a time, and reports progress.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "runtime/core/Clock.h"
#include "runtime/core/EventDispatcher.h"

/// Single use. The queue keeps itself alive while it is loading.
///
/// Optional assets (see IAsset::isOptional()) that fail are skipped. Any other failure stops the queue: AssetsManager
/// dispatches AssetLoadingEvent::FAIL, and the removable assets (see IAsset::isRemovable()) loaded so far are purged.
/// The queue does not wait for assets that others have purged since it started them.
class AssetQueue : public EventDispatcher {
public:
    /// The progress has changed.
    static constexpr EventType<> CHANGE{"change"};

    explicit AssetQueue(std::string name) : name_(std::move(name)) { }

    /// Starts loading in the next frame, and calls `onComplete` when all assets are loaded.
    AssetQueue* load(AssetList assetsToLoad, const Callback<>& onComplete = {});
    /// The progress of the whole list, from 0 to 1. The name lacks an "r".
    double progess() const { return progess_; }

    /// Cancels the queue and purges the removable assets it has started.
    void stop();
    /// Ends the queue without purging. Assets that are already loading continue; the others are not loaded.
    /// `onComplete` is not called, but a failure still dispatches AssetLoadingEvent::FAIL.
    void emptyUnloadedAndRemoveListeners();

protected:
    /// Inserts the assets at the front of the queue, unless it has ended. An asset that was already queued is still
    /// loaded only once.
    void loadNext(const AssetList& assets);

private:
    void onFrame();
    static void onAssetFailed(IAsset* asset, AssetQueue* queue);
    void startNext();
    void checkQueue();
    int inFlight() const;
    void end();

    static constexpr int concurrentLoadLimit = 2;

    std::string name_;
    AssetList assetsToLoad_; // in loading order
    AssetList loadingAssets_; // every asset started so far
    Callback<> onComplete_;
    double progess_ = 0;
    ClockId frameCallback_ = 0; // 0 unless running
};
