#include "runtime/sound/SoundLibrary.h"

#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/sound/SoundDevice.h"

SoundLibrary::SoundLibrary()
{
    arrivals.add({this, &SoundLibrary::advance});
    layoutPhase.add({this, &SoundLibrary::sendCommands});
}

SoundLibrary::~SoundLibrary() = default;

void SoundLibrary::connect()
{
    device_ = SoundDevice::open();
    timers.start(100, {this, [this] { device_->update(); }});
}

void SoundLibrary::add(const std::string& name, Sound sound)
{
    remove(name);
    instances_[name] = make<SoundInstance>(this, std::move(sound));
}

void SoundLibrary::remove(const std::string& name)
{
    const auto found = instances_.find(name);
    if (found == instances_.end())
        return;
    found->second->stopLoops();
    instances_.erase(found);
}

SoundInstance* SoundLibrary::instance(const std::string& name) const
{
    const auto found = instances_.find(name);
    return found == instances_.end() ? nullptr : found->second.get();
}

SoundInstance* SoundLibrary::play(const std::string& name, double volume)
{
    SoundInstance* found = instance(name);
    if (found)
        found->play(volume);
    return found;
}

SoundInstance* SoundLibrary::playLoop(const std::string& name, double volume)
{
    SoundInstance* found = instance(name);
    if (found)
        found->play(volume, 0, SoundInstance::WITHOUT_END);
    return found;
}

void SoundLibrary::pauseAll()
{
    for (const Ref<SoundInstance>& each : playing_)
        each->pause();
}

void SoundLibrary::resumeAll()
{
    for (const Ref<SoundInstance>& each : playing_)
        each->resume();
}

void SoundLibrary::addPlaying(SoundInstance* instance)
{
    if (std::ranges::find(playing_, instance, &Ref<SoundInstance>::get) == playing_.end())
        playing_.push_back(instance);
}

/// Iterates over a copy, because completion callbacks may start and stop other sounds.
void SoundLibrary::advance()
{
    for (const Ref<SoundInstance>& each : std::vector(playing_))
        each->advance();
    std::erase_if(playing_, [](const Ref<SoundInstance>& each) { return !each->isPlaying(); });
    sendCommands(); // nothing else sends the commands while the game is in the background
}

void SoundLibrary::sendCommands()
{
    if (device_ && !commands_.empty())
        device_->execute(commands_);
    commands_.clear();
}
