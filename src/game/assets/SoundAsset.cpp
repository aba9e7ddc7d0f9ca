#include "game/assets/SoundAsset.h"

#include "game/sosTrace.h"
#include "runtime/core/Timers.h"
#include "runtime/storage/files.h"

namespace {

std::string filePath(const std::string& name, std::string_view type)
{
    if (type == SoundAsset::TYPE_SOUNDTRACK)
        return name;
    if (type == SoundAsset::TYPE_SFX || type == SoundAsset::TYPE_SFX_SOUNDTRACK)
        return "sounds/sfx/" + name + ".mp3";
    if (type == SoundAsset::TYPE_VOICEOVER)
        return "sounds/voiceover/" + name + ".mp3";
    return {};
}

}

SoundAsset* SoundAsset::findNamed(std::string_view name, std::string_view type)
{
    struct Made : Object {
        std::map<std::string_view, Ref<SoundAsset>> assets;
    };
    Ref<SoundAsset>& asset = shared<Made>()->assets[name];
    if (!asset)
        asset = make<SoundAsset>(std::string(name), type);
    return asset;
}

SoundAsset::SoundAsset(std::string name, std::string_view type)
    : name_(std::move(name)), type_(type), filePath_(::filePath(name_, type))
{
}

void SoundAsset::load(Callback<> onComplete, Callback<> onError)
{
    try {
        if (!loaded_)
            shared<SoundLibrary>()->add(name_, decodeMp3(readFile(programFolder() + "pack/" + filePath_)));
        loaded_ = true;
    } catch (const std::runtime_error&) {
        onComplete = std::move(onError);
    }
    timers.once(1, std::move(onComplete));
}

void SoundAsset::loadToPlay(Callback<> play)
{
    load(std::move(play),
        {this, [this] { sosTrace("SoundAsset.play error while loading [" + name_ + "]", SOSLog::ERROR); }});
}

SoundInstance* SoundAsset::play(Callback<> onComplete, bool overwrite, double volume, int ownTimeToChange)
{
    if (overwrite)
        if (SoundInstance* sound = instance())
            sound->stop();
    if (!loaded_) {
        loadToPlay({this, [=, this] { play(onComplete, overwrite, volume, ownTimeToChange); }});
        return nullptr;
    }
    SoundInstance* sound = instance();
    if (!sound)
        return nullptr;
    volume *= baseVolume_;
    if (type_ == TYPE_SOUNDTRACK || type_ == TYPE_SFX_SOUNDTRACK) {
        sound->play(volume, 0, SoundInstance::WITHOUT_END);
        sound->fade(0, volume, ownTimeToChange == -1 ? timeToChange_ : ownTimeToChange);
    } else {
        sound->play(volume);
        sound->setCompleteCallback(std::move(onComplete));
    }
    return sound;
}

SoundInstance* SoundAsset::instance() const
{
    return shared<SoundLibrary>()->instance(name_);
}

SoundAsset* SoundAsset::setProperties(double volume, int timeToChange)
{
    baseVolume_ = volume;
    timeToChange_ = timeToChange;
    return this;
}

void SoundAsset::stop(bool immediately, int fadeTime)
{
    if (SoundInstance* sound = loaded_ ? instance() : nullptr)
        sound->fadeTo(0, immediately ? 0 : fadeTime);
}

void SoundAsset::setVolume(double volume, int fadeTime)
{
    if (SoundInstance* sound = loaded_ ? instance() : nullptr)
        sound->fadeTo(volume, fadeTime, true);
}

std::string SoundAsset::toString() const
{
    return "[SoundAsset " + type_ + "/" + name_ + " loaded=" + (loaded_ ? "true" : "false") + "]";
}
