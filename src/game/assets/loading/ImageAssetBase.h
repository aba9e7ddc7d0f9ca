// Base class of image assets that can be purged when unused.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

#include <set>

class ImageAssetBase : public AssetBase {
public:
    /// Registers a parent: an object that uses the image. The image is not purged until all parents are removed or
    /// destroyed.
    void addParent(const Object* parent);
    /// Unregisters a parent. If no parent is left, calls the callbacks that addParentRemoveCallback() has added.
    void removeParent(const Object* parent);
    void addParentRemoveCallback(const Callback<>& callback) { parentRemoved_.addCallback(callback); }
    std::size_t usageCount() const;
    bool isInUse() const { return usageCount() > 0; }

    /// Prevents purging even without a parent. Locks do not nest: one release clears the id.
    void addPurgeLock(const std::string& id) { purgeLocks_.insert(id); }
    void releasePurgeLock(const std::string& id) { purgeLocks_.erase(id); }
    bool hasPurgeLock() const { return !purgeLocks_.empty(); }

    bool isRemovable() const override { return !isInUse() && !hasPurgeLock(); }
    bool isOptional() const override { return true; }

    /// Calls addParent(), which ignores a null parent, and then load().
    void loadForParent(
        const Callback<>& onComplete = {}, const Callback<>& onError = {}, const Object* parent = nullptr);

protected:
    ImageAssetBase(std::string name, std::string uri);

    /// Returns the image's path for the current resolution.
    static std::string pathOf(std::string_view name);
    /// Creates the texture, or returns the not-found texture if the bitmap is too large for the GPU.
    static Texture upload(Bitmap bitmap, const std::string& name);

private:
    std::vector<Weak<const Object>> parents_;
    std::set<std::string> purgeLocks_;
    CallbackContainer<> parentRemoved_;
};
