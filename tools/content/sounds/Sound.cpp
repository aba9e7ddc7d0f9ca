#include "Sound.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <lame/lame.h>
#include <memory>
#include <numbers>
#include <stdexcept>

namespace {

constexpr std::size_t window = Sound::rate * 2 / 5;

double decibels(double power)
{
    return 10 * std::log10(std::max(power, 1e-12));
}

double power(const Sound& sound, std::size_t at)
{
    const double left = sound.sides[0][at], right = sound.sides[1].empty() ? left : sound.sides[1][at];
    return (left * left + right * right) / 2;
}

double loudestPower(const Sound& sound)
{
    const std::size_t span = std::min(sound.length(), window);
    double sum = 0, loudest = 0;
    for (std::size_t i = 0; i < sound.length(); ++i) {
        sum += power(sound, i) - (i >= span ? power(sound, i - span) : 0);
        loudest = std::max(loudest, sum);
    }
    return span > 0 ? loudest / double(span) : 0;
}

using Spectrum = std::vector<std::complex<double>>;

void fft(Spectrum& values)
{
    const std::size_t count = values.size();
    for (std::size_t i = 1, j = 0; i < count; ++i) {
        std::size_t bit = count >> 1;
        for (; j & bit; bit >>= 1)
            j ^= bit;
        j ^= bit;
        if (i < j)
            std::swap(values[i], values[j]);
    }
    for (std::size_t length = 2; length <= count; length <<= 1) {
        const std::complex<double> turn = std::polar(1.0, -2 * std::numbers::pi / double(length));
        for (std::size_t start = 0; start < count; start += length) {
            std::complex<double> factor = 1;
            for (std::size_t i = start; i < start + length / 2; ++i, factor *= turn) {
                const auto other = values[i + length / 2] * factor;
                values[i + length / 2] = values[i] - other;
                values[i] += other;
            }
        }
    }
}

}

SoundMeasure::SoundMeasure(const Sound& sound)
{
    level = decibels(loudestPower(sound));
    const std::vector<float>& left = sound.sides[0];
    double highest = 0, step = 0, end = 0;
    for (const auto& side : sound.sides)
        for (std::size_t i = 0; i < side.size(); ++i) {
            highest = std::max(highest, std::abs(double(side[i])));
            if (i > 0)
                step = std::max(step, std::abs(double(side[i]) - side[i - 1]));
        }
    peak = decibels(highest * highest);
    const auto heard =
        std::ranges::find_if(left, [&](float value) { return std::abs(value) > highest * .02; });
    start = double(heard - left.begin()) / Sound::rate;
    const std::size_t last = std::min<std::size_t>(left.size(), Sound::rate / 50);
    for (std::size_t i = left.size() - last; i < left.size(); ++i)
        end += power(sound, i) / double(last);
    tail = decibels(end);
    seam = step > 0 ? std::abs(double(left.front()) - left.back()) / step : 0;

    constexpr std::size_t block = 4096;
    double sum = 0, weighted = 0, below = 0;
    for (std::size_t at = 0; at < left.size(); at += block) {
        Spectrum values(block);
        for (std::size_t i = 0; i < block && at + i < left.size(); ++i)
            values[i] = left[at + i] * (.5 - .5 * std::cos(2 * std::numbers::pi * double(i) / block));
        fft(values);
        for (std::size_t i = 1; i < block / 2; ++i) {
            const double hertz = double(i) * Sound::rate / block, energy = std::norm(values[i]);
            sum += energy;
            weighted += energy * hertz;
            below += hertz < 200 ? energy : 0;
        }
    }
    centre = sum > 0 ? weighted / sum : 0;
    low = sum > 0 ? below / sum : 0;
}

void setLevel(Sound& sound, double level)
{
    const double loudest = loudestPower(sound);
    if (loudest <= 0)
        return;
    const double gain = std::pow(10, level / 20) / std::sqrt(loudest);
    constexpr double knee = .4, ceiling = .68;
    for (auto& side : sound.sides)
        for (float& value : side) {
            const double loud = value * gain, over = std::abs(loud) - knee;
            value = float(over <= 0
                    ? loud
                    : std::copysign(knee + (ceiling - knee) * std::tanh(over / (ceiling - knee)), loud));
        }
}

void equalize(Sound& sound, double hertz, double gain)
{
    constexpr double q = .6;
    const double angle = 2 * std::numbers::pi * hertz / Sound::rate, width = std::sin(angle) / (2 * q);
    const double amplitude = std::pow(10, gain / 40), scale = 1 + width / amplitude;
    const double in = (1 + width * amplitude) / scale, in2 = (1 - width * amplitude) / scale;
    const double both = -2 * std::cos(angle) / scale, out2 = (1 - width / amplitude) / scale;
    for (auto& side : sound.sides) {
        double first = 0, second = 0; // the state of a biquad filter
        const auto filtered = [&](double value) {
            const double result = in * value + first;
            first = both * (value - result) + second;
            second = in2 * value - out2 * result;
            return float(result);
        };
        if (sound.loop) // starts in the state in which it ends, so that the loop stays seamless
            std::for_each(side.end() - std::ptrdiff_t(std::min<std::size_t>(side.size(), Sound::rate / 10)),
                side.end(), filtered);
        std::ranges::transform(side, side.begin(), filtered);
    }
}

std::string mp3(const Sound& sound)
{
    const std::unique_ptr<lame_global_flags, decltype(&lame_close)> encoder(lame_init(), lame_close);
    const bool stereo = !sound.sides[1].empty();
    lame_set_in_samplerate(encoder.get(), Sound::rate);
    lame_set_out_samplerate(encoder.get(), Sound::rate);
    lame_set_num_channels(encoder.get(), stereo ? 2 : 1);
    lame_set_mode(encoder.get(), stereo ? JOINT_STEREO : MONO);
    lame_set_VBR(encoder.get(), vbr_mtrh);
    lame_set_VBR_quality(encoder.get(), 5);
    lame_set_quality(encoder.get(), 5);
    lame_set_bWriteVbrTag(encoder.get(), 1); // the tag enables gapless decoding
    if (lame_init_params(encoder.get()) < 0)
        throw std::runtime_error("Cannot start the MP3 encoder");

    std::string bytes(sound.length() * 5 / 4 + 16'384, '\0');
    const auto at = [&](int offset) { return reinterpret_cast<unsigned char*>(bytes.data() + offset); };
    const float* left = sound.sides[0].data();
    int size = lame_encode_buffer_ieee_float(encoder.get(), left, stereo ? sound.sides[1].data() : left,
        int(sound.length()), at(0), int(bytes.size()));
    if (size >= 0)
        size += lame_encode_flush(encoder.get(), at(size), int(bytes.size()) - size);
    if (size < 0)
        throw std::runtime_error("MP3 encoding failed");
    bytes.resize(std::size_t(size));
    lame_get_lametag_frame(encoder.get(), at(0), bytes.size());
    return bytes;
}
