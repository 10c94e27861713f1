#pragma once

// Holds the run still until the player goes on or gives up, and shows his skills and his squad meanwhile. Nothing
// below it hears any input. It stays on screen under the two popups that it opens.

#include <vector>

#include "game/arena/skills/SkillEntry.h"
#include "game/screens/choices/FSPausingPopup.h"
#include "game/screens/run/GameSceneServices.h"
#include "game/screens/sequencing/GameScreenSequencer.h"
#include "player/ui/FMBaseUI.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Mirel::Game {

struct ConfirmationPopupData;
class Player;
class SkillPauseDisplay;
class SquadLoadoutDisplay;

/// A new player has to see his first arena through.
enum class CanReturnMenu { No, Yes };

class FMPausePopup final : public Framework::Flow::FMBaseUI {
public:
    SkillPauseDisplay* ActiveSkillDisplayPreset = nullptr;
    SkillPauseDisplay* EvolutionSkillDisplayPreset = nullptr;
    Sprite* PassiveSkillBackground = nullptr;
    Ref<SceneObject> ActiveSkillParentTransform;
    Ref<SceneObject> EvolutionSkillParentTransform;  // the second row, which holds the passive skills
    Ref<SceneObject> MenuButton;
    Game::ConfirmationPopupData* ConfirmationPopupData = nullptr;
    std::vector<Ref<SquadLoadoutDisplay>> SquadLoadoutDisplays;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMPausePopup, (FMBaseUI), ActiveSkillDisplayPreset, EvolutionSkillDisplayPreset,
                   PassiveSkillBackground, ActiveSkillParentTransform, EvolutionSkillParentTransform, MenuButton,
                   ConfirmationPopupData, SquadLoadoutDisplays)
};

class FVPausePopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVPausePopup(FMPausePopup& popup);

    void Setup(const SkillSystem& skillSystem, CanReturnMenu canReturnMenu);
    void SetupSquadLoadout(const Squads::SquadService& squad);
    const ConfirmationPopupData& GetConfirmationPopupData() const { return *_fmPausePopup->ConfirmationPopupData; }

private:
    void FillLoadout(SceneObject& row, const SkillEntries& skills, int slots, Sprite* background);
    const SkillPauseDisplay& PresetFor(const SkillData* skill) const;

    Ref<FMPausePopup> _fmPausePopup;
    std::vector<Ref<SceneObject>> _spawnedDisplays;
};

class FSPausePopup final : public FSPausingPopup {
public:
    FSPausePopup(const SkillSystem& skillSystem, const GameSceneServices& services, Player& player,
                 GameScreenSequencer& gameScreenSequencer, CanReturnMenu canReturnMenu);

private:
    void Open() override;
    void Answer(const std::string& input) override;
    void StateEntry_Attached() override;

    void AskToQuit();
    void QuitGame();

    const SkillSystem& _skillSystem;
    GameSceneServices _services;
    Ref<Player> _player;
    GameScreenSequencer& _gameScreenSequencer;
    CanReturnMenu _canReturnMenu;
};

}  // namespace Veskar::Mirel::Game
