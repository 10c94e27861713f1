/*
 * The answers of a two-step lookup and the service that performs it. The list answer tells which
 * manifests exist and gives the `uuid` of each; the manifest answer holds the files of one. The
 * service goes from version name to `uuid` to files, and keeps no state between calls beyond its
 * two references.
 */
#pragma once

// The server's list of the pack files that belong to one version of the game's content.

#include "engine/base/DateTime.h"
#include "engine/base/Task.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/StrictRecord.h"

namespace Veskar::GameManager {

struct IOnlineAuthenticator;
class ServiceBase;

struct GameDLCManifestListResponse : BaseResponse<GameDLCManifestListResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.versioned.manifest-list.v1+json";

    // A different type from the `ManifestDataModel` of `GameDLCManifestResponse`: this one has no
    // files, and serves to find the `uuid` for the second request.
    struct ManifestDataModel : StrictHyphenatedRecord {
        DateTime updatedAt;
        std::string gameCode;
        std::string uuid;
        // Has to equal the wanted version exactly, or the service passes the entry over.
        std::string versionName;
        ORVANE_MEMBERS(ManifestDataModel, (), updatedAt, gameCode, uuid, versionName)
    };

    std::vector<ManifestDataModel> versionedManifests;
    ORVANE_MEMBERS(GameDLCManifestListResponse, (), versionedManifests)
};

struct GameDLCManifestResponse : BaseResponse<GameDLCManifestResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.versioned.manifest.v1+json";

    struct ManifestDataModel : StrictHyphenatedRecord {
        struct AssetDataModel : StrictHyphenatedRecord {
            // This and the next two are lists, so one file can name several devices, languages and
            // scales, while a request filters by one value of each.
            std::vector<std::string> deviceType;
            std::vector<std::string> language;
            std::vector<std::string> contentScale;
            std::string fileName;
            std::string gameCode;
            std::string link;
            std::string md5;
            // 64 bits, because a file of 3,000,000,000 bytes would exceed the 2,147,483,647 that a
            // 32-bit integer holds.
            std::int64_t size = 0;  // bytes
            std::string uuid;
            bool processed = false;
            ORVANE_MEMBERS(AssetDataModel, (), deviceType, language, contentScale, fileName, gameCode, link, md5, size,
                           uuid, processed)
        };

        DateTime updatedAt;
        std::vector<AssetDataModel> dlcList;
        std::string gameCode;
        // Empty until an answer fills it; the service takes an empty one in a successful answer to
        // mean that no manifest came.
        std::string uuid;
        std::string versionName;
        bool allFilesProcessed = false;
        ORVANE_MEMBERS(ManifestDataModel, (), updatedAt, dlcList, gameCode, uuid, versionName, allFilesProcessed)
    };

    ManifestDataModel versionedManifest;
    ORVANE_MEMBERS(GameDLCManifestResponse, (), versionedManifest)
};

namespace ServiceProviders {

class GMGameDLCService {
public:
    // Stores references only, so both objects must outlive the service and the tasks it has
    // started.
    GMGameDLCService(ServiceBase& gmService, const IOnlineAuthenticator& onlineAuthenticator)
        : _gmService(gmService), _onlineAuthenticator(onlineAuthenticator) {}

    /// Finds the one manifest of that version, and fetches it. A filter that is empty lets all files through.
    Task<GameDLCManifestResponse> GetDLCManifestDataAsync(std::string contentVersion, std::string platform,
                                                          std::string language, std::string assetQuality);

private:
    /// Empty unless there is exactly one.
    Task<std::string> FindManifestId(std::string contentVersion);

    ServiceBase& _gmService;
    const IOnlineAuthenticator& _onlineAuthenticator;
};

}  // namespace ServiceProviders
}  // namespace Veskar::GameManager
