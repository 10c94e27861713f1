#pragma once

#include <string>

#include "framework/flow/mono/SceneMono.h"
#include "game/progress/run/GameTransitionData.h"

namespace Veskar::Mirel::Game {

/// A `Global`, for whoever starts the program to change.
struct StartupSettings {
    std::string ArenaPath = "Data/Arena/SeaFloor";
};

/// The root of the first scene. It sets the hero up for the first arena and goes there.
class StartupSceneMono final : public Framework::Flow::Mono::SceneMono {
protected:
    void Kickstart() override;

private:
    void FillTransitionData();

    GameTransitionData* _gameTransitionData = nullptr;
    PlayerData* _playerData = nullptr;

    ORVANE_MEMBERS(StartupSceneMono, (SceneMono), _gameTransitionData, _playerData)
};

}  // namespace Veskar::Mirel::Game
