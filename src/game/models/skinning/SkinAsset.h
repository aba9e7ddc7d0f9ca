// An asset of a skin that remembers whether loading it failed, so that the default skin can be used instead. `Asset`
// is the asset class to extend, such as AtlasAsset.
#pragma once
#include "runtime/core/Callback.h"

template <class Asset>
class SkinAsset : public Asset {
public:
    /// If an optional asset fails, the screen that waits for it opens without it.
    SkinAsset(const std::string& path, bool optional) : Asset(path), optional_(optional) { }

    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override
    {
        failed_ = false;
        Asset::load(onComplete, {this, [this, onError] {
            failed_ = true;
            onError();
        }});
    }

    bool isOptional() const override { return optional_; }
    bool failed() const { return failed_; }
    /// Resets failed() to false. load() does this too.
    void clearFailure() { failed_ = false; }

private:
    bool optional_;
    bool failed_ = false;
};
