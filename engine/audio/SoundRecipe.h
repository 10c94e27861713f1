#pragma once

// No sound is recorded: each is a short recipe of voices that are added up.
//
//     { "$type": "SoundClip", "Voices": [
//         { "Wave": "Triangle", "Pitch": 420, "SlideTo": 160, "Fall": 0.07, "Level": 0.45 },
//         { "Wave": "Bell", "Notes": ["D5 A5 - F6:2"], "Step": 0.09, "Fall": 0.7, "Level": 0.3 } ] }
//
// A recipe tells its length without being synthesised, and always gives the same samples.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/Members.h"

namespace Orvane {

enum class Waveform {
    Sine,
    Triangle,
    Square,
    Noise,
    Bell,  ///< A sine with a short, bright overtone.
};
ORVANE_ENUM(Waveform, Sine, Triangle, Square, Noise, Bell)

struct SoundVoice {
    Waveform Wave = Waveform::Sine;
    float Pitch = 440;  ///< Hz.
    float SlideTo = 0;  ///< Hz at the end of each note that starts at `Pitch`; others slide alike. 0: no slide.
    float Detune = 0;   ///< Adds a twin that is higher by this fraction.
    float Above = 0;    ///< Hz below which the voice is filtered away. 0: no filter.
    float Below = 0;    ///< Hz above which the voice is filtered away. 0: no filter.
    float Level = 0.5f;

    float Rise = 0.002f;  ///< Seconds from silence to `Level`.
    float Hold = 0;       ///< The part of a note's beats before which it does not begin to fall.
    float Fall = 0.1f;    ///< Seconds back to silence.

    /// Lines of notes, played one after the other: "F#4", "Bb3", a chord "D4+F4+A4", "x" for `Pitch`, "-" for a rest.
    /// ":1.5" after one gives its beats, and "|" is for the eye. Without lines the voice is a single "x".
    std::vector<std::string> Notes;
    float Step = 1;         ///< Beats of a note that names none.
    int Repeat = 1;         ///< How often the notes are played in a row.
    std::vector<float> At;  ///< The beats at which all that begins. None: at 0.

    ORVANE_MEMBERS(SoundVoice, (), Wave, Pitch, SlideTo, Detune, Above, Below, Level, Rise, Hold, Fall, Notes, Step,
                   Repeat, At)
};

/// One note of a voice, in seconds and Hz.
struct SoundNote {
    float Start = 0;
    float FallsAfter = 0;
    float Length = 0;
    float Pitch = 0;
};

struct SoundRecipe {
    static constexpr float LongestSound = 120;  ///< Seconds; what lies beyond is cut off.

    std::vector<SoundVoice> Voices;
    float Tempo = 60;     ///< Beats a minute: unless it is given, a beat is a second.
    float LoopBeats = 0;  ///< Above 0: the sound is this long, and what rings beyond goes on at its start.

    /// Seconds.
    float Duration() const;

    /// The notes of one of the voices. Words that are no notes count as rests, and are added to `unknownWords`.
    std::vector<SoundNote> NotesOf(const SoundVoice& voice, std::vector<std::string>* unknownWords = nullptr) const;

    ORVANE_MEMBERS(SoundRecipe, (), Voices, Tempo, LoopBeats)
};

/// Hz of a note such as "A4", "F#3" or "Bb2".
std::optional<float> PitchOfNote(std::string_view name);

}  // namespace Orvane
