/*
 * Readies a loaded clip by cutting surplus voices, fixing its length and warning of unreadable
 * notes.
 */
#include "engine/audio/SoundClip.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Orvane {
namespace {

constexpr size_t k_mostVoices = 64;

}  // namespace

void SoundClip::OnLoaded() {
    if (Voices.size() > k_mostVoices) {
        Log::Warning(Format("{0}: only the first {1} voices are played", Path(), k_mostVoices));
        // This must come before Duration(), or voices that are never played could lengthen the
        // clip.
        Voices.resize(k_mostVoices);
    }
    _length = Duration();

    std::vector<std::string> unknownWords;
    for (const SoundVoice& voice : Voices) NotesOf(voice, &unknownWords);
    for (const std::string& word : unknownWords) Log::Warning(Format("{0}: \"{1}\" is no note", Path(), word));
}

}  // namespace Orvane
