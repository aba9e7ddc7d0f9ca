// Tracks one kind of skin (dauber, card back or voice): the one in use, the one that will replace it once
// loaded, and a small cache of loaded skins.
#pragma once
#include "game/models/skinning/SkinBase.h"

class SkinSelection : public Object {
public:
    /// `onSwitched` is called when a switch has completed.
    SkinSelection(Ref<SkinBase> defaultSkin, std::size_t maxLoaded, Callback<> onSwitched);

    SkinBase* defaultSkin() const { return default_; }
    SkinBase* selected() const { return selected_; }

    /// Selects a skin without loading it (null is the default) and forgets the cache and the pending switch.
    void reset(SkinBase* skin);
    /// Appends the selected skin's assets. A skin that has failed to load is replaced by the default first.
    void addToLoad(AssetList& list);
    /// Loads a skin into the cache. With `makeCurrent` it is selected once loaded, or the default if it fails.
    void load(SkinBase* skin, bool makeCurrent);
    /// Restarts loading the pending skin, if any. Call it after that skin's assets have been replaced.
    void resumeSwitch();
    /// Unloads every cached skin that is neither selected nor pending.
    void clean();

private:
    bool isNeeded(const SkinBase* skin) const { return skin == selected_ || skin == pending_; }
    void evictOldest();
    void finishSwitch();
    void onLoadError();

    Ref<SkinBase> default_, selected_, pending_;
    std::vector<Ref<SkinBase>> loaded_; // oldest first
    std::size_t maxLoaded_;
    Callback<> onSwitched_;
};
