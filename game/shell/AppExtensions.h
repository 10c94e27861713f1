#pragma once

// What the application object is given from the floors above it, which it may not know. It is
// `Global<AppExtensions>()`, filled before the first scene. Whatever is null is not there, and the game does without.

#include <functional>
#include <memory>

#include "engine/base/Disk.h"
#include "engine/base/Event.h"
#include "gmsdk/remotesettings/SettingsTypes.h"

namespace Veskar::Core::AdService {
struct IMediationSdk;
}

namespace Veskar::Core::Analytics {
struct IAmplitudeSdk;
struct IAppsFlyerSdk;
}  // namespace Veskar::Core::Analytics

namespace Veskar::Core::RateUs {
struct IAppStore;
}

namespace Veskar::GameManager {
class GameManagerService;
}

namespace Veskar::Game {

class BaseDeferredInitialiseService;
struct ICloudServices;

struct AppExtensions {
    IDisk* Disk = &SystemDisk();  // under the saves; never null

    // The outside parties.
    std::shared_ptr<Core::RateUs::IAppStore> Store;
    std::shared_ptr<Core::AdService::IMediationSdk> AdvertNetwork;
    std::shared_ptr<Core::Analytics::IAppsFlyerSdk> Attribution;
    std::shared_ptr<Core::Analytics::IAmplitudeSdk> ProductAnalytics;
    std::shared_ptr<ICloudServices> Cloud;

    // The testers' tools.
    Core::RemoteSettingsService::SettingsTypes SettingsModels;  // beside the game's own
    Event<> OnServicesCreated;                                  // all of the locator and of the application's registry
    /// Adds it to the locator.
    std::function<void(GameManager::GameManagerService&)> CreateCommandService;
    /// Its initialiser, which is started after the online connect.
    std::function<std::shared_ptr<BaseDeferredInitialiseService>()> CreateDeferredCommandService;
};

}  // namespace Veskar::Game
