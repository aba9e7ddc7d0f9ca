// The interface of content that must be loaded before it can be shown or played.
#pragma once
#include "runtime/core/Callback.h"

class IAsset : public Object {
public:
    /// Calls one of the two callbacks, possibly before returning.
    virtual void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) = 0;
    /// Frees the memory. The asset can be loaded again.
    virtual void purge() = 0;
    /// Whether the asset may be purged when the next screen does not need it.
    virtual bool isRemovable() const = 0;
    /// Whether the game can do without the asset: if it fails to load, a load queue continues without reporting an
    /// error. This must hold for whatever the server's data and settings name, such as backgrounds and skins: a single
    /// missing file would otherwise lock out every player.
    virtual bool isOptional() const { return false; }
    virtual bool loaded() const = 0;
    /// Whether a load is in progress. purge() ends it without calling back.
    virtual bool loading() const = 0;
    /// Loading progress from 0 to 1.
    virtual double progress() const = 0;
    /// The path of the main file.
    virtual const std::string& uri() const = 0;
    /// Drops the pending callbacks; loading continues.
    virtual void clearListeners() = 0;
    virtual std::string toString() const = 0;
};

/// May contain duplicates and nulls.
using AssetList = std::vector<Ref<IAsset>>;
