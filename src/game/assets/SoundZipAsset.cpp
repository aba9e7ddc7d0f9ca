/*
 * Loads a zip file of sounds through ZipAsset and keeps them in a map, keyed by file name without
 * the extension.
 */
#include "game/assets/SoundZipAsset.h"

#include "game/assets/ZipAsset.h"
#include "game/logging/sosTrace.h"

SoundZipAsset::SoundZipAsset(const std::string& uri, const Callback<>& completeCallback)
    : AssetBase(uri, uri, false, Notify::all)
{
    addCompleteCallback(completeCallback);
}

SoundZipAsset::~SoundZipAsset() = default;

void SoundZipAsset::startLoading()
{
    zipAsset_ = make<ZipAsset>(uri());
    startLoader(zipAsset_);
}

void SoundZipAsset::build()
{
    constexpr std::string_view extension = ".mp3";
    for (NamedSound& each : std::exchange(zipAsset_, nullptr)->content()) {
        // "number07.mp3" becomes "number07"; a folder in the name would stay part of the key.
        if (const std::size_t found = each.file.find(extension); found != each.file.npos)
            each.file.erase(found, extension.size());
        // If two files end up with the same name, the later one wins.
        soundsList_[each.file] = std::move(each.sound);
    }
    sosTrace("SoundZipAsset.loader_completeHandler " + toString(), SOSLog::INFO);
}

void SoundZipAsset::purge()
{
    soundsList_.clear();
    clearListeners();
    AssetBase::purge();
}
