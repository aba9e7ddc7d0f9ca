// The registry of named sounds and of everything that is playing.
#pragma once
#include "runtime/sound/SoundInstance.h"

class SoundDevice;

/// Sounds start, fade and end in real time even without an audio device.
class SoundLibrary : public Object {
public:
    SoundLibrary();
    ~SoundLibrary() override;

    /// Opens the audio device as soon as there is one. Call it once.
    void connect();

    /// Adds a sound, after removing the one that had the same name.
    void add(const std::string& name, Sound sound);
    /// Removes a sound. If it is playing, an endless loop stops at once, and anything else plays to its end.
    void remove(const std::string& name);
    /// Returns the instance that play() and playLoop() use for this name, or null for an unknown name.
    SoundInstance* instance(const std::string& name) const;

    // If the sound is already playing, these restart it. For an unknown name, they do nothing and return null.

    SoundInstance* play(const std::string& name, double volume = 1);
    SoundInstance* playLoop(const std::string& name, double volume = 1);

    /// All playing or paused instances, including those made by SoundInstance::copy(). Finished ones are removed in
    /// the next frame.
    const std::vector<Ref<SoundInstance>>& playing() const { return playing_; }

    void pauseAll();
    /// Resumes the instances paused by pauseAll().
    void resumeAll();

private:
    friend class SoundInstance;

    void advance();
    void sendCommands();
    void addPlaying(SoundInstance* instance);

    std::unordered_map<std::string, Ref<SoundInstance>> instances_;
    std::vector<Ref<SoundInstance>> playing_;
    std::vector<VoiceCommand> commands_; // batched per frame, so that they take effect together
    std::unique_ptr<SoundDevice> device_;
};
