#include "game/assets/loading/AssetQueue.h"

#include "game/assets/AssetsManager.h"
#include "runtime/core/time.h"

namespace {

constexpr std::int64_t START_BUDGET = 50; // milliseconds per frame for starting loads

}

AssetQueue* AssetQueue::load(AssetList assetsToLoad, const Callback<>& onComplete)
{
    AssetsManager::deployToSosTrace(
        name_ + " AssetQueue.load > assetsToLoad : " + std::to_string(assetsToLoad.size()), SOSLog::FINER);
    assetsToLoad_ = std::move(assetsToLoad);
    onComplete_ = onComplete;
    frameCallback_ = animationClock.everyFrame(always([self = Ref(this)] { self->onFrame(); }));
    return this;
}

void AssetQueue::loadNext(const AssetList& assets)
{
    if (frameCallback_)
        assetsToLoad_.insert(assetsToLoad_.begin(), assets.begin(), assets.end());
}

void AssetQueue::onFrame()
{
    const std::int64_t start = uptime();
    while (!assetsToLoad_.empty() && inFlight() < concurrentLoadLimit && uptime() - start < START_BUDGET)
        startNext();
    checkQueue();
}

int AssetQueue::inFlight() const
{
    return int(std::ranges::count_if(loadingAssets_, &IAsset::loading));
}

void AssetQueue::startNext()
{
    const Ref<IAsset> asset = std::move(assetsToLoad_.front());
    assetsToLoad_.erase(assetsToLoad_.begin());
    if (!asset || asset->loaded()
        || std::find(loadingAssets_.begin(), loadingAssets_.end(), asset) != loadingAssets_.end())
        return;
    loadingAssets_.push_back(asset);
    AssetsManager::deployToSosTrace(name_ + "loading item : " + asset->toString(), SOSLog::FINER);
    asset->load({this, &AssetQueue::checkQueue},
        always([failed = Weak<IAsset>(asset), queue = Weak<AssetQueue>(this)] {
        if (failed)
            onAssetFailed(failed, queue);
    }));
}

void AssetQueue::checkQueue()
{
    if (!frameCallback_)
        return;
    double progress = 0;
    for (const IAsset* asset : loadingAssets_)
        progress += asset->loading() ? asset->progress() : 1;
    if (progress > 0)
        progress /= double(assetsToLoad_.size() + loadingAssets_.size());
    if (std::exchange(progess_, progress) != progress)
        dispatchEvent(CHANGE);
    if (!assetsToLoad_.empty() || inFlight() > 0 || !frameCallback_)
        return;
    const Callback<> onComplete = onComplete_;
    end();
    onComplete();
}

// The queue is null if it was abandoned and has been freed.
void AssetQueue::onAssetFailed(IAsset* asset, AssetQueue* queue)
{
    if (asset->isOptional()) {
        const char* kind = asset->uri().starts_with("sounds/") ? "Sound" : "Optional";
        sosTrace(std::string(kind) + " asset is missing : " + asset->uri(), SOSLog::ERROR);
        AssetsManager::instance()->markSkipped(asset);
        if (queue)
            std::erase(queue->loadingAssets_, asset);
        return;
    }
    AssetsManager::deployToSosTrace("Asset failed", SOSLog::DEBUG);
    AssetsManager::instance()->dispatchEvent(AssetLoadingEvent::FAIL, asset->uri());
    if (queue)
        queue->stop();
}

void AssetQueue::stop()
{
    end();
    for (const Ref<IAsset>& asset : std::exchange(loadingAssets_, {}))
        if (asset->isRemovable())
            asset->purge();
}

void AssetQueue::emptyUnloadedAndRemoveListeners()
{
    end();
}

void AssetQueue::end()
{
    animationClock.cancel(std::exchange(frameCallback_, 0));
    assetsToLoad_.clear();
    onComplete_ = {};
}
