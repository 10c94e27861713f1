#pragma once

#include <optional>
#include <string>

namespace Veskar::GameManager {

struct IOnlineAuthenticator;
class PlayerSession;
class ServiceBase;

class GMPlayerDevicesService {
public:
    GMPlayerDevicesService(ServiceBase& serviceBase, const IOnlineAuthenticator& onlineAuthenticator,
                           PlayerSession& session)
        : _serviceBase(serviceBase), _onlineAuthenticator(onlineAuthenticator), _session(session) {}

    /// Keeps the token for the next login and, when online, sends it in the background.
    void PutDeviceNotificationToken(std::optional<std::string> token);

private:
    ServiceBase& _serviceBase;
    const IOnlineAuthenticator& _onlineAuthenticator;
    PlayerSession& _session;
};

}  // namespace Veskar::GameManager
