#pragma once

// Bends the hero's data, calls troopers, unlocks arenas, and switches the QA canvas with its three parts. What it
// writes into assets holds until the program ends; the canvas outlives scenes.

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillsConfigData.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/progress/run/GameTransitionData.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/overlays/QAPositionViewer.h"

namespace Veskar::Mirel::Game::QA {

class QADebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;
    void OnPageOpened() override;

    void ToggleQACanvas(bool isOn);
    void ToggleXPViewer(bool isOn) { TogglePart(k_xpViewer, isOn); }
    void ToggleExtraInfoViewer(bool isOn) { TogglePart(k_extraInfoViewer, isOn); }
    void ToggleSpeedButtons(bool isOn) { TogglePart(k_utilityButtons, isOn); }
    void OnDebugObjectShowingToggleChanged(bool isOn);
    void ActivatePosViewer();

    void ToggleNoXP(bool isOn);
    void EngageHyperMode();
    void SetHPValue();
    void SetSpeedValue();

    /// Logs the chosen weapon.
    void PrintValue();
    /// Both count from the next run.
    void AddSkillToList();
    void SwapSkillLists();

    void SpawnSelectedTrooper();
    /// Unlocks the arena of the typed number, counted from 1.
    void SkipArenaProgression();

private:
    static constexpr const char* k_xpViewer = "XPViewer";
    static constexpr const char* k_extraInfoViewer = "ExtraInfoViewer";
    static constexpr const char* k_utilityButtons = "Utility buttons";

    /// Null without the canvas.
    SceneObject* Part(const char* name) const { return _newCanvas ? _newCanvas->FindChild(name) : nullptr; }
    void TogglePart(const char* name, bool isOn);

    SceneObject* _qaCanvas = nullptr;
    QAPositionViewer* _positionViewer = nullptr;
    Ref<Toggle> _qaCanvasToggle;
    Ref<Toggle> _xpTrackerToggle;
    Ref<Toggle> _extraInfoToggle;
    Ref<Toggle> _utilityButtonsToggle;
    Ref<Toggle> _debugObjectsToggle;

    GameTransitionData* _gameTransitionData = nullptr;
    PlayerData* _trooperData = nullptr;  // whose stats are edited: the hero of the runs, once there is one
    Stat _moveSpeed;                     // these two are those of the hyper mode
    Stat _maxHealth;
    Ref<TextInput> _healthInputField;
    Ref<TextInput> _speedInputField;
    std::vector<Stats::GroupTag*> _groupHealthTags;
    std::vector<Stats::SingleTag*> _singleHealthTags;
    std::vector<Stats::GroupTag*> _groupSpeedTags;
    std::vector<Stats::SingleTag*> _singleSpeedTags;

    PlayerData* _playerData = nullptr;  // whose skills are edited
    SkillsConfigData* _skillList = nullptr;
    std::vector<ActiveSkillData*> _weaponList;
    Ref<Dropdown> _weaponDropdown;
    Ref<Dropdown> _trooperDropdown;
    Ref<TextInput> _inputField;  // the arena's number

    Ref<SceneObject> _newCanvas;
    std::vector<Squads::TrooperData*> _trooperDataArray;
    Stat _cachedXPStat;

    ORVANE_MEMBERS(QADebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _qaCanvas, _positionViewer,
                   _qaCanvasToggle, _xpTrackerToggle, _extraInfoToggle, _utilityButtonsToggle, _debugObjectsToggle,
                   _gameTransitionData, _trooperData, _moveSpeed, _maxHealth, _healthInputField, _speedInputField,
                   _groupHealthTags, _singleHealthTags, _groupSpeedTags, _singleSpeedTags, _playerData, _skillList,
                   _weaponList, _weaponDropdown, _trooperDropdown, _inputField)
};

}  // namespace Veskar::Mirel::Game::QA
