#include "runtime/sound/SoundLibrary.h"

#include "runtime/core/Clock.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/core/time.h"

#include <filesystem>
#include <fstream>
#include <thread>
#include <unistd.h>

namespace {

/// Runs without an audio device and with frozen time.
class SoundLibraryTest : public testing::Test {
protected:
    static Sound silence(double seconds)
    {
        auto sound = std::make_shared<SoundData>();
        sound->samples.resize(std::size_t(seconds * SoundData::rate));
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
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file_.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "5", 1);
        sounds->connect();
        auto data = std::make_shared<SoundData>();
        data->samples.assign(1000, 8192);
        sounds->add("music", data);
    }

    ~SoundDeviceTest() override { std::filesystem::remove(file_); }

    bool outputReaches(float level) const
    {
        for (int tries = 0; tries < 500; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            timers.run();
            float last = 0;
            std::ifstream output(file_, std::ios::binary);
            if (output.seekg(-4, std::ios::end).read(reinterpret_cast<char*>(&last), 4)
                && std::abs(last - level) < 1e-4)
                return true;
        }
        return false;
    }

    const Ref<SoundLibrary> sounds = make<SoundLibrary>();

private:
    const std::string file_ = testing::TempDir() + "heard-" + std::to_string(getpid());
};

TEST_F(SoundDeviceTest, outputFollowsVolumeAndStop)
{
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

TEST_F(SoundDeviceTest, musicReturnsAfterTheDeviceWasLost)
{
    const std::string file = std::getenv("SDL_DISKAUDIOFILE");
    setenv("SDL_DISKAUDIOFILE", "/dev/full", 1); // the first write fails
    sounds->connect();
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    sounds->playLoop("music");
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0.25F));
}

TEST_F(SoundDeviceTest, pausingSilencesTheOutputInTheBackground)
{
    sounds->playLoop("music");
    layoutPhase.run();
    EXPECT_TRUE(outputReaches(0.25F));
    sounds->pauseAll();
    arrivals.run(); // the only phase that runs while the game is in the background
    EXPECT_TRUE(outputReaches(0));
}

}
