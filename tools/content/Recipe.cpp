#include "Recipe.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <map>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace {

constexpr double rate = Sound::rate;
constexpr double tau = 2 * std::numbers::pi;

struct Partial {
    double ratio, level;
    double decay; // seconds until it is at 1/e; 0 holds as long as the note
};

struct Instrument {
    std::vector<Partial> partials;
    double attack, release;
    double noise = 0, noiseDecay = .1;
    double cut = 20000; // of a one-pole low pass on everything
    double drop = 0, dropTime = .03; // the pitch starts this many octaves higher
    double vibrato = 0;
};

const std::map<std::string, Instrument> instruments = {
    {"marimba", {{{1, 1, .35}, {4, .35, .08}, {9.2, .12, .03}}, .002, .2}},
    {"bell", {{{1, .7, 1.1}, {2, .45, .8}, {3.01, .3, .5}, {5.4, .2, .25}, {8.1, .1, .12}}, .002, .5}},
    {"music_box", {{{1, 1, .8}, {2, .18, .5}, {4, .3, .3}, {9.1, .12, .06}}, .002, .4}},
    {"bass", {{{1, 1, .7}, {2, .5, .35}, {3, .25, .2}}, .006, .08, 0, .1, 1200}},
    {"pad", {{{1, .5, 0}, {1.004, .5, 0}, {2, .22, 0}, {2.99, .1, 0}}, .12, .35, 0, .1, 2600, 0, .03, .003}},
    {"flute", {{{1, 1, 0}, {2, .22, 0}, {3, .1, 0}}, .05, .1, .03, 9, 4000, 0, .03, .006}},
    {"brass",
        {{{1, 1, 0}, {2, .8, 0}, {3, .6, 0}, {4, .4, 0}, {5, .3, 0}, {6, .2, 0}}, .03, .12, 0, .1, 5000, 0,
            .03, .004}},
    {"pop", {{{1, 1, .04}, {2, .3, .02}}, .001, .03, .05, .01, 9000, 1.2, .015}},
    {"kick", {{{1, 1.3, .14}}, .001, .1, .05, .01, 4000, 2.2, .025}},
    {"snap", {{{1, .3, .05}}, .001, .05, .9, .06, 7000}},
    {"shaker", {{}, .008, .03, 1, .045, 16000}},
    {"wind", {{}, .12, .25, 1, 0, 2500}},
};

struct Line {
    const Instrument* instrument;
    double step = 1, at = 0; // in beats
    double volume = .5, pan = 0;
    std::vector<std::string> notes;
};

struct Score {
    double beat = 1; // in seconds
    double length = 0, room = 0, level = 0;
    bool loop = false;
    std::vector<Line> lines;

    double seconds() const
    {
        if (length > 0)
            return length * beat;
        double last = 0;
        for (const Line& line : lines)
            last = std::max(last,
                (line.at + line.step * double(line.notes.size())) * beat + line.instrument->release * 2
                    + .15);
        return last;
    }
};

// "A4", "C#5", "Bb3", or hertz.
double frequency(const std::string& note)
{
    if (std::isdigit(static_cast<unsigned char>(note[0])))
        return std::stod(note);
    static const std::map<char, int> steps = {
        {'C', 0}, {'D', 2}, {'E', 4}, {'F', 5}, {'G', 7}, {'A', 9}, {'B', 11}};
    const bool sharp = note.size() > 1 && note[1] == '#', flat = note.size() > 1 && note[1] == 'b';
    if (!steps.contains(note[0]) || note.size() != std::size_t(2 + (sharp || flat))
        || !std::isdigit(static_cast<unsigned char>(note.back())))
        throw std::runtime_error("not a note: " + note);
    return 261.6256 * std::exp2((steps.at(note[0]) + sharp - flat) / 12.0 + (note.back() - '0' - 4));
}

Line readLine(const Instrument& instrument, std::istringstream& words)
{
    Line line{&instrument, 1, 0, .5, 0, {}};
    std::string word;
    while (words >> word && word != ":") {
        const std::size_t equals = word.find('=');
        const std::string key = word.substr(0, equals);
        double* setting = key == "step" ? &line.step
            : key == "at"               ? &line.at
            : key == "vol"              ? &line.volume
            : key == "pan"              ? &line.pan
                                        : nullptr;
        if (!setting || equals == word.npos)
            throw std::runtime_error("unknown setting " + word);
        *setting = std::stod(word.substr(equals + 1));
    }
    while (words >> word) {
        if (word != "." && word != "-") {
            const std::size_t glide = word.find('>');
            frequency(word.substr(0, glide));
            if (glide != word.npos)
                frequency(word.substr(glide + 1));
        }
        line.notes.push_back(word);
    }
    if (line.notes.empty() || line.step <= 0)
        throw std::runtime_error("nothing to play");
    return line;
}

void readWords(Score& score, const std::string& first, std::istringstream& words)
{
    if (first == "loop") {
        score.loop = true;
        return;
    }
    double* value = first == "tempo" ? &score.beat
        : first == "length"          ? &score.length
        : first == "room"            ? &score.room
        : first == "level"           ? &score.level
                                     : nullptr;
    if (value) {
        if (!(words >> *value))
            throw std::runtime_error("a number is missing after " + first);
        if (first == "tempo")
            score.beat = 60 / score.beat;
        return;
    }
    const auto instrument = instruments.find(first);
    if (instrument == instruments.end())
        throw std::runtime_error("no instrument " + first);
    score.lines.push_back(readLine(instrument->second, words));
}

