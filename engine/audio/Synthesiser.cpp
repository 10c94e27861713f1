/*
 * Renders a recipe into one buffer of mono samples. Each note becomes one to three tones, and each
 * tone runs from oscillator through low-pass and high-pass filter to its envelope before it is
 * added to what is there. Tones that reach past the end wrap round to the start, which is how a
 * loop keeps its ringing. A Mix serves a single recipe: its noise and its allowance of samples
 * carry on from note to note, so the order of voices affects the result.
 */
#include "engine/audio/Synthesiser.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <span>

#include "engine/audio/SoundRecipe.h"
#include "engine/base/Curves.h"
#include "engine/base/Maths.h"

namespace Orvane {
namespace {

constexpr float k_turn = 2 * std::numbers::pi_v<float>;
// Kept below half the sample rate, above which a tone would fold back as a false lower one.
constexpr float k_highestFrequency = SampleRate * 0.45f;

constexpr float k_mostSecondsOfTone = 1000;  // all notes of a sound together; any more stay silent
constexpr float k_bellOvertonePitch = 2.76f;
constexpr float k_bellOvertoneLevel = 0.3f;
constexpr float k_bellOvertoneLength = 0.4f;

size_t SamplesIn(float seconds) {
    return static_cast<size_t>(std::lround(static_cast<double>(seconds) * SampleRate));
}

/// A Butterworth filter of the second order. With a corner of 0 it lets all through.
class Filter {
public:
    enum class Passes { Low, High };

    Filter(Passes passes, float corner) {
        // The coefficients then keep their first values of 1 and 0, which hand each sample on
        // unchanged.
        if (!(corner > 0)) return;

        // The tangent makes up for the way a digital filter squeezes high frequencies. It grows
        // without bound towards half the sample rate, hence the cap on the corner.
        const float warped = Tan(k_turn / 2 * std::min(corner, k_highestFrequency) / SampleRate);
        const float squared = warped * warped;
        const float damping = std::numbers::sqrt2_v<float> * warped;
        const float scale = 1 / (1 + damping + squared);
        _in[0] = _in[2] = passes == Passes::Low ? squared * scale : scale;
        _in[1] = passes == Passes::Low ? 2 * _in[0] : -2 * _in[0];
        _back[0] = 2 * (squared - 1) * scale;
        _back[1] = (1 - damping + squared) * scale;
    }

    float Pass(float sample) {
        const float result = _in[0] * sample + _held[0];
        // `_held` carries what earlier samples still owe to later ones. This line needs the old
        // `_held[1]`, so it must run before the next.
        _held[0] = _in[1] * sample - _back[0] * result + _held[1];
        _held[1] = _in[2] * sample - _back[1] * result;
        return result;
    }

private:
    float _in[3] = {1, 0, 0};
    float _back[2] = {};
    float _held[2] = {};
};

/// Rounds off a jump at phase 0 over one sample to each side, which keeps false tones out of a square wave.
float SoftenJump(float phase, float advance) {
    // At phase 0 this is -1, which brings the upper level of a square wave, 1, down to 0, midway
    // in its jump; the next line does the same from below.
    if (phase < advance) return -(1 - phase / advance) * (1 - phase / advance);
    if (phase > 1 - advance) return (1 + (phase - 1) / advance) * (1 + (phase - 1) / advance);
    return 0;
}

class Mix {
public:
    explicit Mix(std::span<float> samples) : _samples(samples) {}

