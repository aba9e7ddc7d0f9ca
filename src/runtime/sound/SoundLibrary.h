// The registry of named sounds and of everything that is playing.
#pragma once
#include "runtime/sound/SoundInstance.h"

class SoundDevice;

/// Sounds start, fade and end in real time even without an audio device.
class SoundLibrary : public Object {
public:
    SoundLibrary();
    ~SoundLibrary() override;

    /// Opens the audio device. If there is none, logs that and stays silent.
    void connect();

    /// Adds or replaces a sound. Endless loops of the replaced sound are stopped.
    void add(const std::string& name, Sound sound);
    void remove(const std::string& name);
    /// Returns the shared instance for a name, or null.
    SoundInstance* instance(const std::string& name) const;

    /// For an unknown name, these do nothing and return null.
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
    std::vector<Mixer::Command> commands_; // batched per frame, so that they take effect together
    std::unique_ptr<SoundDevice> device_;
};
