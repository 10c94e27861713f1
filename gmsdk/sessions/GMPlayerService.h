#pragma once

#include "engine/base/Task.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager {

struct LoginRequestModel;
class ServiceBase;

class GMPlayerService {
public:
    explicit GMPlayerService(ServiceBase& serviceBase) : _serviceBase(serviceBase) {}

    // These three succeed only if their own answer brought a whole record, which is then in the cache.
    Task<ResponseLinks> Login(const LoginRequestModel& request);
    Task<ResponseLinks> PutNewSession();
    Task<ResponseLinks> GetPlayer();

    /// Tells the server that two ids are the same person.
    Task<SimpleResponse> AssociatePlayer(const std::string& currentPlayerId, const std::string& playerIdToAssociate);

private:
    ServiceBase& _serviceBase;
};

}  // namespace Veskar::GameManager
