/*
 * Enters the audio module's types, `AudioSource` and `SoundClip`, into the given registry.
 */
#include "engine/audio/Types.h"

#include "engine/audio/AudioSource.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {

void RegisterAudioTypes(TypeRegistry& types) {
    types.Add<AudioSource>();
    types.Add<SoundClip>();
}

}  // namespace Orvane
