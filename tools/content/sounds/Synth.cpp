#include "Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <map>
#include <numbers>

struct Partial {
    double ratio, level;
    double decay = 0; // seconds to decay to 1/e; 0 sustains for the whole note
};

struct Instrument {
    std::vector<Partial> partials = {};
    double attack = .002, release = .1; // in seconds
    double noise = 0, noiseDecay = 0;
    double band = 0; // band-pass Q of the noise around the pitch; higher is narrower
    double crackle = 0; // breaks the noise into this many crackles per second
    double cut = 20'000; // low-pass cutoff, in hertz
    double drop = 0, dropTime = .03; // the pitch starts this many octaves higher
    double vibrato = 0;
    double tremolo = 0, tremoloDepth = 0; // rate in hertz, and depth
    bool swell = false; // fades in and out over the length of the note
    bool vowels = false; // applies the formants of a meow
};

namespace {

constexpr double rate = Sound::rate;
constexpr double tau = 2 * std::numbers::pi;

std::vector<Partial> harmonics(int count, double slope, double decay = 0)
{
    std::vector<Partial> partials;
    for (int i = 1; i <= count; ++i)
        partials.push_back({double(i), std::pow(double(i), -slope), decay > 0 ? decay / std::sqrt(i) : 0});
    return partials;
}

const std::map<std::string, Instrument, std::less<>> instruments = {
    // Struck and plucked
    {"marimba", {.partials = {{1, 1, .35}, {4, .35, .08}, {9.2, .12, .03}}, .release = .2}},
    {"bell",
        {.partials = {{1, .7, 1.1}, {2, .45, .8}, {3.01, .3, .5}, {5.4, .2, .25}, {8.1, .1, .12}},
            .release = .5}},
    {"music_box", {.partials = {{1, 1, .8}, {2, .18, .5}, {4, .3, .3}, {9.1, .12, .06}}, .release = .4}},
    {"pluck",
        {.partials = harmonics(9, 1.1, .55), .release = .12, .noise = .15, .noiseDecay = .006, .cut = 5200}},
    {"bass",
        {.partials = {{1, .5, .7}, {2, 1, .45}, {3, .7, .3}, {4, .4, .2}, {5, .2, .12}},
            .attack = .006,
            .release = .08,
            .cut = 2600}},
    {"wood",
        {.partials = {{1, 1, .05}, {2.57, .5, .03}, {4.9, .25, .015}},
            .release = .05,
            .noise = .3,
            .noiseDecay = .008,
            .cut = 6000}},
    {"latch",
        {.partials = {{1, .6, .07}, {2.76, .6, .06}, {5.4, .45, .04}, {8.93, .3, .02}},
            .release = .06,
            .noise = .4,
            .noiseDecay = .004}},
    {"coin", {.partials = {{1, .7, .22}, {1.51, .5, .3}, {2.74, .3, .16}, {4.1, .15, .08}}, .release = .2}},
    // Sustained
    {"pad",
        {.partials = {{1, .5}, {1.004, .5}, {2, .22}, {2.99, .1}},
            .attack = .12,
            .release = .35,
            .cut = 2600,
            .vibrato = .003}},
    {"flute",
        {.partials = {{1, 1}, {2, .22}, {3, .1}},
            .attack = .05,
            .release = .1,
            .noise = .03,
            .cut = 4000,
            .vibrato = .006}},
    {"organ",
        {.partials = {{1, 1}, {2, .6}, {3, .25}, {4, .3}, {6, .12}, {8, .08}},
            .attack = .02,
            .release = .08,
            .cut = 4200,
            .vibrato = .003,
            .tremolo = 6,
            .tremoloDepth = .18}},
    {"brass", {.partials = harmonics(6, .9), .attack = .03, .release = .12, .cut = 5000, .vibrato = .004}},
    // Drums
    {"pop",
        {.partials = {{1, 1, .04}, {2, .3, .02}},
            .attack = .001,
            .release = .03,
            .noise = .05,
            .noiseDecay = .01,
            .cut = 9000,
            .drop = 1.2,
            .dropTime = .015}},
    {"kick",
        {.partials = {{1, 1.3, .14}},
            .attack = .001,
            .release = .1,
            .noise = .05,
            .noiseDecay = .01,
            .cut = 4000,
            .drop = 2.2,
            .dropTime = .025}},
    {"thud",
        {.partials = {{1, 1, .09}, {1.6, .6, .06}, {2.7, .4, .03}},
            .attack = .001,
            .release = .08,
            .noise = .5,
            .noiseDecay = .02,
            .cut = 3200,
            .drop = .8,
            .dropTime = .02}},
    {"snap",
        {.partials = {{1, .3, .05}},
            .attack = .001,
            .release = .05,
            .noise = .9,
            .noiseDecay = .06,
            .cut = 7000}},
    {"shaker", {.attack = .008, .release = .03, .noise = 1, .noiseDecay = .045, .cut = 16'000}},
    {"card", {.attack = .001, .release = .02, .noise = 1, .noiseDecay = .022, .band = 1.1}},
    // Air and fire
    {"whoosh", {.attack = .004, .release = .04, .noise = 1, .band = 1.6, .swell = true}},
    {"hiss", {.attack = .002, .release = .12, .noise = 1, .band = .8}},
    {"fire", {.attack = .05, .release = .2, .noise = 1, .band = .7, .crackle = 60}},
    {"wind", {.attack = .12, .release = .25, .noise = 1, .cut = 2500}},
    // Creatures and machines
    {"cat", {.partials = harmonics(24, .8), .attack = .05, .release = .09, .vibrato = .006, .vowels = true}},
    {"motor",
        {.partials = harmonics(14, .7),
            .attack = .04,
            .release = .15,
            .noise = .25,
            .band = 1,
            .cut = 3000,
            .tremolo = 23,
            .tremoloDepth = .5}},
    {"reel",
        {.partials = {{1, .5, .012}, {2.4, .5, .01}},
            .attack = .001,
            .release = .01,
            .noise = .5,
            .noiseDecay = .005,
            .cut = 7000}},
};

// A table-based sine of a phase in turns; faster than std::sin.
double sine(double phase)
{
    constexpr std::size_t size = 4096;
    static const auto table = [] {
        std::array<float, size + 1> values{};
        for (std::size_t i = 0; i <= size; ++i)
            values[i] = float(std::sin(tau * double(i) / size));
        return values;
    }();
    const double at = (phase - std::floor(phase)) * size;
    const auto i = std::size_t(at);
    return table[i] + (table[i + 1] - table[i]) * (at - double(i));
}

double pitchAt(const std::vector<double>& pitches, double share)
{
    const double at = std::clamp(share, 0.0, 1.0) * double(pitches.size() - 1);
    const auto i = std::min(std::size_t(at), pitches.size() - 1);
    if (i + 1 == pitches.size())
        return pitches[i];
    return pitches[i] * std::pow(pitches[i + 1] / pitches[i], at - double(i));
}

// A state-variable filter, used as a band-pass.
class Band {
public:
    void tune(double hertz, double q)
    {
        frequency_ = 2 * std::sin(std::numbers::pi * std::min(hertz, rate * .16) / rate);
        damping_ = 1 / q;
    }

    double pass(double value)
    {
        low_ += frequency_ * band_;
        band_ += frequency_ * (value - low_ - damping_ * band_);
        return band_ * damping_;
    }

private:
    double frequency_ = .1, damping_ = 1, low_ = 0, band_ = 0;
};

// A formant filter that moves from "ee" through "a" to "ow".
class Mouth {
public:
    void shape(double share)
    {
        static const std::vector<double> first{380, 850, 900, 480}, second{2400, 1700, 1300, 850};
        first_.tune(pitchAt(first, share), 5);
        second_.tune(pitchAt(second, share), 7);
    }

    double pass(double value) { return (first_.pass(value) + .8 * second_.pass(value)) * 2.5; }

private:
    Band first_, second_;
};

// Renders a note sample by sample.
class Player {
public:
    Player(const Instrument& instrument, const Note& note) : instrument_(instrument), note_(note)
    {
        seed_ = 1 + std::uint32_t(note.start * rate);
        for (const Partial& partial : instrument.partials) {
            levels_.push_back(partial.level);
            fades_.push_back(partial.decay > 0 ? std::exp(-1 / (partial.decay * rate)) : 1);
        }
        noiseFade_ = instrument.noiseDecay > 0 ? std::exp(-1 / (instrument.noiseDecay * rate)) : 1;
    }

    double next()
    {
        if (count_ % stride == 0)
            steer(double(count_) / rate);
        ++count_;
        phase_ += pitch_ / rate;
        double value = 0;
        for (std::size_t i = 0; i < levels_.size(); ++i) {
            const double ratio = instrument_.partials[i].ratio;
            if (pitch_ * ratio < rate * .45)
                value += levels_[i] * sine(phase_ * ratio);
            levels_[i] *= fades_[i];
        }
        if (instrument_.noise > 0)
            value += noise();
        if (instrument_.vowels)
            value = mouth_.pass(value);
        low_ += (value - low_) * smooth_;
        gain_ += gainStep_;
        return low_ * gain_;
    }

private:
    static constexpr int stride = 32; // samples between updates of pitch and amplitude

    void steer(double seconds)
    {
        const Instrument& in = instrument_;
        const double share = seconds / note_.length;
        pitch_ = pitchAt(note_.pitches, share) * std::exp2(in.drop * std::exp(-seconds / in.dropTime))
            * (1 + in.vibrato * std::sin(tau * 5.5 * seconds) * std::min(1.0, seconds * 3));
        if (in.band > 0) {
            band_.tune(pitch_, in.band);
            secondBand_.tune(pitch_, in.band);
        }
        if (in.vowels)
            mouth_.shape(share);
        smooth_ = std::min(1.0, tau * in.cut / rate);
        const double next = loudness(seconds + stride / rate);
        if (count_ == 0)
            gain_ = loudness(0);
        gainStep_ = (next - gain_) / stride;
    }

    double loudness(double seconds) const
    {
        const Instrument& in = instrument_;
        double gain = std::min(1.0, seconds / in.attack);
        if (in.swell)
            gain *= std::pow(std::sin(std::numbers::pi * std::clamp(seconds / note_.length, .14, 1.0)), 1.5);
        if (seconds > note_.length)
            gain *= std::exp((note_.length - seconds) / in.release * 2);
        return gain * (1 - in.tremoloDepth * (.5 + .5 * std::sin(tau * in.tremolo * seconds)));
    }

    double noise()
    {
        double value = random() * 2 - 1;
        if (instrument_.crackle > 0) {
            spark_ *= .985;
            if (random() < instrument_.crackle / rate)
                spark_ = 1 + 3 * random();
            value *= .35 + spark_;
        }
        if (instrument_.band > 0)
            value = secondBand_.pass(band_.pass(value)) * 4;
        noiseLevel_ *= noiseFade_;
        return value * instrument_.noise * noiseLevel_;
    }

    double random()
    {
        seed_ = seed_ * 1664525u + 1013904223u;
        return double(seed_ >> 8) / (1 << 24);
    }

    const Instrument& instrument_;
    const Note& note_;
    std::uint32_t seed_ = 1;
    std::vector<double> levels_, fades_;
    std::size_t count_ = 0;
    double pitch_ = 0, phase_ = 0, low_ = 0, smooth_ = 1;
    double gain_ = 0, gainStep_ = 0;
    double noiseLevel_ = 1, noiseFade_ = 1, spark_ = 0;
    Band band_, secondBand_;
    Mouth mouth_;
};

}

const Instrument* findInstrument(std::string_view name)
{
    const auto found = instruments.find(name);
    return found == instruments.end() ? nullptr : &found->second;
}

double releaseTime(const Instrument& instrument)
{
    return instrument.release * 3;
}

void play(Sound& sound, const Instrument& instrument, const Note& note)
{
    Player player(instrument, note);
    const auto first = std::size_t(note.start * rate);
    const auto count = std::size_t((note.length + releaseTime(instrument)) * rate);
    const double left = note.volume * std::min(1.0, 1 - note.pan),
                 right = note.volume * std::min(1.0, 1 + note.pan);
    for (std::size_t i = 0; i < count; ++i) {
        std::size_t at = first + i;
        if (at >= sound.length()) {
            if (!sound.loop)
                return;
            at %= sound.length();
        }
        const double value = player.next();
        sound.sides[0][at] += float(value * left);
        sound.sides[1][at] += float(value * right);
    }
}
