#pragma once

// Named blocks of settings that lie on the server, beside those of the content engine. Include this in .cpp files.

#include "engine/base/Task.h"
#include "engine/json/Json.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager {

struct IOnlineAuthenticator;
class ServiceBase;

namespace ClientSettings {

struct ClientSettingsModel : BaseResponse<ClientSettingsModel> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.settings.setting.v1+json";

    JsonValue data;
    ORVANE_MEMBERS(ClientSettingsModel, (), data)
};

class GMClientSettingsService {
public:
    GMClientSettingsService(ServiceBase& serviceBase, const IOnlineAuthenticator& onlineAuthenticator)
        : _serviceBase(serviceBase), _onlineAuthenticator(onlineAuthenticator) {}

    /// None offline, after an error, and for a block without data. Data that does not fit `T` fails the task with the
    /// reader's error.
    template <class T>
    Task<std::optional<T>> Get(std::string settingsId, std::optional<int> version = std::nullopt) {
        co_return FromJsonValue<T>(co_await GetData(std::move(settingsId), version));
    }

    /// After each answer: whether it was an error, and whether that was one of the expected, 404 and 422.
    Event<bool, bool> OnGet;

private:
    Task<JsonValue> GetData(std::string settingsId, std::optional<int> version);

    ServiceBase& _serviceBase;
    const IOnlineAuthenticator& _onlineAuthenticator;
};

}  // namespace ClientSettings
}  // namespace Veskar::GameManager
