// Loads a list of assets, two at a time, and tells how far it has come.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "runtime/core/Clock.h"
#include "runtime/core/EventDispatcher.h"

/// Good for one list. The clock holds it while it works.
///
/// Optional assets that fail are skipped. Any other failure ends the queue: AssetsManager dispatches it, and the
/// removable assets loaded so far are purged.
class AssetQueue : public EventDispatcher {
public:
    /// There is another progess() now.
    static constexpr EventType<> CHANGE{"change"};

    explicit AssetQueue(std::string name) : name_(std::move(name)) { }

    /// Nothing starts before the next frame. `onComplete` is called when all are loaded.
    AssetQueue* load(AssetList assetsToLoad, const Callback<>& onComplete = {});
    /// 0 to 1
    double progess() const { return progess_; }

    /// Gives up, and purges the removable assets that it has started.
    void stop();
    /// Starts nothing more. What is under way goes on.
    void emptyUnloadedAndRemoveListeners();

protected:
    /// Before all that wait, unless the queue has ended. They also keep their places further back, where the queue
    /// passes over what is loaded.
    void loadNext(const AssetList& assets);

private:
    void onFrame();
    void onAssetFailed(IAsset* asset);
    void startNext();
    void checkQueue();
    int inFlight() const;
    void end();

    static constexpr int concurrentLoadLimit = 2;

    std::string name_;
    AssetList assetsToLoad_; // the first is next
    AssetList loadingAssets_; // all that were started
    Callback<> onComplete_;
    double progess_ = 0;
    ClockId working_ = 0;
};