    void AddNote(const SoundVoice& voice, const SoundNote& note) {
        AddTone(voice, note, voice.Level);
        if (voice.Detune != 0) {
            SoundNote twin = note;
            twin.Pitch *= 1 + voice.Detune;
            AddTone(voice, twin, voice.Level);
        }
        if (voice.Wave == Waveform::Bell) {
            SoundNote overtone = note;
            overtone.Pitch *= k_bellOvertonePitch;
            // A note that falls from 0.1 s and ends at 1.1 s gets an overtone of 0.1 + 0.4 * 1 =
            // 0.5 s. The minimum is for a note cut off before its fall begins.
            overtone.Length = std::lerp(std::min(note.FallsAfter, note.Length), note.Length, k_bellOvertoneLength);
            AddTone(voice, overtone, voice.Level * k_bellOvertoneLevel);
        }
    }

private:
    void AddTone(const SoundVoice& voice, const SoundNote& note, float level) {
        const size_t count = SamplesIn(note.Length);
        // A tone that does not fit is left out whole and uses up nothing, so a shorter one after
        // it may still sound.
        if (count > _samplesLeft) return;
        _samplesLeft -= count;

        const float risePerSample = 1 / std::max(1.f, voice.Rise * SampleRate);
        // At least one sample is allowed for the fall, which avoids a division by zero and covers
        // a note cut off before `FallsAfter`, where the difference is negative.
        const float fallPerSample = 1 / std::max(1.f, (note.Length - note.FallsAfter) * SampleRate);
        const bool slides = voice.SlideTo > 0 && voice.Pitch > 0;
        // The ratio is spread evenly over the samples by multiplication. From 400 to 200 Hz the
        // whole note halves the pitch, so another note of the voice at 600 ends near 300.
        const float slide = slides ? Pow(voice.SlideTo / voice.Pitch, 1 / static_cast<float>(count)) : 1;
        Filter lowPass(Filter::Passes::Low, voice.Below);
        Filter highPass(Filter::Passes::High, voice.Above);

        float advance = std::max(1.f, note.Pitch) / SampleRate;
        float phase = 0;
        // The remainder needs at least one sample in the buffer, which Synthesise sees to by
        // returning early when there is none.
        size_t place = SamplesIn(note.Start) % _samples.size();
        for (size_t index = 0; index < count; ++index) {
            const float risen = std::min(1.f, static_cast<float>(index) * risePerSample);
            const float left = std::min(1.f, static_cast<float>(count - 1 - index) * fallPerSample);
            const float wave = highPass.Pass(lowPass.Pass(Oscillate(voice.Wave, phase, advance)));
            // Squaring `left` makes the fall steep at first and gentle at the end: halfway down,
            // the level is a quarter.
            _samples[place] += wave * level * risen * left * left;

            advance = std::min(advance * slide, k_highestFrequency / SampleRate);
            phase += advance;
            // One subtraction is enough, since `advance` was just capped below 1.
            if (phase >= 1) phase -= 1;
            if (++place == _samples.size()) place = 0;
        }
    }

    float Oscillate(Waveform wave, float phase, float advance) {
        switch (wave) {
            // Runs through 0, 1, 0 and -1 at phases 0, 0.25, 0.5 and 0.75, so it starts from
            // silence like the sine.
            case Waveform::Triangle: return phase < 0.75f ? 1 - std::abs(4 * phase - 1) : 4 * phase - 4;
            case Waveform::Square:
                // The jump at phase 0 goes up and the one at 0.5 goes down, so the second
                // softening looks half a turn away and is subtracted.
                return (phase < 0.5f ? 1.f : -1.f) + SoftenJump(phase, advance) -
                       SoftenJump(phase < 0.5f ? phase + 0.5f : phase - 0.5f, advance);
            case Waveform::Noise:
                // A generator of its own: whether a sound is ever made must not change the game's dice.
                _noise = _noise * 1'664'525u + 1'013'904'223u;
                return static_cast<float>(static_cast<int32_t>(_noise)) * 0x1p-31f;
            default: return Sin(k_turn * phase);
        }
    }

    std::span<float> _samples;
    size_t _samplesLeft = SamplesIn(k_mostSecondsOfTone);
    // Each Mix starts from the same value, so a recipe with noise gives the same samples every
    // time.
    uint32_t _noise = 1;
};

}  // namespace

std::vector<float> Synthesise(const SoundRecipe& recipe) {
    std::vector<float> samples(SamplesIn(recipe.Duration()));
    if (samples.empty()) return samples;

    Mix mix(samples);
    for (const SoundVoice& voice : recipe.Voices) {
        for (const SoundNote& note : recipe.NotesOf(voice)) mix.AddNote(voice, note);
    }
    return samples;
}

}  // namespace Orvane
