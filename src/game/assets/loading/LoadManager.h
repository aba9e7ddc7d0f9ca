// A cache of image assets by name with a memory budget. Also owns the loading threads and the bundled content folder.
#pragma once
#include "runtime/core/Worker.h"
#include "runtime/core/shared.h"

class CacheFolder;
class ImageAsset;

class LoadManager : public Object {
public:
    static LoadManager* instance() { return shared<LoadManager>(); }

    /// Despite its name, the memory budget in bytes. Exceeding it purges all unused images.
    static constexpr std::size_t IMAGE_ASSETS_COUNT_LIMIT = 20 << 20;

    LoadManager();
    ~LoadManager() override;

    /// Returns the shared asset for an image file. `name` is the file's path in the images folder. This function does
    /// not load the image: call load() on the asset. Pass the view that shows the image as `parent` to prevent purging.
    ImageAsset* getImageAssetByName(const std::string& name, const Object* parent = nullptr);
    /// Call this when `parent` no longer shows any images, so that its images can be purged.
    void releaseParent(const Object* parent);
    /// Releases the purge lock with this id on every image; see ImageAssetBase::addPurgeLock().
    void releasePurgeLock(const std::string& id);

    /// The thread that reads and writes files, one at a time.
    Worker* worker() const { return worker_; }
    /// The threads that read and decode assets. They don't write files.
    Worker* decoder() const { return decoder_; }
    /// A separate decoding thread for sound effects, so that many short files don't wait for a few large ones.
    Worker* effectDecoder() const { return effectDecoder_; }
    /// The files bundled with the program.
    CacheFolder* applicationFolder() const { return applicationFolder_; }
    void setApplicationFolder(const std::string& path);

private:
    void checkImageAssets();

    Ref<Worker> worker_ = make<Worker>();
    Ref<Worker> decoder_ = make<Worker>(4); // two load queues start two assets each
    Ref<Worker> effectDecoder_ = make<Worker>();
    Ref<CacheFolder> applicationFolder_;
    std::unordered_map<std::string, Ref<ImageAsset>> imageAssetsByName_;
};
