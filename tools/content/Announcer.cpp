#include "Announcer.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <numbers>
#include <stdexcept>

namespace {

std::string quoted(const std::string& text)
{
    std::string result = "'";
    for (char letter : text)
        result += letter == '\'' ? "'\\''" : std::string(1, letter);
    return result + "'";
}

std::string outputOf(const std::string& command)
{
    FILE* pipe = popen(command.c_str(), "r");
    if (!pipe)
        throw std::runtime_error("Cannot run " + command);
    std::string bytes;
    char block[16'384];
    for (std::size_t count; (count = std::fread(block, 1, sizeof block, pipe)) > 0;)
        bytes.append(block, count);
    if (pclose(pipe) != 0)
        throw std::runtime_error("This command fails: " + command);
    return bytes;
}

struct Speech {
    std::uint32_t rate = 0;
    std::vector<std::int16_t> samples;
};

// The plain WAV file that flite writes: one channel of 16 bits behind a head of 44 bytes.
Speech readWave(const std::string& bytes)
{
    constexpr std::size_t head = 44;
    if (bytes.size() <= head || !bytes.starts_with("RIFF"))
        throw std::runtime_error("flite says nothing");
    Speech speech;
    std::memcpy(&speech.rate, bytes.data() + 24, sizeof speech.rate);
    speech.samples.resize((bytes.size() - head) / 2);
    std::memcpy(speech.samples.data(), bytes.data() + head, speech.samples.size() * 2);
    return speech;
}

// From the first sound to the last, with a breath around it.
void cutSilence(Speech& speech)
{
    constexpr int heard = 250;
    const auto loud = [](std::int16_t value) { return std::abs(int(value)) > heard; };
    const auto first = std::ranges::find_if(speech.samples, loud);
    const auto last = std::find_if(speech.samples.rbegin(), speech.samples.rend(), loud).base();
    if (first >= last)
        throw std::runtime_error("flite says nothing");
    const auto before = std::min<std::ptrdiff_t>(first - speech.samples.begin(), speech.rate / 200),
               after = std::min<std::ptrdiff_t>(speech.samples.end() - last, speech.rate / 20);
    speech.samples = {first - before, last + after};
}

std::vector<float> resample(const Speech& speech)
{
    constexpr int reach = 12; // samples to each side that a new one is made of
    const double ratio = double(speech.rate) / Sound::rate;
    const auto count = std::ptrdiff_t(speech.samples.size());
    std::vector<float> result(std::size_t(double(count) / ratio));
    for (std::size_t i = 0; i < result.size(); ++i) {
        const double at = double(i) * ratio;
        const auto middle = std::ptrdiff_t(at);
        double sum = 0;
        for (std::ptrdiff_t k = std::max<std::ptrdiff_t>(0, middle - reach + 1);
            k <= std::min(count - 1, middle + reach); ++k) {
            const double x = std::numbers::pi * (at - double(k));
            const double weight = std::abs(x) < 1e-9 ? 1 : std::sin(x) / x * (.5 + .5 * std::cos(x / reach));
            sum += weight * speech.samples[std::size_t(k)];
        }
        result[i] = float(sum / 32768);
    }
    return result;
}

}

Sound speak(const std::string& voice, const std::string& text)
{
    Speech speech =
        readWave(outputOf("flite -voice " + quoted(voice) + " -t " + quoted(text) + " -o /dev/stdout"));
    cutSilence(speech);
    Sound sound;
    sound.sides[0] = resample(speech);
    setLevel(sound, -18);
    return sound;
}
