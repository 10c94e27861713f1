#pragma once

// The game's application object: it makes every service that lives as long as the program. First come the shared ones,
// in the static locator, then the game's own, in its registry. The order is a promise: a service is given only those
// before it, and they are called in that order each frame. Nothing here waits for the network.

#include <memory>

#include "framework/flow/mono/AppMono.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}
namespace Veskar::Framework::Haptics {
struct HapticConfigData;
}
namespace Veskar::Mirel::Game {
class SettingsData;
}

namespace Veskar::Game {

struct QORVFileSystems;

class GameAppMono final : public Framework::Flow::Mono::AppMono {
public:
    /// For those who share it; everybody else asks the registry.
    const std::shared_ptr<Framework::Audio::IAudioService>& Audio() const { return _audioService; }

protected:
    void Create() override;

private:
    void CreateGameServices(const QORVFileSystems& files);

    Mirel::Game::SettingsData* _settingsData = nullptr;
    Framework::Haptics::HapticConfigData* _hapticConfig = nullptr;
    std::shared_ptr<Framework::Audio::IAudioService> _audioService;

    ORVANE_MEMBERS(GameAppMono, (AppMono), _settingsData, _hapticConfig)
};

}  // namespace Veskar::Game
