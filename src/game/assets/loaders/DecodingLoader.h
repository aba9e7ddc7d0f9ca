// A file that is unpacked on the worker, so that no frame waits for it.
#pragma once
#include "game/GameManager.h"
#include "game/assets/loaders/AssetLoader.h"
#include "game/assets/loading/LoadManager.h"
#include "game/core/BackgroundThreadManager.h"
#include "game/logging/sosTrace.h"

/// T is plain data.
template <class T>
class DecodingLoader : public AssetLoader {
public:
    /// Runs on the worker, with the file's bytes and its path. Throws when they are damaged; then `complaint` begins
    /// the line in the log.
    using Decode = std::function<T(const std::string& bytes, const std::string& uri)>;

    DecodingLoader(std::string uri, Decode decode, std::string complaint)
        : AssetLoader(std::move(uri)), decode_(std::move(decode)), complaint_(std::move(complaint))
    {
    }

    /// Of a loader that has finished.
    T& content() { return *outcome_.value; }
    const T& content() const { return *outcome_.value; }

private:
    void process(std::function<Bytes()> read) override
    {
        LoadManager::instance()->worker()->run([decode = decode_, read, uri = uri()] {
            return decode(*read(), uri);
        }, {this, &DecodingLoader::onDecoded});
    }

    // Making textures and the like of it takes time too, so each loader waits for its turn.
    void onDecoded(::Outcome<T>& outcome)
    {
        outcome_ = std::move(outcome);
        gameManager()->backgroundThreadManager()->addNormalPriorityFunction(
            {this, &DecodingLoader::onProcessed});
    }

    void onProcessed()
    {
        if (outcome_.value) {
            onSuccessfulProcessing();
            return;
        }
        sosTrace(complaint_ + outcome_.error + " - " + uri(), SOSLog::ERROR);
        onFailedProcessing();
    }

    Decode decode_;
    std::string complaint_;
    ::Outcome<T> outcome_;
};
