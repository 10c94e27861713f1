#pragma once

// The root of the first scene. On its first frame it pushes the start-up, a chain of states (`game/shell/startup`).
// The stack, top last:
//
//     FSInitialiseServices, FSInitialiseConsent (or FSConsentFlow and its popups)
//     FSLoadingScreen, FSIntegrateQORV
//     FSLoadingScreen, FSLoadSave, then perhaps FSConflictRecovery, then FSInitialiseAccountServices
//     FSLoadingScreen, which loads "MainScene", or for a new player pushes FSFtueTransition

#include "framework/flow/mono/SceneMono.h"

namespace Veskar::Mirel::Game::Squads {
struct SquadUpgradeGlobalData;
}
namespace Veskar::Mirel::Game::UI::Data {
class UnlockFeaturesData;
}

namespace Veskar::Mirel::Game {

struct ArenaProgressionData;
struct GameTransitionData;
struct GearGlobalData;
class PlayerData;
struct StartupSceneServices;

class StartupSceneMono final : public Framework::Flow::Mono::SceneMono {
public:
    /// What its states are handed.
    StartupSceneServices CollectServices() const;

protected:
    void Kickstart() override;

private:
    GameTransitionData* _gameTransitionData = nullptr;
    ArenaProgressionData* _arenaProgressionData = nullptr;
    GearGlobalData* _gearGlobalData = nullptr;
    UI::Data::UnlockFeaturesData* _unlockFeaturesData = nullptr;
    PlayerData* _playerData = nullptr;
    Squads::SquadUpgradeGlobalData* _squadUpgradeGlobalData = nullptr;

    ORVANE_MEMBERS(StartupSceneMono, (SceneMono), _gameTransitionData, _arenaProgressionData, _gearGlobalData,
                   _unlockFeaturesData, _playerData, _squadUpgradeGlobalData)
};

}  // namespace Veskar::Mirel::Game
