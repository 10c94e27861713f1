/*
 * Measures the samples that Synthesise makes from a recipe instead of comparing them with stored
 * sound. Strength finds how much of one frequency is present, and RisingCrossings gives the pitch
 * where it changes too fast for that. The remaining tests cover the timing of notes, the limits on
 * what a recipe can demand, and the clips that ship with the game.
 */
#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

#include "engine/assets/Assets.h"
#include "engine/audio/SoundClip.h"
#include "engine/audio/Synthesiser.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// The amplitude of one frequency between two moments.
double Strength(const std::vector<float>& samples, double hertz, double from, double to) {
    // Multiplying by a wave that turns at the wanted frequency lets that frequency add up while
    // others cancel out.
    std::complex<double> sum;
    for (auto index = static_cast<size_t>(from * SampleRate); index < to * SampleRate; ++index) {
        sum += std::polar(1.0, 2 * std::numbers::pi * hertz * index / SampleRate) * double{samples.at(index)};
    }
    // A sine of amplitude a adds up to a / 2 for each sample, hence the factor of 2.
    return 2 * std::abs(sum) / ((to - from) * SampleRate);
}

// One upward crossing for each period, so the count divided by the time span is the pitch.
int RisingCrossings(const std::vector<float>& samples, double from, double to) {
    int count = 0;
    for (auto index = static_cast<size_t>(from * SampleRate); index + 1 < to * SampleRate; ++index) {
        count += samples.at(index) <= 0 && samples.at(index + 1) > 0;
    }
    return count;
}

TEST(Synthesiser, GivesEachWaveItsPitchAndOvertones) {
    // The voices sound at 440 Hz unless told otherwise, and 1320 is the third harmonic. A triangle
    // has it at a ninth of its fundamental and a square at a third, here 0.212. Below = 440 cuts
    // that to about a ninth, and Above = 1760 leaves a 440 Hz sine a sixteenth of its 0.5.
    const struct {
        SoundVoice Voice;
        double Hertz, Strength;
    } cases[] = {
        {{.Wave = Waveform::Sine}, 440, 0.5},
        {{.Wave = Waveform::Sine}, 1320, 0},
        {{.Wave = Waveform::Triangle}, 1320, 0.045},
        {{.Wave = Waveform::Square}, 1320, 0.212},
        {{.Wave = Waveform::Square, .Below = 440}, 1320, 0.023},
        {{.Wave = Waveform::Sine, .Above = 1760}, 440, 0.031},
        {{.Wave = Waveform::Bell}, 440 * 2.76, 0.15},
        {{.Wave = Waveform::Sine, .Detune = 0.25f}, 550, 0.5},
    };
    for (auto [voice, hertz, strength] : cases) {
        voice.Hold = 1;
        // Measures from 0.1 to 0.9 seconds to stay clear of the start and the end of the note.
        EXPECT_NEAR(Strength(Synthesise({.Voices = {voice}}), hertz, 0.1, 0.9), strength, 0.004) << hertz;
    }
}

// The slide goes by equal ratios, not equal steps: halfway from 4000 to 1000 is 2000 Hz, or 40
// crossings in 0.02 seconds. A straight line would pass 2500 and give 50.
TEST(Synthesiser, SlidesFromPitchToPitch) {
    const auto samples = Synthesise({.Voices = {{.Pitch = 4000, .SlideTo = 1000, .Fall = 2}}});
    EXPECT_NEAR(RisingCrossings(samples, 0, 0.02), 80, 2);
    EXPECT_NEAR(RisingCrossings(samples, 0.99, 1.01), 40, 2);
    EXPECT_NEAR(RisingCrossings(samples, 1.97, 1.99), 20, 2);
}

TEST(Synthesiser, PlaysNotesInTimeAndLetsTailsRunIntoTheStartOfALoop) {
    // At 120 beats a minute a beat lasts 0.5 seconds. Starting at beat 0.5 and resting for 2, the
    // chord sounds from 1.25 and Bb5 from 1.75 seconds.
    const SoundVoice voice{.Hold = 1, .Fall = 0.4f, .Notes = {"-:2 | A4+E5", "Bb5:0.5"}, .At = {0.5f}};
    const auto samples = Synthesise({.Voices = {voice}, .Tempo = 120, .LoopBeats = 4});

    ASSERT_EQ(samples.size(), 2u * SampleRate);
    EXPECT_LT(Strength(samples, 440, 0.5, 1.2), 0.001);
    EXPECT_NEAR(Strength(samples, 440, 1.3, 1.7), 0.5, 0.01);
    EXPECT_NEAR(Strength(samples, 659.26, 1.3, 1.7), 0.5, 0.01);
    // Bb5 ends with the loop at 2 seconds, so its fall of 0.4 seconds has to be mixed into the
    // beginning.
    EXPECT_GT(Strength(samples, 932.33, 0, 0.1), 0.3);
}

// A bad word is reported and passed over, and the huge Repeat must be cut to the longest length
// allowed.
TEST(Synthesiser, WarnsOfWordsThatAreNoNotesAndBoundsTheRest) {
    TestWorld world;
    Assets::AddFile("Odd.json",
                    R"({ "$type": "SoundClip", "Voices": [{ "Notes": ["A4 H4 C4:x"], "Repeat": 2000000000 }] })");
    world.ExpectWarning("\"H4\" is no note");
    world.ExpectWarning("\"C4:x\" is no note");
    EXPECT_LE(Assets::Load<SoundClip>("Odd")->Length(), SoundRecipe::LongestSound);
}

TEST(Synthesiser, EndsItsWorkWhateverTheRecipeAsks) {
    // Unbounded, each of these takes longer than a test may.
    const SoundVoice heap{.Fall = 100, .Step = 0, .Repeat = 10'000};
    // Makes no sound, but 1000 rests, 10000 repeats and 100000 starts multiply to 10^12 steps, so
    // counting sounding notes alone would not bound the work.
    const SoundVoice silence{
        .Notes = std::vector<std::string>(1000, "-"), .Repeat = 10'000, .At = std::vector(100'000, 0.f)};

    // With Step = 0 the repeats pile up on one moment, so the result is as long as a single fall
    // of 100 seconds.
    EXPECT_NEAR(Synthesise({.Voices = {heap, heap, silence}}).size(), 100 * SampleRate, 100);
}

TEST(ShippedSounds, AreHeardWithoutClippingOrClicking) {
    TestWorld world;
    const auto clips = Assets::LoadAll<SoundClip>("Audio/Clips");
    ASSERT_FALSE(clips.empty());

    for (const SoundClip* clip : clips) {
        SCOPED_TRACE(clip->Name());
        const auto samples = Synthesise(*clip);
        const auto [lowest, highest] = std::minmax_element(samples.begin(), samples.end());
        const float peak = std::max(-*lowest, *highest);

        EXPECT_NEAR(samples.size(), clip->Length() * SampleRate, 1);
        EXPECT_GT(peak, 0.2f);
        // Samples reach full scale at 1, so a peak below it leaves nothing to clip.
        EXPECT_LT(peak, 1);
        // A jump between the last sample and the first would be heard as a click when the clip
        // loops.
        EXPECT_NEAR(samples.back(), samples.front(), 0.03f);
    }
    EXPECT_NEAR(Assets::Load<SoundClip>("Audio/Clips/ArenaMusic")->Length(), 34.3, 0.05);
    EXPECT_NEAR(Assets::Load<SoundClip>("Audio/Clips/MenuMusic")->Length(), 17.8, 0.05);
}

}  // namespace
}  // namespace Orvane