Score readScore(const std::string& file)
{
    Score score;
    std::ifstream in(file);
    int number = 0;
    for (std::string text; std::getline(in, text);) {
        ++number;
        const std::size_t comment = text.starts_with('#') ? 0 : text.find(" #");
        std::istringstream words(text.substr(0, comment));
        std::string first;
        if (!(words >> first))
            continue;
        try {
            readWords(score, first, words);
        } catch (const std::exception& error) {
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    if (score.lines.empty())
        throw std::runtime_error(file + ": nothing to play");
    return score;
}

struct Note {
    double start, length; // in seconds
    double from, to; // in hertz
    double volume, pan;
};

void play(Sound& out, const Instrument& instrument, const Note& note)
{
    const auto count = std::size_t((note.length + instrument.release * 3) * rate);
    const auto first = std::size_t(note.start * rate);
    std::uint32_t seed = 1 + std::uint32_t(first);
    double phase = 0, low = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const double t = double(i) / rate;
        const double pitch = note.from * std::pow(note.to / note.from, std::min(1.0, t / note.length))
            * std::exp2(instrument.drop * std::exp(-t / instrument.dropTime))
            * (1 + instrument.vibrato * std::sin(tau * 5.5 * t) * std::min(1.0, t * 3));
        phase += pitch / rate;
        double value = 0;
        for (const Partial& partial : instrument.partials)
            if (pitch * partial.ratio < rate * .45)
                value += partial.level * std::sin(tau * phase * partial.ratio)
                    * (partial.decay > 0 ? std::exp(-t / partial.decay) : 1);
        seed = seed * 1664525u + 1013904223u;
        value += instrument.noise * (double(seed >> 8) / (1 << 23) - 1)
            * (instrument.noiseDecay > 0 ? std::exp(-t / instrument.noiseDecay) : 1);
        low += (value - low) * std::min(1.0, tau * instrument.cut / rate);
        const double gain = std::min(1.0, t / instrument.attack)
            * (t > note.length ? std::exp((note.length - t) / instrument.release * 2) : 1) * note.volume;
        std::size_t at = first + i;
        if (at >= out.length()) {
            if (!out.loop)
                break;
            at %= out.length();
        }
        out.sides[0][at] += float(low * gain * std::min(1.0, 1 - note.pan));
        out.sides[1][at] += float(low * gain * std::min(1.0, 1 + note.pan));
    }
}

void play(Sound& out, const Line& line, double beat)
{
    const std::size_t count = line.notes.size();
    for (std::size_t i = 0;; ++i) {
        const double start = (line.at + line.step * double(i)) * beat;
        if (start >= out.seconds() - 1e-6 || (!out.loop && i >= count))
            return;
        const std::string& text = line.notes[i % count];
        if (text == "." || text == "-")
            continue;
        std::size_t held = 1;
        while (i % count + held < count && line.notes[i % count + held] == "-")
            ++held;
        const std::size_t glide = text.find('>');
        const double from = frequency(text.substr(0, glide)),
                     to = glide == text.npos ? from : frequency(text.substr(glide + 1));
        play(out, *line.instrument,
            {start, line.step * beat * double(held) * .95, from, to, line.volume, line.pan});
    }
}

// Four crossed echoes. A loop runs through them twice, so that its echoes wrap too.
void addRoom(Sound& sound, double share)
{
    for (std::size_t side = 0; side < 2; ++side) {
        std::vector<float>& data = sound.sides[side];
        const std::vector<float> dry = data;
        for (double delay : {.031, .047, .071, .103}) {
            std::vector<float> echo(std::size_t((delay + double(side) * .004) * rate), 0.f);
            for (int pass = sound.loop ? 0 : 1; pass < 2; ++pass)
                for (std::size_t i = 0; i < data.size(); ++i) {
                    float& slot = echo[i % echo.size()];
                    const float old = slot;
                    slot = dry[i] + old * .62f;
                    if (pass == 1)
                        data[i] += old * float(share) * .5f;
                }
        }
    }
}

void fadeOut(Sound& sound, double seconds)
{
    const std::size_t count = std::min(sound.length(), std::size_t(seconds * rate));
    for (auto& side : sound.sides)
        for (std::size_t i = 0; i < count && !side.empty(); ++i)
            side[side.size() - 1 - i] *= float(i) / float(count);
}

}

Sound playRecipe(const std::string& file)
{
    const Score score = readScore(file);
    Sound sound;
    sound.loop = score.loop;
    for (auto& side : sound.sides)
        side.resize(std::size_t(score.seconds() * rate));
    for (const Line& line : score.lines)
        play(sound, line, score.beat);
    if (score.room > 0)
        addRoom(sound, score.room);
    setLevel(sound, score.level ? score.level : score.loop ? -24 : -18);
    if (!sound.loop)
        fadeOut(sound, .014);
    return sound;
}

Sound standInSound(const std::string& name, double seconds)
{
    static constexpr const char* pitches[] = {"C5", "D5", "E5", "G5", "A5", "C6", "D6", "E6"};
    std::size_t sum = 0;
    for (char letter : name)
        sum += static_cast<unsigned char>(letter);
    Sound sound;
    sound.sides[0].resize(std::size_t(std::max(seconds, .3) * rate));
    sound.sides[1] = sound.sides[0];
    const double pitch = frequency(pitches[sum % std::size(pitches)]);
    play(sound, instruments.at("marimba"), {0, .1, pitch, pitch, .5, 0});
    sound.sides[1].clear();
    setLevel(sound, -34);
    fadeOut(sound, .014);
    return sound;
}
