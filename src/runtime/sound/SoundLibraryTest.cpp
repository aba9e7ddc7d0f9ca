#include "runtime/sound/SoundLibrary.h"

#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/core/log.h"
#include "runtime/core/time.h"
#include "runtime/sound/desktop/SoundData.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace {

/// Runs without an audio device and with frozen time.
class SoundLibraryTest : public testing::Test {
protected:
    static Sound silence(double seconds)
    {
        auto sound = std::make_shared<SoundData>();
        sound->samples.resize(std::size_t(seconds * SOUND_RATE));
        return sound;
    }

    SoundLibraryTest()
    {
        sounds_->add("click", silence(0.1));
        sounds_->add("music", silence(10));
    }

    void pass(double milliseconds)
    {
        for (; milliseconds > 0; milliseconds -= 10) {
            time_.pass(std::min(milliseconds, 10.0));
            arrivals.run();
            animationClock.advance(0.01);
            layoutPhase.run();
            Object::sweep();
        }
    }

    HeldTime time_;
    Ref<SoundLibrary> sounds_ = make<SoundLibrary>();
};

TEST_F(SoundLibraryTest, completesOnTimeAndOnlyOnce)
{
    SoundInstance* click = sounds_->play("click");
    int events = 0;
    click->setCompleteCallback(always([&] {
        // The callback has already been cleared, so a new one can be set.
        if (++events == 1)
            sounds_->play("click")->setCompleteCallback(always([&] { events += 10; }));
    }));
    pass(90);
    EXPECT_TRUE(click->isPlaying());
    pass(10);
    EXPECT_EQ(events, 1);
    EXPECT_TRUE(click->isPlaying());
    pass(200);
    EXPECT_EQ(events, 11);
    EXPECT_FALSE(click->isPlaying());

    click->setCompleteCallback(always([&] { events = -1; }));
    click->play();
    click->stop();
    pass(200);
    EXPECT_EQ(events, 11) << "stop() does not count as completion";
    EXPECT_EQ(sounds_->play("unknown"), nullptr);
    EXPECT_EQ(sounds_->playLoop("unknown"), nullptr);
}

TEST_F(SoundLibraryTest, honoursStartOffsetLoopsAndOverlap)
{
    SoundInstance* click = sounds_->instance("click");
    const auto length = [&] {
        int frames = 0;
        for (; click->isPlaying() && frames < 1000; ++frames)
            pass(10);
        return frames * 10;
    };
    click->play(1, 40);
    EXPECT_EQ(length(), 60);
    click->play(1, 40, 2);
    EXPECT_EQ(length(), 260);
    click->play();
    pass(50);
    click->play();
    EXPECT_EQ(length(), 100) << "it restarts";
    click->play(1, 0, 1);
    pass(50);
    click->play(1, 0, 0, true);
    EXPECT_EQ(length(), 150) << "the first playback continues to its end";
    click->play(1, 0, SoundInstance::WITHOUT_END);
    EXPECT_EQ(length(), 10'000);
}

TEST_F(SoundLibraryTest, fadeToSilenceStopsUnlessPlayOn)
{
    SoundInstance* music = sounds_->playLoop("music", 0.8);
    music->fade(0, 0.8, 400);
    EXPECT_EQ(music->volume(), 0);
    pass(100);
    EXPECT_NEAR(music->volume(), 0.2, 1e-9);
    music->fadeTo(0, 100, true);
    pass(200);
    EXPECT_EQ(music->volume(), 0);
    EXPECT_TRUE(music->isPlaying());
    music->fadeTo(0.5, 100);
    pass(50);
    music->setVolume(0.7);
    pass(100);
    EXPECT_EQ(music->volume(), 0.7) << "setting the volume cancels the fade";
    music->fadeTo(0, 100);
    pass(90);
    EXPECT_TRUE(music->isPlaying());
    pass(10);
    EXPECT_FALSE(music->isPlaying());
    sounds_->playLoop("music")->fadeTo(0, 0);
    EXPECT_FALSE(music->isPlaying()) << "immediately";
}

TEST_F(SoundLibraryTest, pauseFreezesPlayingSoundsUntilResume)
{
    SoundInstance* music = sounds_->playLoop("music");
    SoundInstance* click = sounds_->play("click");
    music->fade(0, 1, 1000);
    pass(50);
    sounds_->pauseAll();
    sounds_->add("voice", silence(0.1));
    SoundInstance* voice = sounds_->play("voice");
    pass(5000);
    EXPECT_TRUE(click->isPlaying());
    EXPECT_NEAR(music->volume(), 0.05, 1e-9);
    EXPECT_FALSE(voice->isPlaying()) << "it started after the pause";
    sounds_->resumeAll();
    pass(50);
    EXPECT_FALSE(click->isPlaying());
    EXPECT_NEAR(music->volume(), 0.1, 1e-9);
    sounds_->pauseAll();
    music->fadeTo(0, 1000);
    sounds_->resumeAll();
    EXPECT_FALSE(music->isPlaying()) << "a paused sound stops instead of fading out";
}

TEST_F(SoundLibraryTest, copiesPlayIndependentlyAndKeepThemselvesAlive)
{
    SoundInstance* click = sounds_->play("click");
    Weak<SoundInstance> watched;
    {
        const Ref<SoundInstance> copy = click->copy();
        copy->play(0);
        animationClock.tween(copy, 0.05).to(VOLUME, 0.6);
        watched = copy;
    }
    pass(60);
    EXPECT_NEAR(watched->volume(), 0.6, 1e-9);
    EXPECT_EQ(click->volume(), 1);
    pass(60);
    EXPECT_FALSE(watched);
}

TEST_F(SoundLibraryTest, replacingASoundStopsItsLoops)
{
    const Ref<SoundInstance> old = sounds_->playLoop("music");
    const Ref<SoundInstance> click = sounds_->play("click");
    sounds_->add("music", silence(1));
    sounds_->remove("click");
    EXPECT_FALSE(old->isPlaying()) << "otherwise nothing could stop it";
    EXPECT_TRUE(click->isPlaying()) << "it ends by itself";
    EXPECT_NE(sounds_->instance("music"), old.get());
    EXPECT_EQ(sounds_->instance("click"), nullptr);
}

/// The device writes its output to a file. "music" is a constant level of a quarter of full scale.
class SoundDeviceTest : public testing::Test {
protected:
    SoundDeviceTest()
    {
        std::filesystem::create_directory(folder_);
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file_.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "5", 1);
        std::signal(SIGPIPE, SIG_IGN);
        auto data = std::make_shared<SoundData>();
        data->samples.assign(1000, 8192);
        sounds->add("music", data);
    }

    ~SoundDeviceTest() override { std::filesystem::remove_all(folder_); }

    /// Until the test reads the output, a device that is being opened has to wait.
    void delayOpening() const { ASSERT_EQ(mkfifo(file_.c_str(), 0600), 0); }

    static void runFor(int milliseconds)
    {
        for (; milliseconds > 0; milliseconds -= 10) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            timers.run();
        }
    }

    bool outputReaches(float level) const
    {
        for (int tries = 0; tries < 500; ++tries) {
            runFor(10);
            float last = 0;
            std::ifstream output(file_, std::ios::binary);
            if (output.seekg(-4, std::ios::end).read(reinterpret_cast<char*>(&last), 4)
                && std::abs(last - level) < 1e-4)
                return true;
        }
        return false;
    }

    const Ref<SoundLibrary> sounds = make<SoundLibrary>();
    const std::string folder_ = testing::TempDir() + "heard-" + std::to_string(getpid());
    const std::string file_ = folder_ + "/output";
};

