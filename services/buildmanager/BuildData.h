/*
 * Declares the asset that describes a build, the enums its fields use and the accessors through
 * which it is read. `Build::Data` requires the asset by its resource path, and the member list at
 * the end of the struct names the fields for reflection. The Android and iPhone accessors read the
 * same two fields, so both platforms share one identifier and one version.
 */
#pragma once

// What one build of the game is: which game server it talks to, which store sells it, and under what identity.

#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::BuildManager {

enum class GameManagerEnvironment { Disabled, Development, Integration, Staging, Production };
// Repeats the enumerators for reflection, so a value added to the enum has to be added here too.
ORVANE_ENUM(GameManagerEnvironment, Disabled, Development, Integration, Staging, Production)

enum class StoreVendor { Undefined, Apple, GooglePlay, Amazon, BrowserPELMOR, BrowserGeneric };
ORVANE_ENUM(StoreVendor, Undefined, Apple, GooglePlay, Amazon, BrowserPELMOR, BrowserGeneric)

enum class Platform { Undefined, IOS, Android, TvOs, MacOS, WebGL };
ORVANE_ENUM(Platform, Undefined, IOS, Android, TvOs, MacOS, WebGL)

struct BuildData : Asset {
    static constexpr const char* ResourcePath = "BuildData";

    const std::string& AndroidPackageName() const { return ApplicationIdentifier; }
    const std::string& iPhoneBundleIdentifier() const { return ApplicationIdentifier; }
    const std::string& AndroidBundleVersion() const { return ApplicationVersion; }
    const std::string& iPhoneVersionNumber() const { return ApplicationVersion; }
    // Fixed, whatever the store vendor is.
    Platform GetPlatform() const { return Platform::Android; }

    // Left at `Disabled`, the build gets the integration domain from `GmBaseUrl`, unless the
    // server settings name a domain.
    GameManagerEnvironment GMEnvironment = GameManagerEnvironment::Disabled;
    // The type is qualified because the member of the same name hides the enum inside the struct.
    BuildManager::StoreVendor StoreVendor = BuildManager::StoreVendor::Undefined;
    std::string ApplicationIdentifier;
    std::string ApplicationVersion;
    int AndroidBundleVersionCode = 0;
    std::string iPhoneBuildNumber;
    bool iPhonePrivacyManifestFlag = false;
    std::string iPhonePrivacyManifestDirectory;
    std::string tvOsBuildNumber;
    std::string macOsBuildNumber;
    std::string webGlBuildNumber;

    // A new field has to be listed here as well, or reflection does not know it.
    ORVANE_MEMBERS(BuildData, (Asset), GMEnvironment, StoreVendor, ApplicationIdentifier, ApplicationVersion,
                   AndroidBundleVersionCode, iPhoneBuildNumber, iPhonePrivacyManifestFlag,
                   iPhonePrivacyManifestDirectory, tvOsBuildNumber, macOsBuildNumber, webGlBuildNumber)
};

struct Build {
    /// Throws `FileNotFoundError` in a build that lacks the asset.
    static BuildData& Data();
};

struct AndroidVersion {
    enum class ApiLevel { ApiLevel25 = 25 };

    static int SdkInt();
    // The level itself counts: for `ApiLevel25`, 25 gives true and 26 gives false.
    static bool IsApiLevelLessThanOrEqual(ApiLevel level) { return SdkInt() <= static_cast<int>(level); }
};

}  // namespace Veskar::BuildManager
