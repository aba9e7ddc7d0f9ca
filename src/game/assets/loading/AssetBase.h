// What all assets have in common: their files, and those who wait for them.
#pragma once
#include "game/assets/loading/IAsset.h"
#include "game/core/CallbackContainer.h"

class AssetLoader;

class AssetBase : public IAsset {
public:
    ~AssetBase() override;

    void load(const Callback<>& onComplete = {}, const Callback<>& onError = {}) override;
    void purge() override;
    bool isRemovable() const override { return isRemovable_; }
    bool loaded() const override { return loaded_; }
    /// All its files count alike.
    double progress() const override;
    const std::string& uri() const override { return uri_; }
    void clearListeners() override;
    std::string toString() const override;
    /// Waits for the end of a load without starting one.
    void addCompleteCallback(const Callback<>& callback) { completeCallbacks_.addCallback(callback); }

    void removeCompleteCallback(const Callback<>& callback) { completeCallbacks_.removeCallback(callback); }
    void removeErrorCallback(const Callback<>& callback) { errorCallbacks_.removeCallback(callback); }

    /// As it was asked for
    const std::string& name() const { return name_; }
    bool loading() const { return loading_; }

protected:
    /// Who is told how a load ends: whoever asked last, or everybody, the last first.
    enum class Tells { theLast, everybody };

    AssetBase(std::string name, std::string uri, bool isRemovable, Tells tells = Tells::theLast);

    /// Creates the loaders of its files, and hands each to startLoader().
    virtual void startLoading() = 0;
    void startLoader(Ref<AssetLoader> loader);
    /// Makes what the game shows or plays, once all files are there. The asset has failed if this throws.
    virtual void build() = 0;
    /// Writes to the asset log by default.
    virtual void logFailure() const;

private:
    void onFileLoaded();
    void fail();
    void stopLoading();

    std::string name_, uri_;
    bool isRemovable_;
    Tells tells_;
    bool loaded_ = false;
    bool loading_ = false;
    std::vector<Ref<AssetLoader>> trackedLoaders_;
    CallbackContainer<> completeCallbacks_, errorCallbacks_;
};
