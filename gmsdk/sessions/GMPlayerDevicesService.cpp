#include "gmsdk/sessions/GMPlayerDevicesService.h"

#include "engine/json/Json.h"
#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/sessions/PlayerSession.h"
#include "gmsdk/sessions/SessionModels.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager {

void GMPlayerDevicesService::PutDeviceNotificationToken(std::optional<std::string> token) {
    _session.RemoteNotificationsToken = token;
    if (!_onlineAuthenticator.AuthenticatedAndOnline()) return;

    const auto record = _session.Record();
    _serviceBase.PerformManagedRoute<DevicesResponse>(
        _serviceBase.Route(RouteKeys::PutDevices, MethodType::PUT, PathOf("/devices/{0}", record->DeviceID()))
            .AddAcceptHeaders({DevicesModel::AcceptHeader})
            .WithBody(ToJson(DevicesModel{token.value_or(""), record->DeviceSecret(), CurrentUtcOffset()}))
            .Build());
}

}  // namespace Veskar::GameManager
