/*
 * Checks when an AudioSource plays, stops and loops, and what finally reaches the sound device.
 * Two tests run without a device, where only the clock moves the playing position. The third has
 * the audio library write a WAV file and measures the loudness and pitch in it.
 */
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioSystem.h"
#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/scene/SceneObject.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// Its clip is 500 Hz for three seconds.
AudioSource& AddSource(TestWorld& world) {
    Assets::AddFile("Hum.json", R"({ "$type": "SoundClip", "Voices": [{ "Pitch": 500, "Hold": 2.9, "Fall": 0.1 }] })");
    AudioSource& source = world.Add<AudioSource>("Source");
    source.SetClip(Assets::Load<SoundClip>("Hum"));
    return source;
}

TEST(AudioSource, EndsByTheUnscaledClockWithoutADevice) {
    TestWorld world;
    AudioSource& source = AddSource(world);
    // Stopping game time must not stop the sound.
    Clock::SetTimeScale(0);
    source.Play();
    world.Run(1);
    source.SetPitch(2);
    world.Run(0.9);
    // One second at pitch 1 and 0.9 seconds at pitch 2 make 1 + 1.8 = 2.8 seconds of the clip.
    EXPECT_NEAR(source.Time(), 2.8, 0.04);

    // Another 0.15 seconds at double speed would reach 3.1, past the clip's end at 3.
    world.Run(0.15);
    EXPECT_FALSE(source.IsPlaying());
    // Looping decides what happens at the end, so setting it afterwards does not start the source
    // again.
    source.SetLoops(true);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_FALSE(Global<AudioSystem>().HasDevice());
}

TEST(AudioSource, LoopsUntilItLeavesPlay) {
    TestWorld world;
    AudioSource& source = AddSource(world);
    source.SetLoops(true);
    source.Play();
    world.Run(7);
    // Seven seconds are two full rounds of three and one second more.
    EXPECT_NEAR(source.Time(), 1, 0.02);

    source.SetEnabled(false);
    source.SetEnabled(true);
    EXPECT_FALSE(source.IsPlaying());
}

// The library reads its settings once in a process, so this is the only test that opens a device.
TEST(AudioSource, IsHeardAtItsPitchAndVolumeUnlessTheApplicationIsPaused) {
    // Declared outside the block below, so the folder outlives the world and the recording can
    // still be read.
    const TemporaryFolder folder;
    const std::string recording = folder.Path() + "/heard.wav";
    // The stream is a temporary, so the settings are written out and closed by the end of this
    // statement, before a device is opened.
    std::ofstream(folder.Path() + "/device.conf")
        << "drivers = wave\nchannels = mono\nsample-type = int16\nfrequency = 44100\n[wave]\nfile = " << recording
        << "\n";
    setenv("ALSOFT_CONF", (folder.Path() + "/device.conf").c_str(), 1);
    {
        TestWorld world;
        Device::Settings().IsHeadless = false;
        AudioSource& source = AddSource(world);
        Global<AudioSystem>().SetVolume(0.5f);
        source.SetVolume(0.5f);
        source.SetPitch(2);
        source.SetLoops(true);
        source.Play();
        ASSERT_TRUE(Global<AudioSystem>().HasDevice());
        // The device runs in real time, so the test has to sleep; running frames alone would
        // record next to nothing.
        for (int frame = 0; frame < 40; ++frame) {
            world.RunFrames();
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
        }

        // While sound is being mixed the file keeps growing, so an unchanged write time means
        // silence from the device.
        const auto isHeard = [&] {
            const auto before = std::filesystem::last_write_time(recording);
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
            return std::filesystem::last_write_time(recording) != before;
        };
        Lifecycle::SetPaused(true);
        EXPECT_FALSE(isHeard());
        Lifecycle::SetPaused(false);
        EXPECT_TRUE(isHeard());
    }

    std::ifstream file(recording, std::ios::binary);
    // Skips the start of the file, where the WAV header lies. The count is even, which keeps the
    // two-byte samples aligned.
    file.ignore(128);
    int peak = 0, loudSamples = 0, waves = 0;
    for (std::int16_t sample = 0, last = 0; file.read(reinterpret_cast<char*>(&sample), 2); last = sample) {
        peak = std::max(peak, std::abs(sample));
        loudSamples += std::abs(sample) > 10;
        // Counts a wave when the signal rises past 1000 instead of zero, so faint noise does not
        // count.
        waves += last <= 1000 && sample > 1000;
    }
    // System volume, source volume and the voice's own strength are 0.5 each, together 0.125 of
    // full scale.
    EXPECT_NEAR(peak / 32768.0, 0.5 * 0.5 * 0.5, 0.04);
    ASSERT_GT(loudSamples, 4000);
    // Loud samples divided by 44100 give the seconds heard, so silence does not lower the result.
    // The clip's 500 Hz at pitch 2 makes 1000.
    EXPECT_NEAR(waves * 44100.0 / loudSamples, 1000, 40);
}

}  // namespace
}  // namespace Orvane
