#pragma once

// What this client is, in the terms of a pack's name. The catalogue admits the packs that fit, and the manifests are
// asked for with it.

#include "content/packs/PermutationNames.h"
#include "content/packs/PermutationSet.h"

namespace Veskar::Framework::Content {

/// The game's say in which quality a device gets.
struct IClientQualityResolver {
    virtual ~IClientQualityResolver() = default;

    virtual void InitForPlatform(ContentPlatform platform) = 0;
    virtual ContentQuality GetClientQuality() const = 0;
};

class ClientPermutationSetManager {
public:
    static constexpr ContentPlatform NativePlatform = PlatformUtils::NativePlatform;
    static constexpr ContentLocale NativeLocale = ContentLocale::English;

    /// The resolver's answer of this moment goes into the active set, and stays there.
    explicit ClientPermutationSetManager(IClientQualityResolver& qualityResolver);

    ContentQuality NativeQuality() const { return _qualityResolver.GetClientQuality(); }
    PermutationSet CreateDefaultPermutationSet() const;
    void ChangeLocale(ContentLocale locale);

    PermutationSet ActivePermutations;

private:
    IClientQualityResolver& _qualityResolver;
};

/// For a resolver, and for tools: the manager consults none of it.
namespace GameClientQualityUtils {

inline constexpr ContentQuality k_defaultQuality = ContentQuality::Medium;
inline constexpr ContentQuality k_highestQuality = ContentQuality::High;

/// Kept in the device's preferences.
std::optional<ContentQuality> TryGetQualityOverride();
void SetQualityOverride(ContentQuality quality);
void ClearQualityOverride();

PermutationSet CreateDefaultEditorPermutationSet();

/// "ClientQualityAndroid.json"
std::string GetClientQualityInfoFileName(ContentPlatform platform);
std::string GetClientQualityInfoPersistentDataPath(ContentPlatform platform);
std::string GetClientQualityInfoResourcesPath(ContentPlatform platform);

}  // namespace GameClientQualityUtils
}  // namespace Veskar::Framework::Content
