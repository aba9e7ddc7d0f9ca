// A cosmetic item that has assets to load before it can be used: a dauber, a card back or a voice.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/models/skinning/CustomizerItemBase.h"

class SkinBase : public CustomizerItemBase {
public:
    using CustomizerItemBase::CustomizerItemBase;

    /// Appends the skin's assets to a screen's list of required assets.
    virtual void addToLoad(AssetList& list) = 0;
    virtual void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) = 0;
    virtual void unload() = 0;
    /// Whether everything that a round needs is loaded.
    virtual bool isUsable() const = 0;
    /// Whether the last load failed, including one by a screen's queue.
    virtual bool loadFailed() const = 0;
    /// Returns the name of the bitmap font that it draws cell numbers with, or an empty string.
    virtual std::string numberFontName() const { return {}; }
};
