/*
 * Hands out one shared asset per image name and purges unused images when their total size exceeds
 * the budget. The check runs on each request, when an image loses its last parent, and every
 * second while the total is too high.
 */
#include "game/assets/loading/LoadManager.h"

#include "game/assets/ImageAsset.h"
#include "game/net/TimeService.h"
#include "runtime/storage/CacheFolder.h"
#include "runtime/storage/files.h"

LoadManager::LoadManager()
{
    setApplicationFolder(programFolder() + "pack/packaged");
}

LoadManager::~LoadManager() = default;

void LoadManager::setApplicationFolder(const std::string& path)
{
    // Needs worker_, which exists even when the constructor calls this, because member
    // initializers run before its body.
    applicationFolder_ = make<CacheFolder>(path, worker_);
}

ImageAsset* LoadManager::getImageAssetByName(const std::string& name, const Object* parent)
{
    Ref<ImageAsset>& asset = imageAssetsByName_[name];
    if (!asset)
        asset = make<ImageAsset>(name);
    asset->addParent(parent);
    asset->addParentRemoveCallback({this, &LoadManager::checkImageAssets});
    checkImageAssets();
    return asset;
}

void LoadManager::releaseParent(const Object* parent)
{
    // removeParent() can call checkImageAssets(), which walks the same map. Neither loop may
    // therefore add or erase entries.
    for (const auto& [name, asset] : imageAssetsByName_)
        asset->removeParent(parent);
}

void LoadManager::releasePurgeLock(const std::string& id)
{
    for (const auto& [name, asset] : imageAssetsByName_)
        asset->releasePurgeLock(id);
}

// Called again every second until the images fit into the budget.
void LoadManager::checkImageAssets()
{
    std::size_t total = 0;
    for (const auto& [name, asset] : imageAssetsByName_)
        total += asset->imageSize();
    if (total <= IMAGE_ASSETS_COUNT_LIMIT) {
        TimeService::removeOneSecondCallback({this, &LoadManager::checkImageAssets});
        return;
    }
    TimeService::addOneSecondCallback({this, &LoadManager::checkImageAssets});
    // Purged assets stay in the map, so pointers handed out earlier remain valid.
    for (const auto& [name, asset] : imageAssetsByName_)
        if (asset->loaded() && asset->isRemovable())
            asset->purge();
}
