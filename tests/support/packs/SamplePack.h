#pragma once

// A pack with a text, a sprite, a sound and a screen. The sound needs the types of `player/audio` to be registered.

#include "tests/support/packs/PackBuilder.h"

namespace Veskar::Framework::Content::SamplePack {

inline constexpr const char* TextPath = "Texts/Hello.txt";
inline constexpr const char* Text = "Hello from a pack";
inline constexpr const char* SpritePath = "Icons/Flake.json";
inline constexpr const char* SoundPath = "Audio/Bell.asset";  // an `AudioData`, known to the audio service as "Bell"
inline constexpr const char* ScreenPath = "Screens/Winter.json";  // a template with a canvas that shows the sprite

/// The text is a plain file. Sprite and sound lie in the bundle "art", on which the counted bundle "screens" depends.
std::vector<ZipEntry> Files(const std::string& packName);

}  // namespace Veskar::Framework::Content::SamplePack
