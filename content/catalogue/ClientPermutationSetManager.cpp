/*
 * Describes the client as a set of version, platform, quality and locale. The manager fills its
 * active set once, from the resolver, and afterwards changes only the locale in it. The quality
 * functions below stand apart: they keep an override in the preferences and name the files of
 * quality info, and whoever wants the override to count must ask for it.
 */
#include "content/catalogue/ClientPermutationSetManager.h"

#include "engine/assets/AssetFiles.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

namespace Veskar::Framework::Content {
namespace {

constexpr std::string_view k_qualityOverrideKey = "ContentQualityOverride";

PermutationSet NativeSetOfQuality(ContentQuality quality) {
    PermutationSet set;
    set.Version.SetName(VersionUtils::CurrentVersion());
    set.Platform.SetName(PlatformUtils::GetPermutationForContentPlatform(ClientPermutationSetManager::NativePlatform));
    set.Quality.SetName(QualityUtils::GetPermutationForContentQuality(quality));
    set.Locale.SetName(LocaleUtils::GetPermutationForContentLocale(ClientPermutationSetManager::NativeLocale));
    return set;
}

}  // namespace

ClientPermutationSetManager::ClientPermutationSetManager(IClientQualityResolver& qualityResolver)
    : _qualityResolver(qualityResolver) {
    // Must precede the next line, which already asks the resolver for its quality.
    _qualityResolver.InitForPlatform(NativePlatform);
    ActivePermutations = CreateDefaultPermutationSet();
}

// Asks the resolver anew at each call and takes the native locale, so the result may differ from
// `ActivePermutations` after a change of either.
PermutationSet ClientPermutationSetManager::CreateDefaultPermutationSet() const {
    return NativeSetOfQuality(NativeQuality());
}

// The catalogue reads the active set when it admits a pack, so entries it already holds are not
// judged again.
void ClientPermutationSetManager::ChangeLocale(ContentLocale locale) {
    ActivePermutations.Locale.SetName(LocaleUtils::GetPermutationForContentLocale(locale));
}

namespace GameClientQualityUtils {

std::optional<ContentQuality> TryGetQualityOverride() {
    const std::string stored = Preferences::GetText(k_qualityOverrideKey);
    // The text is compared with the three names, so one that equals none of them counts as no
    // override.
    for (const ContentQuality quality : {ContentQuality::High, ContentQuality::Medium, ContentQuality::Low}) {
        if (ToText(quality) == stored) return quality;
    }
    return std::nullopt;
}

void SetQualityOverride(ContentQuality quality) {
    Preferences::SetText(k_qualityOverrideKey, ToText(quality));
    Preferences::Save();
}

void ClearQualityOverride() {
    Preferences::Delete(k_qualityOverrideKey);
    Preferences::Save();
}

PermutationSet CreateDefaultEditorPermutationSet() {
    return NativeSetOfQuality(k_highestQuality);
}

std::string GetClientQualityInfoFileName(ContentPlatform platform) {
    return Format("ClientQuality{0}.json", platform);
}

std::string GetClientQualityInfoPersistentDataPath(ContentPlatform platform) {
    return Format("{0}/ClientQuality/{1}", Device::SaveFolder(), GetClientQualityInfoFileName(platform));
}

// Assets are asked for without extension: "ClientQualityAndroid.json" becomes
// "ClientQuality/ClientQualityAndroid".
std::string GetClientQualityInfoResourcesPath(ContentPlatform platform) {
    return Format("ClientQuality/{0}", WithoutExtension(GetClientQualityInfoFileName(platform)));
}

}  // namespace GameClientQualityUtils
}  // namespace Veskar::Framework::Content
