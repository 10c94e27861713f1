/*
 * Translates between enum values and their spelling in pack names, by position in the name tables.
 * Quality and locale use the enum's number as the index, so their enums and tables must keep the
 * same order. Platforms go through `k_namedPlatforms`, because `InvalidPlatform` comes before
 * `Linux`: that is 7 in the enum but 6 in the names.
 */
#include "content/packs/PermutationNames.h"

#include <span>

namespace Veskar::Framework::Content {
namespace {

/// In the order of `PlatformUtils::k_names`.
constexpr std::array k_namedPlatforms = {ContentPlatform::iOS,  ContentPlatform::Android, ContentPlatform::Windows,
                                         ContentPlatform::OSX,  ContentPlatform::tvOS,    ContentPlatform::WebGL,
                                         ContentPlatform::Linux};

// A negative enum value cast to `size_t` becomes huge, so it also ends in the empty name.
std::string_view NameAt(std::span<const std::string_view> names, std::size_t index) {
    return index < names.size() ? names[index] : "";
}

}  // namespace

std::string VersionUtils::GetNameForIntegerVersion(int version) {
    return std::string(k_versionPrefix) + std::to_string(version);
}

std::string VersionUtils::CurrentVersion() {
    return GetNameForIntegerVersion(k_currentVersion);
}

std::string_view PlatformUtils::GetPermutationForContentPlatform(ContentPlatform platform) {
    // A platform that isn't listed gives the index 7, one past the end, and thus an empty name.
    return NameAt(k_names, std::ranges::find(k_namedPlatforms, platform) - k_namedPlatforms.begin());
}

ContentPlatform PlatformUtils::GetContentPlatformForPermutation(std::string_view name) {
    // Tested apart, as "NATIVE" isn't in `k_names`. "ALL" isn't either, and gives
    // `InvalidPlatform`.
    if (name == k_nativeName) return NativePlatform;

    const auto known = std::ranges::find(k_names, name);
    return known == k_names.end() ? ContentPlatform::InvalidPlatform : k_namedPlatforms[known - k_names.begin()];
}

std::string_view QualityUtils::GetPermutationForContentQuality(ContentQuality quality) {
    return NameAt(k_names, static_cast<std::size_t>(quality));
}

std::string_view LocaleUtils::GetPermutationForContentLocale(ContentLocale locale) {
    return NameAt(k_names, static_cast<std::size_t>(locale));
}

}  // namespace Veskar::Framework::Content
