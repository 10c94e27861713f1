#pragma once

// One start of the program: the SDK, not connected, and the local server. Every logger speaks at every level, and a
// token or secret in the log fails the test. A restart is another world on the same folder:
//
//     TemporaryFolder phone;
//     SdkWorld({.Data = phone.Path()}).Connect();
//     SdkWorld world({.Data = phone.Path()});

#include <optional>

#include "engine/base/Disk.h"
#include "engine/device/TemporaryFolder.h"
#include "gmsdk/container/GameManagerService.h"
#include "standins/gameserver/GameServer.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::ConnectivityService {
class ConnectivityService;
}
namespace Veskar::Core::TimeService {
class TimeService;
}

namespace Veskar::GameManager {

struct SdkWorldSettings {
    std::string Data;                     // the device's folder; empty: one that goes with the world
    StandIns::GameServerSettings Server;  // without a `Folder`, the server keeps its file beside the device's
    bool HasServer = true;
    WorldSettings World;
    bool UptimeFollowsDate = false;  // as on a phone that stays on from one start to the next
    IDisk* Disk = &SystemDisk();     // under the files of the device
};

class SdkWorld : public TestWorld {
public:
    explicit SdkWorld(SdkWorldSettings settings = {});
    ~SdkWorld();

    /// Online, and to its end.
    ResponseType Connect() { return Await(Sdk->Connect(false)); }

    std::optional<StandIns::GameServer> Server;
    std::shared_ptr<Core::FileManagement::IFileSystem> Files;
    std::shared_ptr<Core::FileManagement::IFileSystem> EncryptedFiles;
    std::shared_ptr<Core::ConnectivityService::ConnectivityService> Connectivity;  // is not updated by the frames
    std::shared_ptr<Core::TimeService::TimeService> Time;                          // has not asked the server
    std::shared_ptr<GameManagerService> Sdk;

private:
    TemporaryFolder _ownFolder;
};

}  // namespace Veskar::GameManager