TEST_F(SoundDeviceTest, outputFollowsVolumeAndStop)
{
    sounds->connect();
    SoundInstance* music = sounds->playLoop("music", 0.5);
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0.125F));
    music->setVolume(1);
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0.25F));
    music->stop();
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0));
}

TEST_F(SoundDeviceTest, slowDevicePlaysMusicButNoEarlierEffects)
{
    delayOpening();
    sounds->connect();
    sounds->playLoop("music");
    sounds->instance("music")->copy()->play(); // an effect of 23 ms
    layoutPhase.run();
    runFor(300);
    std::ifstream output(file_, std::ios::binary);
    float first = 0;
    for (int samples = 0; first == 0 && samples < 1'000'000; ++samples) {
        output.read(reinterpret_cast<char*>(&first), 4);
        timers.run();
    }
    EXPECT_NEAR(first, 0.25, 1e-4);
}

TEST_F(SoundDeviceTest, musicReturnsAfterTheDeviceWasLost)
{
    delayOpening();
    sounds->connect();
    sounds->playLoop("music");
    layoutPhase.run();
    std::ifstream(file_, std::ios::binary).get(); // then, the device can't write any more
    std::filesystem::remove(file_);
    EXPECT_TRUE(outputReaches(0.25F));
}

TEST_F(SoundDeviceTest, musicStartsWhenThereIsADevice)
{
    std::filesystem::remove(folder_);
    int failures = 0;
    const auto print = std::exchange(logSink, [&](std::string_view, std::string_view) { ++failures; });
    sounds->connect();
    sounds->playLoop("music");
    layoutPhase.run();
    for (int tries = 0; !failures && tries < 500; ++tries)
        runFor(10);
    std::filesystem::create_directory(folder_);
    EXPECT_TRUE(outputReaches(0.25F));
    EXPECT_EQ(failures, 1);
    logSink = print;
}

TEST_F(SoundDeviceTest, pausingSilencesTheOutputInTheBackground)
{
    sounds->connect();
    sounds->playLoop("music");
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0.25F));
    sounds->pauseAll();
    arrivals.run(); // the only phase that runs while the game is in the background
    EXPECT_TRUE(outputReaches(0));
}

}
