// Every sound of the game under its name, and all that sounds at the moment.
#pragma once
#include "runtime/sound/SoundInstance.h"

class SoundDevice;

/// Sounds begin, fade and end in real time whether or not anybody can hear them.
class SoundLibrary : public Object {
public:
    SoundLibrary();
    ~SoundLibrary() override;

    /// Plays to the loudspeakers from now on. Without any it says so in the log, and stays silent.
    void connect();

    /// Replaces the sound of that name: of the old one, what repeats without end is stopped.
    void add(const std::string& name, Sound sound);
    void remove(const std::string& name);
    /// The one instance of that name; none for a name without sound.
    SoundInstance* instance(const std::string& name) const;

    /// These do nothing and give none for a name without sound.
    SoundInstance* play(const std::string& name, double volume = 1);
    SoundInstance* playLoop(const std::string& name, double volume = 1);

    /// All that sounds at the moment or is paused, copies too. What has just ended leaves with the next frame.
    const std::vector<Ref<SoundInstance>>& playing() const { return playing_; }

    void pauseAll();
    /// Those that pauseAll() has paused.
    void resumeAll();

private:
    friend class SoundInstance;

    void advance();
    void handOver();
    void keepPlaying(SoundInstance* instance);

    std::unordered_map<std::string, Ref<SoundInstance>> instances_;
    std::vector<Ref<SoundInstance>> playing_;
    std::vector<Mixer::Order> orders_; // of this frame, so that all of them are heard at once
    std::unique_ptr<SoundDevice> device_;
};
