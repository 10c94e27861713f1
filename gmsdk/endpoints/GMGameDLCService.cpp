/*
 * Turns a content version into the list of its files in two requests: the first finds the
 * manifest's id, the second fetches the manifest under that id. Each step that fails ends the call
 * with an error response that carries a reason, so callers have one result to examine.
 */
#include "gmsdk/endpoints/GMGameDLCService.h"

#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager::ServiceProviders {
namespace {

GameDLCManifestResponse NoManifest(std::string reason) {
    return GameDLCManifestResponse::BuildErrorResponse(0, std::move(reason));
}

// Skips empty values, so the separator depends on what has been written and not on the position.
// Device "a", no language and scale "b" give "?filter[device_type]=a&filter[content-scale]=b".
// Only values are encoded; keys go in as they are.
std::string FilterQuery(std::initializer_list<std::pair<std::string_view, std::string_view>> filters) {
    std::string query;
    for (const auto& [key, value] : filters) {
        if (!value.empty())
            query += Format("{0}filter[{1}]={2}", query.empty() ? '?' : '&', key, EncodeAddressPart(value));
    }
    return query;
}

}  // namespace

Task<GameDLCManifestResponse> GMGameDLCService::GetDLCManifestDataAsync(std::string contentVersion,
                                                                        std::string platform, std::string language,
                                                                        std::string assetQuality) {
    // Covers both requests, as `FindManifestId` makes no check of its own.
    if (!_onlineAuthenticator.AuthenticatedAndOnline())
        co_return NoManifest("Client is offline, impossible to perform the request!");
    // `FilterQuery` would drop an empty version, and the list would then be asked for without a
    // filter.
    if (contentVersion.empty())
        co_return NoManifest("Content version is null or empty! impossible to perform the request!");

    const std::string manifestId = co_await FindManifestId(contentVersion);
    // No match and several matches both end here, with the same reason.
    if (manifestId.empty())
        co_return NoManifest("Impossible to find a suitable manifest for game version: " + contentVersion);

    const std::string path =
        PathOf("/dlc/versions/{0}", manifestId) +
        FilterQuery({{"device_type", platform}, {"language", language}, {"content-scale", assetQuality}});
    const GameDLCManifestResponse response = co_await _gmService.PerformManagedRoute<GameDLCManifestResponse>(
        _gmService.Route(RouteKeys::GetDLCManifest, MethodType::GET, path)
            .AddAcceptHeaders({GameDLCManifestResponse::AcceptHeader})
            .Build());

    // An empty body would pass for a version without files.
    if (!response.WasError && response.versionedManifest.uuid.empty())
        co_return NoManifest("The answer held no manifest");
    // An error from the server is returned as it came, with its own status.
    co_return response;
}

Task<std::string> GMGameDLCService::FindManifestId(std::string contentVersion) {
    const std::string path = "/dlc/versions" + FilterQuery({{"version_name", contentVersion}});
    const GameDLCManifestListResponse list = co_await _gmService.PerformManagedRoute<GameDLCManifestListResponse>(
        _gmService.Route(RouteKeys::GetDLCManifestList, MethodType::GET, path)
            .AddAcceptHeaders({GameDLCManifestListResponse::AcceptHeader})
            .Build());

    const auto& found = list.versionedManifests;
    // The size is tested first, so `found[0]` exists when it is read. The name is compared as
    // well, so a single entry for another version is not taken. Two entries give an empty id even
    // if both names match.
    co_return found.size() == 1 && found[0].versionName == contentVersion ? found[0].uuid : "";
}

}  // namespace Veskar::GameManager::ServiceProviders
