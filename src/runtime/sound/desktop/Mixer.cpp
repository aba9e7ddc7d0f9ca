#include "runtime/sound/desktop/Mixer.h"

#include "runtime/sound/desktop/SoundData.h"
#include "runtime/sound/softLimit.h"

namespace {

constexpr int outputChannels = 2;
constexpr float fullScale = 32768;

}

void Mixer::execute(const std::vector<VoiceCommand>& commands)
{
    const std::lock_guard lock(mutex_);
    for (const VoiceCommand& command : commands) {
        if (command.sound)
            voices_.push_back({command.voice, command.sound, command.firstFrame, command.repeats});
        const auto voice = std::ranges::find(voices_, command.voice, &Voice::id);
        if (voice == voices_.end())
            continue; // the voice has already ended
        voice->nextVolume = float(std::max(command.volume, 0.0));
        voice->paused = command.paused;
        voice->stopped = command.stopped;
    }
}

void Mixer::mix(std::span<float> out)
{
    std::ranges::fill(out, 0.0F);
    const std::lock_guard lock(mutex_);
    for (Voice& voice : voices_)
        if (!voice.paused || voice.volume > 0)
            add(voice, out);
    std::erase_if(voices_, [](const Voice& voice) {
        return voice.stopped || (voice.frame >= voice.sound->frames() && voice.repeats == 0);
    });
    std::ranges::transform(out, out.begin(), softLimit);
}

void Mixer::add(Voice& voice, std::span<float> out)
{
    const std::size_t length = voice.sound->frames();
    const std::int16_t* samples = voice.sound->samples.data();
    const std::size_t right = voice.sound->channels == 2 ? 1 : 0;
    const float target = voice.paused || voice.stopped ? 0 : voice.nextVolume;
    if (voice.volume < 0)
        voice.volume = target;
    const float step = (target - voice.volume) / float(out.size() / outputChannels);
    for (std::size_t i = 0; i + 1 < out.size(); i += outputChannels) {
        if (voice.frame >= length) {
            if (voice.repeats == 0 || length == 0)
                break;
            if (voice.repeats != VoiceCommand::WITHOUT_END)
                --voice.repeats;
            voice.frame = 0;
        }
        const std::int16_t* frame = samples + voice.frame++ * std::size_t(voice.sound->channels);
        voice.volume += step;
        out[i] += float(frame[0]) * voice.volume / fullScale;
        out[i + 1] += float(frame[right]) * voice.volume / fullScale;
    }
    voice.volume = target;
}
