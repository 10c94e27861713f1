/*
 * Fetches one named block of settings as raw JSON, which the typed `Get` then converts, and tells
 * listeners how the request went.
 */
#include "gmsdk/endpoints/GMClientSettingsService.h"

#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager::ClientSettings {

Task<JsonValue> GMClientSettingsService::GetData(std::string settingsId, std::optional<int> version) {
    // Leaves before the event below, so listeners hear nothing of a call made offline.
    if (!_onlineAuthenticator.AuthenticatedAndOnline()) co_return nullptr;

    const std::string path =
        PathOf(version ? "/client-settings/{0}?version={1}" : "/client-settings/{0}", settingsId, version);
    const RouteDefinition route = _serviceBase.Route(RouteKeys::GetClientSettings, MethodType::GET, path)
                                      .AddAcceptHeaders({ClientSettingsModel::AcceptHeader})
                                      .AddExpectedErrors({404, 422})
                                      .Build();
    const ClientSettingsModel response = co_await _serviceBase.PerformManagedRoute<ClientSettingsModel>(route);

    // The route is kept for this question: an error with 404 is raised as (true, true), one with
    // 500 as (true, false).
    OnGet.Raise(response.WasError, route.ExpectsError(response.StatusCode));
    if (response.WasError) LogFailure(response, response.ErrorForLog());
    co_return response.data;
}

}  // namespace Veskar::GameManager::ClientSettings
