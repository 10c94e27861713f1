/*
 * Builds a small pack whose parts refer to each other: the screen shows the sprite by its virtual
 * path, so its bundle names the sprite's bundle as a dependency.
 */
#include "tests/support/packs/SamplePack.h"

namespace Veskar::Framework::Content::SamplePack {
namespace {

constexpr const char* k_sprite = R"({
  "$type": "Sprite", "Art": { "Size": [24, 24], "Shapes": [ { "Circle": [12, 12, 12], "Fill": "#7FD4FF" } ] } })";

constexpr const char* k_sound = R"({
  "$type": "AudioData", "AudioGroup": "@Audio/Groups/SFX",
  "Clip": { "$type": "SoundClip", "Voices": [ { "Wave": "Sine", "Pitch": 880, "Fall": 0.4 } ] } })";

// "@Icons/Flake" is SpritePath without its extension, so the two have to change together.
constexpr const char* k_screen = R"({
  "Name": "Winter", "Components": [ { "$type": "Canvas" } ],
  "Children": [ { "Name": "Flake", "Components": [ { "$type": "Picture", "Sprite": "@Icons/Flake" } ] } ] })";

}  // namespace

// The sound gets two lines in the map: Bundle lists it as "Audio/Bell.json", and the Resource call
// after it adds SoundPath for the same entry of "art".
std::vector<ZipEntry> Files(const std::string& packName) {
    return PackBuilder(packName)
        .Data(TextPath, Text)
        .Bundle("art", {{SpritePath, k_sprite}, {"Audio/Bell.json", k_sound}})
        .Resource(SoundPath, VirtualResourceType::AssetBundleResource, "Audio/Bell", "art")
        .Resource("Audio/Groups/SFX.asset", VirtualResourceType::Resources, "Audio/Groups/SFX")
        .Bundle("screens", {{ScreenPath, k_screen}}, AssetBundleRetentionMode::ReferenceCount, {"art"})
        .Files();
}

}  // namespace Veskar::Framework::Content::SamplePack
