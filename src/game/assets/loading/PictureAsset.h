// What is common to pictures that can be purged when nobody uses them.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "runtime/drawing/Texture.h"

#include <set>

class PictureAsset : public AssetBase {
public:
    /// Whoever uses the picture is its parent, until it is removed or gone.
    void addParent(const Object* parent);
    /// Also without a parent it tells those who listen, if none is left.
    void removeParent(const Object* parent);
    void addParentRemoveCallback(const Callback<>& callback) { parentRemoved_.addCallback(callback); }
    std::size_t usageCount() const;
    bool isInUse() const { return usageCount() > 0; }

    /// Keeps the picture without a parent. Each id counts once.
    void addPurgeLock(const std::string& id) { purgeLocks_.insert(id); }
    void releasePurgeLock(const std::string& id) { purgeLocks_.erase(id); }
    bool hasPurgeLock() const { return !purgeLocks_.empty(); }

    bool isRemovable() const override { return !isInUse() && !hasPurgeLock(); }

    void loadForParent(
        const Callback<>& onComplete = {}, const Callback<>& onError = {}, const Object* parent = nullptr);

protected:
    PictureAsset(std::string name, std::string uri);

    /// The file of a picture in the size that the game uses
    static std::string pathOf(std::string_view name);
    /// Shows the not-found texture instead if it is too large for the graphics card.
    static Texture upload(Bitmap bitmap, const std::string& name);

private:
    std::vector<Weak<const Object>> parents_;
    std::set<std::string> purgeLocks_;
    CallbackContainer<> parentRemoved_;
};
