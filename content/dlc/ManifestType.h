#pragma once

// The three sources of downloadable files, and where each keeps its files and its manifest below the data folder.

#include "engine/reflect/Members.h"

namespace Veskar::Core::DLCService {

namespace ManifestSources {

enum class ManifestType { GameContent, OTAContent, EventContent };
ORVANE_ENUM(ManifestType, GameContent, OTAContent, EventContent)

}  // namespace ManifestSources

using ManifestSources::ManifestType;

inline constexpr const char* GameContentInstallDirectory = "DLC";
inline constexpr const char* OTAContentInstallDirectory = "OTA";
inline constexpr const char* EventContentInstallDirectory = "Events";

namespace GameContentManifestPaths {
inline constexpr const char* AssetManifestFileName = "GameContentManifest";
inline constexpr const char* ResourcesAssetManifestFolder = "GameContentManifest";
inline constexpr const char* CacheFileName = "GameContentManifest.json";
}  // namespace GameContentManifestPaths

namespace OTAContentManifestPaths {
inline constexpr const char* AssetManifestFileName = "OTAContentManifest.json";
}

namespace EventContentManifestPaths {
inline constexpr const char* AssetManifestFileName = "EventsContentManifest.json";
}

/// They lie among the downloads, so no download may take one of these names, and no clean-up removes them.
inline constexpr const char* ManifestCacheNames[] = {GameContentManifestPaths::CacheFileName,
                                                     OTAContentManifestPaths::AssetManifestFileName,
                                                     EventContentManifestPaths::AssetManifestFileName};

}  // namespace Veskar::Core::DLCService
