// Base class of the three kinds of skin: daubers, card skins and callers' voices. It adds loading to
// CustomizerItemBase, since a skin's assets have to be loaded before it can be used.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/models/skinning/CustomizerItemBase.h"

class SkinBase : public CustomizerItemBase {
public:
    using CustomizerItemBase::CustomizerItemBase;

    /// Appends the skin's assets to the list of assets that a screen waits for.
    virtual void addToLoad(AssetList& list) = 0;
    virtual void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) = 0;
    virtual void unload() = 0;
    /// Whether everything that a round needs is loaded.
    virtual bool isUsable() const = 0;
    /// Whether the last attempt to load the assets failed.
    virtual bool loadFailed() const = 0;
    /// Returns the name of the bitmap font for numbers on the bingo cards. A card skin has the font of the numbers that
    /// are not daubed, and a dauber has the font of the daubed ones. A voice returns an empty string.
    virtual std::string numberFontName() const { return {}; }
};
