/*
 * Loads a voice's sample and sound pack and registers the pack's sounds in the sound library. Both
 * assets come from a shared cache keyed by asset name, so takeAssets() has to run before either
 * member is used. load() chains the sample and then the pack through callbacks, and does not
 * itself ask for registration. addToLoad() hands both assets to a list and sets a flag, which
 * useSoundsIfRequested() consumes once the pack is there.
 */
#include "game/models/skinning/VoiceoverData.h"

#include "game/GameManager.h"
#include "game/assets/SoundAsset.h"
#include "game/models/skinning/SkinningData.h"

namespace {

/// Keeps the loaded voices across sign-ins, each of which creates new VoiceoverData objects.
struct VoiceAssetCache : Object {
    struct Entry {
        Ref<SoundAsset> sample;
        Ref<SkinAsset<SoundZipAsset>> pack;
    };

    std::map<std::string, Entry> byName;
    std::map<std::string, Weak<SoundInstance>> registered; // the sound library's entries that came from packs
};

}

VoiceoverData::VoiceoverData(const protocol::CustomVoiceOver& record)
    : SkinBase(protocol::VOICEOVER, record)
    , assetName_(record.asseturl())
    , phraseFrequency_(record.phrasefrequency())
{
}

double VoiceoverData::volume() const
{
    return gameManager()->skinningData()->getVoiceoverVolume(assetName_);
}

void VoiceoverData::takeAssets()
{
    VoiceAssetCache::Entry& entry = shared<VoiceAssetCache>()->byName[assetName_];
    // The first voice with this name creates both assets; later ones, also after unload(), find
    // them here.
    if (!entry.pack)
        entry = {make<SoundAsset>(assetName_, SoundAsset::TYPE_VOICEOVER),
            make<SkinAsset<SoundZipAsset>>("sounds/voiceover/" + assetName_ + ".zip", true)};
    if (!soundZipAsset_)
        entry.pack->clearFailure(); // of an earlier session
    sampleAsset_ = entry.sample;
    soundZipAsset_ = entry.pack;
}

void VoiceoverData::addToLoad(AssetList& list)
{
    takeAssets();
    callUseSoundsOnLoad_ = true;
    if (isPackLoaded())
        useSoundsIfRequested(); // queues skip loaded assets, so no completion will follow
    else
        soundZipAsset_->addCompleteCallback({this, &VoiceoverData::useSoundsIfRequested});
    list.emplace_back(sampleAsset_);
    list.emplace_back(soundZipAsset_);
}

void VoiceoverData::load(const Callback<>& onComplete, const Callback<>& onError)
{
    takeAssets();
    if (isLoaded()) {
        useSoundsIfRequested();
        return onComplete();
    }
    setOnLoadComplete(onComplete);
    onLoadError_ = onError;
    // takeAssets() clears a failure only while this object holds no pack, so a repeated load() has
    // to do it here.
    soundZipAsset_->clearFailure();
    sampleAsset_->load({this, &VoiceoverData::onSampleFinished}, {this, &VoiceoverData::onSampleFinished});
}

void VoiceoverData::onSampleFinished()
{
    // The local reference keeps the pack alive even if a listener of the event below calls
    // unload().
    const Ref<SoundZipAsset> pack = soundZipAsset_;
    if (!pack)
        return; // unloaded meanwhile
    dispatchEvent(EVENT_SAMPLE_LOADED);
    pack->load({this, &VoiceoverData::onPackLoaded}, onLoadError_);
}

void VoiceoverData::onPackLoaded()
{
    useSoundsIfRequested();
    callOnLoadComplete();
}

void VoiceoverData::unload()
{
    // A completion that is still pending must not be reported for a voice that has been given up.
    setOnLoadComplete({});
    if (const Ref<SoundAsset> sample = std::exchange(sampleAsset_, nullptr))
        sample->purge();
    if (const Ref<SoundZipAsset> pack = std::exchange(soundZipAsset_, nullptr))
        pack->purge();
}

void VoiceoverData::useSoundsIfRequested()
{
    if (std::exchange(callUseSoundsOnLoad_, false))
        useSounds();
}

bool VoiceoverData::useSounds()
{
    if (!isPackLoaded())
        return false;
    SoundLibrary* library = shared<SoundLibrary>();
    for (const auto& [name, sound] : soundZipAsset_->soundsList()) {
        Weak<SoundInstance>& own = shared<VoiceAssetCache>()->registered[name];
        // An instance that differs from the remembered one was not put there by a pack, so it
        // stays. For a new name `own` is empty, and any existing sound wins.
        if (const SoundInstance* existing = library->instance(name); existing && existing != own.get())
            continue;
        library->add(name, sound);
        own = library->instance(name);
    }
    return true;
}

bool VoiceoverData::isSampleLoaded() const
{
    return sampleAsset_ && sampleAsset_->loaded();
}

bool VoiceoverData::isPackLoaded() const
{
    return soundZipAsset_ && soundZipAsset_->loaded();
}
