/*
 * Lists the named steps of each deferred initialiser; the base class runs them in the order given
 * here. A step is a lambda that captures the initialiser and makes its task when called, so the
 * initialiser must live until its sequence has ended.
 */
#include "game/shell/DeferredServices.h"

#include "game/shell/cloud/ICloudServices.h"
#include "game/shell/content/GameDLCService.h"
#include "gmsdk/container/GameManagerService.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::Game {
namespace {

Task<> ContentEngineCompleteInitialisation(GameManager::GameManagerService& sdk,
                                           Core::ContentEngineService::ContentEngineService& content) {
    co_await content.CompleteInitialisation();
    // Subscribed after the initialisation, so an id told before that does not switch the user. The
    // content service owns the subscription, and the lambda refers to it.
    sdk.OnIdChanged.Subscribe(&content, [&content](const std::string& playerId) {
        // Every connect tells the id, and the same player is to keep what the device holds.
        if (playerId != content.ContentData().UserId) content.SwitchUser();
    });
}

}  // namespace

auto DeferredGameManagerService::CreateSequence() -> std::shared_ptr<Sequence> {
    return InOrder("deferred-game-manager-init",
                   {{"connect-to-gm-online", [this] { return _gmService.Connect(/*forceOfflineMode=*/false); }},
                    {"time-service-complete-init", [this] { return _timeService.CompleteInitialisation(); }}});
}

auto DeferredContentEngineService::CreateSequence() -> std::shared_ptr<Sequence> {
    // The content comes first because the remote settings are built on the content service and are
    // laid over from what it fetched.
    return InOrder(
        "deferred-content-engine-init",
        {{"content-engine-complete-init",
          [this] { return ContentEngineCompleteInitialisation(_gameManagerService, _contentEngineService); }},
         {"remote-settings-engine-complete-init", [this] { return _remoteSettingsService.CompleteInitialisation(); }}});
}

auto DeferredOrvaneService::CreateSequence() -> std::shared_ptr<Sequence> {
    // With no cloud the step gets a default task, so the sequence keeps its one step.
    return InOrder("deferred-orvane-service-init",
                   {{"initialise-orvane-services",
                     [this] { return _cloud ? _cloud->Initialise(CloudEnvironmentName) : Task<>(); }}});
}

auto DeferredDLCService::CreateSequence() -> std::shared_ptr<Sequence> {
    return InOrder("deferred-dlc-service-init",
                   {{"dlc-service-init", [this] { return _gameDLCService.Initialize(); }}});
}

}  // namespace Veskar::Game
