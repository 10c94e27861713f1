/*
 * Sets up the files, connectivity, time service and SDK of one program start, and on the way out
 * searches the log for secrets. The order follows the dependencies: the server comes first if
 * there is one, then the file systems, then the services that are handed them, and the SDK last.
 */
#include "tests/support/gmsdk/SdkWorld.h"

#include "engine/device/Device.h"
#include "engine/device/DeviceSettings.h"
#include "framework/debug/Appenders.h"
#include "framework/debug/DebugManager.h"
#include "gmsdk/transport/GMConfig.h"
#include "services/buildmanager/Types.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/files/EncryptedFileSystem.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::GameManager {
namespace {

// The base class is constructed before any member, so the registration has to be added to its
// settings on the way in.
WorldSettings WithBuildData(WorldSettings settings) {
    settings.Registrations.push_back(BuildManager::RegisterTypes);
    return settings;
}

}  // namespace

SdkWorld::SdkWorld(SdkWorldSettings settings) : TestWorld(WithBuildData(settings.World)) {
    Core::Debug::DebugManager::Initialise(std::make_shared<Core::Debug::OrvaneLogAppender>());
    if (settings.UptimeFollowsDate) Device::Settings().UptimeSeconds = [] { return Clock::UtcNow().UnixSeconds(); };
    const std::string folder = settings.Data.empty() ? _ownFolder.Path() : settings.Data;
    // Placing the server's folder under the device's lets a later world with the same `Data` find
    // the server's file again.
    if (settings.Server.Folder.empty()) settings.Server.Folder = folder + "/server";
    if (settings.HasServer) Server.emplace(settings.Server);

    const auto encrypted = std::make_shared<Core::FileManagement::EncryptedFileSystem>(folder, *settings.Disk);
    // The pass phrase is prepared before the file system is handed to any service.
    encrypted->PreparePassPhrase();
    EncryptedFiles = encrypted;
    Files = std::make_shared<Core::FileManagement::UnencryptedFileSystem>(folder, *settings.Disk);

    const auto config = std::make_shared<GMConfig>();
    const std::string& domain = settings.Server.Domain;
    Connectivity = std::make_shared<Core::ConnectivityService::ConnectivityService>(Files, EncryptedFiles);
    Time = std::make_shared<Core::TimeService::TimeService>(
        Connectivity, config->GameCode(),
        std::make_shared<Core::CommunicationServices::Http::OrvaneHttpRequestProvider>(), domain, Files,
        EncryptedFiles);
    Sdk = std::make_shared<GameManagerService>(config, Connectivity, Time, domain, Files, EncryptedFiles);
}

SdkWorld::~SdkWorld() {
    Quit();  // the calls that still wait go before the SDK
    if (!Server) return;

    // Read after `Quit`, so that what the calls log while they are ended is searched as well.
    const std::string log = LogText();
    for (const std::string& secret : Server->SecretsTold())
        EXPECT_EQ(log.find(secret), log.npos) << "A secret is in the log: " << secret << "\n" << log;
}

}  // namespace Veskar::GameManager
