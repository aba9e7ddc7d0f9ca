/*
 * Loads one sound file, adds its content to the shared SoundLibrary and plays it through the
 * SoundInstance that the library returns. startLoading() creates the loader and build() passes the
 * loader's content to the library, while purge() removes it again. build(), purge() and instance()
 * reach the same library entry through libraryName(). Playing a sound that is not loaded starts
 * the load and repeats the call when it completes.
 */
#include "game/assets/SoundAsset.h"

#include "game/assets/AssetsManager.h"
#include "game/assets/loaders/SoundAssetLoader.h"
#include "runtime/core/Timers.h"

namespace {

SoundLibrary* library()
{
    return shared<SoundLibrary>();
}

/// The names of voice samples come from the server, so they must not collide with the effects.
const std::string& libraryName(const SoundAsset& asset, std::string_view type)
{
    return type == SoundAsset::TYPE_VOICEOVER ? asset.uri() : asset.name();
}

std::string filePath(const std::string& name, std::string_view type)
{
    if (type == SoundAsset::TYPE_SOUNDTRACK)
        return name;
    if (type == SoundAsset::TYPE_SFX || type == SoundAsset::TYPE_SFX_SOUNDTRACK)
        return "sounds/sfx/" + name + ".mp3";
    if (type == SoundAsset::TYPE_VOICEOVER)
        return "sounds/voiceover/" + name + ".mp3";
    // An unknown type gets an empty path.
    return {};
}

}

SoundAsset* SoundAsset::findNamed(std::string_view name, std::string_view type)
{
    struct NamedSounds : Object {
        std::map<std::string_view, Ref<SoundAsset>> assets;
    };
    // The name alone is the key, so the type counts only on the first request for a name. The map
    // keeps a view of the name, not a copy, so the text must outlive the map; the template
    // arguments of named() do.
    Ref<SoundAsset>& asset = shared<NamedSounds>()->assets[name];
    if (!asset)
        asset = make<SoundAsset>(std::string(name), type);
    return asset;
}

SoundAsset::SoundAsset(const std::string& name, std::string_view type)
    : AssetBase(name, filePath(name, type), false, Notify::all), type_(type)
{
}

SoundAsset::~SoundAsset() = default;

void SoundAsset::load(const Callback<>& onComplete, const Callback<>& onError)
{
    // The timer keeps the callback from running inside load() when there is nothing left to load.
    if (loaded())
        timers.once(1, onComplete);
    else
        AssetBase::load(onComplete, onError);
}

void SoundAsset::loadToPlay(const Callback<>& play)
{
    load(play, {this, [this] {
        AssetsManager::deployToSosTrace(
            "SoundAsset.play error while loading [" + name() + "]", SOSLog::ERROR);
    }});
}

void SoundAsset::startLoading()
{
    const LoadManager* manager = LoadManager::instance();
    loader_ = make<SoundAssetLoader>(
        uri(), type_ == TYPE_SOUNDTRACK ? manager->decoder() : manager->effectDecoder());
    startLoader(loader_);
}

void SoundAsset::build()
{
    // Emptying loader_ drops this asset's reference to the loader once the content has been added.
    library()->add(libraryName(*this, type_), std::exchange(loader_, nullptr)->content());
}

void SoundAsset::purge()
{
    if (loaded())
        library()->remove(libraryName(*this, type_));
    clearListeners();
    AssetBase::purge();
}

SoundInstance* SoundAsset::instance() const
{
    return library()->instance(libraryName(*this, type_));
}

SoundInstance* SoundAsset::play(
    const Callback<>& onComplete, bool overwrite, double volume, int ownTimeToChange)
{
    if (overwrite)
        stop(true);
    if (!loaded()) {
        // The volume is captured unscaled, so the repeated call applies the base volume once, with
        // the value it has by then.
        loadToPlay({this, [this, onComplete, overwrite, volume, ownTimeToChange] {
            play(onComplete, overwrite, volume, ownTimeToChange);
        }});
        return nullptr;
    }
    SoundInstance* sound = instance();
    if (!sound)
        return nullptr;
    // With a base volume of 0.5, a requested 0.7 plays at 0.35.
    volume *= baseVolume_;
    if (isLoop()) {
        sound->play(volume, 0, SoundInstance::WITHOUT_END);
        // Only -1 selects the asset's default, so a caller can pass 0 as a fade time of its own.
        sound->fade(0, volume, ownTimeToChange == -1 ? timeToChange_ : ownTimeToChange);
    } else {
        sound->play(volume);
        sound->setCompleteCallback(onComplete);
    }
    return sound;
}

void SoundAsset::stop(bool immediately, int fadeTime)
{
    if (SoundInstance* sound = loaded() ? instance() : nullptr)
        sound->fadeTo(0, immediately ? 0 : fadeTime);
}

void SoundAsset::setVolume(double volume, int fadeTime)
{
    if (SoundInstance* sound = loaded() ? instance() : nullptr)
        sound->fadeTo(volume, fadeTime, true);
}

SoundAsset* SoundAsset::setProperties(double volume, int timeToChange)
{
    baseVolume_ = volume;
    timeToChange_ = timeToChange;
    return this;
}

std::string SoundAsset::toString() const
{
    return "[SoundAsset " + type_ + "/" + name() + " loaded=" + (loaded() ? "true" : "false") + "]";
}
