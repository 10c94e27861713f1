#include "engine/audio/SoundClip.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Orvane {

void SoundClip::OnLoaded() {
    _length = Duration();

    std::vector<std::string> unknownWords;
    for (const SoundVoice& voice : Voices) NotesOf(voice, &unknownWords);
    for (const std::string& word : unknownWords) Log::Warning(Format("{0}: \"{1}\" is no note", Path(), word));
}

}  // namespace Orvane
