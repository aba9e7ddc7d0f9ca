#include "runtime/sound/desktop/Mixer.h"

#include "runtime/sound/desktop/SoundData.h"

namespace {

Sound steps(int count, int channels = 1)
{
    auto sound = std::make_shared<SoundData>();
    sound->channels = channels;
    for (int i = 1; i <= count * channels; ++i)
        sound->samples.push_back(std::int16_t(i * 1000));
    return sound;
}

/// Returns the left channel, in thousands.
std::vector<int> mixed(Mixer& mixer, std::size_t frames)
{
    std::vector<float> out(frames * 2, 9.0F);
    mixer.mix(out);
    std::vector<int> left;
    for (std::size_t i = 0; i < out.size(); i += 2)
        left.push_back(int(std::lround(out[i] * 32.768)));
    return left;
}

using Samples = std::vector<int>;

TEST(MixerTest, loopsWithoutAGap)
{
    Mixer mixer;
    mixer.execute({{.voice = 1, .volume = 1, .sound = steps(3), .firstFrame = 1, .repeats = 2}});
    EXPECT_EQ(mixed(mixer, 5), (Samples{2, 3, 1, 2, 3}));
    EXPECT_EQ(mixed(mixer, 5), (Samples{1, 2, 3, 0, 0}));
    mixer.execute({{.voice = 2, .volume = 1, .sound = steps(2), .repeats = VoiceCommand::WITHOUT_END}});
    EXPECT_EQ(mixed(mixer, 5), (Samples{1, 2, 1, 2, 1}));
    mixer.execute({{.voice = 3,
        .volume = 1,
        .sound = std::make_shared<SoundData>(),
        .repeats = VoiceCommand::WITHOUT_END}});
    EXPECT_EQ(mixed(mixer, 2), (Samples{2, 1})) << "an empty sound is silence";
}

TEST(MixerTest, rampsVolumesAndSumsVoices)
{
    auto plain = std::make_shared<SoundData>();
    plain->samples.assign(100, 8000);
    Mixer mixer;
    mixer.execute({{.voice = 1, .volume = 1, .sound = plain}, {.voice = 1, .volume = 0}});
    EXPECT_EQ(mixed(mixer, 1), (Samples{0}))
        << "a volume set in the same frame applies from the first sample";
    mixer.execute({{.voice = 1, .volume = 1}, {.voice = 2, .volume = 0.5, .sound = plain}});
    EXPECT_EQ(mixed(mixer, 4), (Samples{6, 8, 10, 12}));
    mixer.execute({{.voice = 1, .volume = 1, .paused = true}, {.voice = 2, .volume = 0.5, .stopped = true}});
    EXPECT_EQ(mixed(mixer, 4), (Samples{9, 6, 3, 0}));
    EXPECT_EQ(mixed(mixer, 2), (Samples{0, 0}));
    mixer.execute({{.voice = 1, .volume = 1}, {.voice = 2, .volume = 1}});
    EXPECT_EQ(mixed(mixer, 2), (Samples{4, 8})) << "the paused voice continues, the stopped one is gone";
}

TEST(MixerTest, keepsChannelsSeparateAndNeverClips)
{
    Mixer mixer;
    mixer.execute({{.voice = 1, .volume = 1, .sound = steps(1, 2)}});
    std::vector<float> out(2);
    mixer.mix(out);
    EXPECT_FLOAT_EQ(out[1], 2 * out[0]);
    for (std::uint32_t voice = 2; voice < 50; ++voice)
        mixer.execute({{.voice = voice, .volume = 1, .sound = steps(20)}});
    for (const int sample : mixed(mixer, 20))
        EXPECT_LE(sample, 33);
}

}
