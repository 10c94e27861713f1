/*
 * Turns the written notes of a voice into timed ones. Each line is split into words, each word
 * becomes a stroke of pitches and beats, and NotesOf lays the strokes out in seconds for every
 * entry in `At` and every repeat. Duration runs the same layout to find the last end, unless
 * `LoopBeats` sets the length.
 */
#include "engine/audio/SoundRecipe.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Curves.h"
#include "engine/base/FromChars.h"
#include "engine/base/Maths.h"

namespace Orvane {
namespace {

constexpr size_t k_mostNotes = 10'000;  // a voice

/// A chord, a single note or a rest.
struct Stroke {
    std::vector<float> Pitches;
    float Beats = 0;
};

/// Takes all up to the first separator off the front of `text`, and the separator too.
std::string_view TakeUntil(std::string_view& text, char separator) {
    const std::string_view taken = text.substr(0, text.find(separator));
    // Without a separator `taken` is the whole text, and the minimum keeps the cut from running
    // past its end.
    text.remove_prefix(std::min(taken.size() + 1, text.size()));
    return taken;
}

std::optional<Stroke> ReadStroke(std::string_view word, const SoundVoice& voice) {
    Stroke stroke{.Beats = voice.Step};
    std::string_view names = TakeUntil(word, ':');
    if (!word.empty()) {
        const auto [end, error] = FromChars(word.data(), word.data() + word.size(), stroke.Beats);
        // The number must fill the rest of the word, so "A4:2x" is refused. Written as !(x > 0),
        // the test also refuses NaN, and no stroke can stand still or go back in time.
        if (error != std::errc{} || end != word.data() + word.size() || !(stroke.Beats > 0)) return std::nullopt;
    }
    if (names == "-") return stroke;

    while (!names.empty()) {
        const std::string_view name = TakeUntil(names, '+');
        const std::optional<float> pitch = name == "x" ? voice.Pitch : PitchOfNote(name);
        if (!pitch) return std::nullopt;
        stroke.Pitches.push_back(*pitch);
    }
    return stroke;
}

std::vector<Stroke> ReadStrokes(const SoundVoice& voice, std::vector<std::string>* unknownWords) {
    if (voice.Notes.empty()) return {{{voice.Pitch}, voice.Step}};

    std::vector<Stroke> strokes;
    for (std::string_view line : voice.Notes) {
        while (!line.empty()) {
            const std::string_view word = TakeUntil(line, ' ');
            // Two spaces in a row yield an empty word, which takes no time.
            if (word.empty() || word == "|") continue;

            const std::optional<Stroke> stroke = ReadStroke(word, voice);
            if (!stroke && unknownWords) unknownWords->emplace_back(word);
            // An unreadable word still takes `Step` beats, so the notes after it stay near their
            // places.
            strokes.push_back(stroke.value_or(Stroke{.Beats = voice.Step}));
        }
    }
    return strokes;
}

float SecondsPerBeat(const SoundRecipe& recipe) {
    return 60 / std::max(1.f, recipe.Tempo);
}

}  // namespace

std::optional<float> PitchOfNote(std::string_view name) {
    constexpr std::string_view scale = "C.D.EF.G.A.B";
    if (name.size() < 2 || name.size() > 3 || name.front() < 'A' || name.front() > 'G') return std::nullopt;
    if (name.back() < '0' || name.back() > '8') return std::nullopt;

    // The place of a letter in `scale` is its distance from C in semitones: A is 9, so A4 gives 9
    // + 12 * 4 = 57, which is `a4` and thus 440 Hz.
    int semitone = static_cast<int>(scale.find(name.front())) + 12 * (name.back() - '0');
    if (name.size() == 3) {
        if (name[1] != '#' && name[1] != 'b') return std::nullopt;
        semitone += name[1] == '#' ? 1 : -1;
    }
    constexpr int a4 = 57;
    return 440 * Pow(2, static_cast<float>(semitone - a4) / 12);
}

std::vector<SoundNote> SoundRecipe::NotesOf(const SoundVoice& voice, std::vector<std::string>* unknownWords) const {
    const std::vector<Stroke> strokes = ReadStrokes(voice, unknownWords);
    const size_t rounds = std::min(static_cast<size_t>(std::max(voice.Repeat, 0)), k_mostNotes);
    const float beat = SecondsPerBeat(*this);

    std::vector<SoundNote> notes;
    size_t played = 0;  // rests too
    for (float beats : voice.At.empty() ? std::vector<float>{0} : voice.At) {
        for (size_t index = 0; index < rounds * strokes.size(); ++index) {
            // Rests are counted too, or a voice of nothing but rests could run on without adding a
            // note. A chord is added whole, so the result may pass the limit by part of one chord.
            if (++played > k_mostNotes || notes.size() >= k_mostNotes) return notes;

            const Stroke& stroke = strokes[index % strokes.size()];
            const float start = beats * beat;
            // At a tempo of 120 a beat is 0.5 s, so a note of 2 beats with `Hold` 0.5 falls after
            // 0.5 s. It never falls before its rise is over.
            const float fallsAfter = std::max({0.f, voice.Rise, voice.Hold * stroke.Beats * beat});
            const float length = std::min(LongestSound - start, fallsAfter + std::max(0.f, voice.Fall));
            beats += stroke.Beats;
            if (!(start >= 0 && length > 0)) continue;
            for (const float pitch : stroke.Pitches) notes.push_back({start, fallsAfter, length, pitch});
        }
    }
    return notes;
}

float SoundRecipe::Duration() const {
    if (LoopBeats > 0) return std::min(LongestSound, LoopBeats * SecondsPerBeat(*this));

    float end = 0;
    for (const SoundVoice& voice : Voices) {
        for (const SoundNote& note : NotesOf(voice)) end = std::max(end, note.Start + note.Length);
    }
    return end;
}

}  // namespace Orvane
