#pragma once

// Shows one arena at a time, and lets the player step through those that are unlocked. "Play" pays the entry and starts
// the run; the arena's scene is loaded once the crew has walked off. While the banner slides or the crew walks, every
// message is ignored. Each time it comes to the top, the next announcement, tutorial or question has its turn.

#include <optional>
#include <string_view>

#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/screens/menu/FSMenuScreen.h"
#include "game/screens/sequencing/MainMenuScreenSequencer.h"

namespace Veskar::Mirel::Game {

struct EntryCost;

class FSMainMenu final : public FSMenuScreen {
public:
    static constexpr float k_arenaWaitTimerSeconds = 2.2f;

    FSMainMenu(const MainMenuSceneServices& services, Game::MainSceneCameraController& mainSceneCameraController);

protected:
    void StateEntry_Attaching() override;
    void StateEntry_Attached() override;
    void StateUpdate_Active() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    /// Any index past the list stands for the entry that is coming soon.
    void SetupArenaIndex(int arenaIndex, std::string_view animationState);
    ProcessResult SwitchArena(int arenaIndex, std::string_view animationState);

    void ShowEntryCost();
    void HandleArenaPlayButtonPress();
    /// `reason` is in English.
    void RefuseToPlay(std::string_view reason);
    EntryCost GetCurrencyTypeAndQuantityForArenaEntry() const;
    [[nodiscard]] bool TryConsumeCurrencyForArenaEntry(const EntryCost& cost);
    void LoadGameScene();

    Sequencing::MainMenuScreenSequencer _screenSequencer;
    int _currentArenaIndex = 0;
    ArenaEntryData _selectedArenaEntry;
    GameplaySequencing::ArenaData* _selectedArena = nullptr;  // null where the entry names none
    // Game seconds that are left, while the banner slides and while the crew walks off.
    std::optional<float> _arenaTransitionTimerSeconds;
    std::optional<float> _arenaWaitTimerSeconds;
};

}  // namespace Veskar::Mirel::Game
