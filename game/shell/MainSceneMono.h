#pragma once

// The root of the scene between two runs. It takes away what the last run did to the hero's stats, gives him his gear
// and the squad its levels, and opens the main menu. Where `StartupSettings` skip the menu, the next run starts at once
// and for nothing, unless its arena will not open.

#include <optional>

#include "framework/flow/mono/SceneMono.h"
#include "game/screens/menu/IMenuNavigator.h"
#include "game/screens/menu/MainMenuSceneServices.h"

namespace Veskar::Framework::Audio {
class AudioData;
}
namespace Veskar::Mirel::Game::Squads {
struct SquadUpgradeGlobalData;
}
namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}

namespace Veskar::Mirel::Game {

class BannerResponseHandler;
class CollectionParticleHandler;
class GameAccount;
class MainSceneCameraController;

class MainSceneMono final : public Framework::Flow::Mono::SceneMono, public IMenuNavigator {
public:
    std::shared_ptr<Framework::Flow::IFlowState> CreateScreen(MenuScreen screen) override;
    /// Those of its screens, once the scene has started.
    const MainMenuSceneServices& ScreenServices() const { return *_services; }

    void OnDestroyed() override;

protected:
    void Kickstart() override;

private:
    MainMenuSceneServices GatherServices();
    /// With the levels of the active account applied.
    Squads::Upgrades::SquadUpgradeService& GetSquadUpgradeService() const;
    void OpenMenu(GameAccount& account);
    /// When a screen has failed to open in place of the last one.
    void ReopenMenuIfEmpty(const Framework::Flow::IFlowState* top);
    /// Null when the player is to choose. Throws `FileNotFoundError` for one that will not open.
    GameplaySequencing::ArenaData* ArenaWithoutMenu(const GameAccount& account) const;
    void GoStraightInto(GameplaySequencing::ArenaData& arena, GameAccount& account);

    Framework::Audio::AudioData* _backgroundMusic = nullptr;
    Ref<MainSceneCameraController> _mainSceneCameraController;
    GameTransitionData* _gameTransitionData = nullptr;
    ArenaProgressionData* _arenaProgressionData = nullptr;
    UI::Data::PriorityPopupOrderData* _priorityPopupOrderData = nullptr;
    Ref<CollectionParticleHandler> _collectionParticleHandler;
    Ref<BannerResponseHandler> _bannerResponseHandler;
    Squads::SquadUpgradeGlobalData* _squadUpgradeGlobalData = nullptr;
    std::optional<MainMenuSceneServices> _services;
    bool _isEmpty = true;

    ORVANE_MEMBERS(MainSceneMono, (SceneMono), _backgroundMusic, _mainSceneCameraController, _gameTransitionData,
                   _arenaProgressionData, _priorityPopupOrderData, _collectionParticleHandler, _bannerResponseHandler,
                   _squadUpgradeGlobalData)
};

}  // namespace Veskar::Mirel::Game
