// Manages one kind of skin (daubers, card skins or voices): the skin in use, the pending skin that replaces it once
// loaded, and a small cache of loaded skins.
#pragma once
#include "game/models/skinning/SkinBase.h"

class SkinSelection : public Object {
public:
    /// `maxLoaded` is the size of the cache. `onSwitched` is called when the pending skin has come into use.
    SkinSelection(Ref<SkinBase> defaultSkin, std::size_t maxLoaded, Callback<> onSwitched);

    SkinBase* defaultSkin() const { return default_; }
    /// The skin in use.
    SkinBase* selected() const { return selected_; }

    /// Puts a skin into use without loading it (null is the default). Clears the cache and the pending skin.
    void reset(SkinBase* skin);
    /// Appends the assets of the skin in use to `list`. If that skin has failed to load, the default replaces it
    /// first.
    void addToLoad(AssetList& list);
    /// Loads a skin into the cache. If `makeCurrent` is set, the skin comes into use once it has loaded, or the default
    /// skin if loading fails. Otherwise the skin in use stays.
    void load(SkinBase* skin, bool makeCurrent);
    /// Restarts loading the pending skin, if any. Call it for card skins when the layout has changed between phone
    /// and tablet, because each layout has its own card images.
    void resumeSwitch();
    /// Unloads every cached skin that is neither in use nor pending.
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
