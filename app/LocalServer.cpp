#include "app/LocalServer.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "services/buildmanager/GmBaseUrl.h"
#include "standins/gameserver/GameServer.h"

namespace Veskar::App {
namespace {

/// A run whose own folder goes with it needs no file.
std::string ServerFolderOf(const LocalServerOptions& options) {
    const std::string& gamesFolder = Device::Settings().DataFolder;
    return options.DataFolder.empty() && !gamesFolder.empty() ? gamesFolder + "/server" : options.DataFolder;
}

}  // namespace

LocalServer::LocalServer(const LocalServerOptions& options) {
    if (!options.IsWanted) return;
    const std::string domain = ToLower(GameManager::GmBaseUrl::Domain());
    if (!domain.ends_with(".example") || Network::Settings().Hosts.contains("api." + domain)) return;

    const auto chosenHosts = Network::Settings().Hosts;  // a harness may have taken the "ws." host for itself
    try {
        _server = std::make_unique<StandIns::GameServer>(StandIns::GameServerSettings{
            .Domain = domain, .Folder = ServerFolderOf(options), .LiveOpsFolder = options.LiveOpsFolder});
        _server->KeepsRequests = false;
    } catch (const std::exception& failure) {
        Log::Warning(Format("The local server cannot start, so the game plays offline. {0}", failure.what()));
    }
    Network::Settings().Hosts = chosenHosts;
}

LocalServer::~LocalServer() = default;

void LocalServer::Serve() {
    if (_server) _server->ServeArrived();
}

}  // namespace Veskar::App
