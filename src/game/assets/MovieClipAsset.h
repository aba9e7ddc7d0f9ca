// The animations that belong together, in one file: the cat, the chests, the splashes.
#pragma once
#include "game/assets/loading/AssetBase.h"
#include "game/assets/loading/GAFClipWrapper.h"

class ClipBundle;
class GAFBundleLoader;

class MovieClipAsset : public AssetBase {
public:
    /// What a bundle shows unless it is asked for another
    static constexpr const char* DEFAULT_TIMELINE = "rootTimeline";

    // Always there once they are loaded
    static MovieClipAsset* PackBase();
    static MovieClipAsset* PackCommon();
    // While somebody needs them
    static MovieClipAsset* CatDisconnect();
    static MovieClipAsset* CatIdle();

    explicit MovieClipAsset(const std::string& name, bool isRemovable = true);
    ~MovieClipAsset() override;

    void purge() override;

    /// None before the bundle is loaded, or when it lacks the timeline. A clip of the default timeline plays once, and
    /// moves only when it joins the clock; all others have joined it already.
    Ref<GAFClipWrapper> getFromPool(const std::string& linkageID = DEFAULT_TIMELINE, bool loop = false);
    Ref<GAFClipWrapper> getClipByLinkage(const std::string& linkageID, bool loop = false);
    Timeline* getGAFTimelineByLinkage(const std::string& linkageID = DEFAULT_TIMELINE) const;
    /// Takes back a clip that has left the stage.
    void putToPool(GAFClipWrapper* movieClip);

private:
    void startLoading() override;
    void build() override;
    void logFailure() const override;

    Ref<GAFBundleLoader> packageLoader_;
    Ref<ClipBundle> gafBundle_;
    std::vector<Ref<GAFClipWrapper>> pool_;
};
