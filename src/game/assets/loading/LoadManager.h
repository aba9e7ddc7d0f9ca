// The single pictures that the game shows by their names, held within a budget of memory; and what all loading needs.
#pragma once
#include "runtime/core/Worker.h"
#include "runtime/core/shared.h"

class CacheFolder;
class ImageAsset;

class LoadManager : public Object {
public:
    static LoadManager* instance() { return shared<LoadManager>(); }

    /// Bytes of memory. Beyond them all pictures are purged that nobody uses.
    static constexpr std::size_t IMAGE_ASSETS_COUNT_LIMIT = 20 << 20;

    LoadManager();
    ~LoadManager() override;

    /// The one picture of that name, which may still have to be loaded. Whoever shows it must be its parent.
    ImageAsset* getImageAssetByName(const std::string& name, const Object* parent = nullptr);
    /// The object shows no pictures any more.
    void releaseParent(const Object* parent);
    void releasePurgeLock(const std::string& id);

    /// Reads and unpacks files, one after the other.
    Worker* worker() const { return worker_; }
    /// The files that came with the program
    CacheFolder* applicationFolder() const { return applicationFolder_; }
    void setApplicationFolder(const std::string& path);

private:
    void checkImageAssets();

    Ref<Worker> worker_ = make<Worker>();
    Ref<CacheFolder> applicationFolder_;
    std::unordered_map<std::string, Ref<ImageAsset>> imageAssetsByName_;
};
