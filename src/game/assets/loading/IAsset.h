// Something of the content that has to be loaded before it can be shown or heard.
#pragma once
#include "runtime/core/Callback.h"

class IAsset : public Object {
public:
    /// One of the two is called, at once or later.
    virtual void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) = 0;
    /// Gives the memory back. It can be loaded again.
    virtual void purge() = 0;
    /// Whether it may be purged when the next screen does not need it.
    virtual bool isRemovable() const = 0;
    /// Whether a load queue skips it when it fails, instead of reporting a loading error.
    virtual bool isOptional() const { return false; }
    virtual bool loaded() const = 0;
    /// 0 to 1, while it is loading
    virtual double progress() const = 0;
    /// The path of its main file
    virtual const std::string& uri() const = 0;
    /// Those who wait are not called; the loading goes on.
    virtual void clearListeners() = 0;
    virtual std::string toString() const = 0;
};

/// It may hold an asset twice, and empty entries.
using AssetList = std::vector<Ref<IAsset>>;
