// A bundle of related animations (timelines) in one file, such as the cat, the chests or the splashes.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "game/assets/loading/GAFClipWrapper.h"

class ClipBundle;
class GAFBundleLoader;

class MovieClipAsset : public AssetBase {
public:
    /// The timeline played when none is named.
    static constexpr const char* DEFAULT_TIMELINE = "rootTimeline";

    // Two bundles with animations that many screens use; never purged. The folders content/animations/pack_base and
    // pack_common show which animation is in which bundle.
    static MovieClipAsset* PackBase();
    static MovieClipAsset* PackCommon();
    // The cats of the reconnect dialog and of the new version dialog; purged when no longer needed
    static MovieClipAsset* CatDisconnect();
    static MovieClipAsset* CatIdle();

    /// `isRemovable` allows the game to unload the asset when no screen needs it.
    explicit MovieClipAsset(const std::string& name, bool isRemovable = true);
    ~MovieClipAsset() override;

    void purge() override;
    /// False only for PackBase() and PackCommon().
    bool isOptional() const override;
    std::string toString() const override;

    // A linkage id is the name of a timeline. GAF, in names, stands for the bundles' animation format.

    /// Returns a clip of the timeline, or null if the bundle is not loaded or lacks the timeline. Only the default
    /// timeline has a pool: its clips ignore `loop`, and the caller must start them with joinClock(). For any other
    /// timeline, this does the same as getClipByLinkage().
    Ref<GAFClipWrapper> getFromPool(const std::string& linkageID = DEFAULT_TIMELINE, bool loop = false);
    /// Creates a new clip, which has already joined the animation clock. Returns null like getFromPool().
    Ref<GAFClipWrapper> getClipByLinkage(const std::string& linkageID, bool loop = false);
    Timeline* getGAFTimelineByLinkage(const std::string& linkageID = DEFAULT_TIMELINE) const;
    /// Puts a clip of the default timeline back into the pool, and frees a clip of any other timeline. The clip must
    /// have left the stage.
    void putToPool(GAFClipWrapper* movieClip);

private:
    void startLoading() override;
    void build() override;
    void logFailure() const override;

    Ref<GAFBundleLoader> packageLoader_;
    Ref<ClipBundle> gafBundle_;
    std::vector<Ref<GAFClipWrapper>> pool_;
};
