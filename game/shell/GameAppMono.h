#pragma once

// The game's application object: it makes every service that lives as long as the program. First come the shared ones,
// in the static locator, then the game's own, in its registry. The order is a promise: a service is given only those
// before it, and they are called in that order each frame. Nothing here asks the network: that is left to the
// deferred initialisers, which come last and which the start-up begins after the consent.

#include <memory>

#include "framework/flow/mono/AppMono.h"

namespace Veskar::Core::RemoteSettingsService {
class RemoteSettingsService;
}
namespace Veskar::Framework::Audio {
struct IAudioService;
}
namespace Veskar::Framework::Haptics {
struct HapticConfigData;
}
namespace Veskar::Mirel::Game {
struct ArenaProgressionData;
struct GearGlobalData;
struct RateAppData;
class SettingsData;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::Energy {
struct EnergyData;
}
namespace Veskar::Mirel::Game::PlayOn {
struct PlayOnData;
}
namespace Veskar::Mirel::Game::Shop {
struct ShopData;
}

namespace Veskar::Game {

struct QORVFileSystems;

class GameAppMono final : public Framework::Flow::Mono::AppMono {
public:
    GameAppMono();
    ~GameAppMono() override;

    /// For those who share it; everybody else asks the registry.
    const std::shared_ptr<Framework::Audio::IAudioService>& Audio() const { return _audioService; }

protected:
    void Create() override;

private:
    struct Payments;

    void CreateGameServices(const QORVFileSystems& files,
                            const std::shared_ptr<Core::RemoteSettingsService::RemoteSettingsService>& settings);

    Mirel::Game::Energy::EnergyData* _energyData = nullptr;
    Mirel::Game::GearGlobalData* _gearGlobalData = nullptr;
    Mirel::Game::Shop::ShopData* _shopData = nullptr;
    Mirel::Game::RateAppData* _rateAppData = nullptr;
    Mirel::Game::SettingsData* _settingsData = nullptr;
    Framework::Haptics::HapticConfigData* _hapticConfig = nullptr;
    Mirel::Game::PlayOn::PlayOnData* _playOnData = nullptr;
    Mirel::Game::ArenaProgressionData* _arenaProgressionData = nullptr;

    std::unique_ptr<Payments> _payments;
    std::shared_ptr<Framework::Audio::IAudioService> _audioService;

    ORVANE_MEMBERS(GameAppMono, (AppMono), _energyData, _gearGlobalData, _shopData, _rateAppData, _settingsData,
                   _hapticConfig, _playOnData, _arenaProgressionData)
};

}  // namespace Veskar::Game
