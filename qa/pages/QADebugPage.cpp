/*
 * Carries out the tester's controls: some act on the running arena, some write to data objects,
 * and some switch a canvas and its named parts. Canvas and parts depend on each other: switching a
 * part on also sets the canvas toggle, and removing the canvas clears the parts' toggles. OnWake
 * fills both dropdowns in the order of their lists, so that a dropdown's value later serves as an
 * index. OnPageOpened brings the toggles in line with what is there at that moment.
 */
#include "qa/pages/QADebugPage.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/flow/mono/AppMono.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/saving/GameAccountService.h"
#include "qa/overlays/DebugObjects.h"
#include "qa/overlays/RunningArena.h"

namespace Veskar::Mirel::Game::QA {
namespace {

// Logs text that cannot be parsed and returns nothing, so that the callers leave their values as
// they were.
std::optional<int> WholeNumberIn(const TextInput& field) {
    const std::optional<int> number = ParseInt(field.Text());
    if (!number) Log::Info(Format("\"{0}\" is not a whole number.", field.Text()));
    return number;
}

}  // namespace

void QADebugPage::OnWake() {
    // Nulls go before the dropdown is filled, because its value is used as an index into this
    // list. From {a, null, b}, option 1 is then b in both.
    std::erase(_weaponList, nullptr);
    for (const ActiveSkillData* weapon : _weaponList) {
        _weaponDropdown->AddOption(weapon->Name);
        Log::Info(weapon->Name);
    }
    _trooperDataArray = Assets::LoadAll<Squads::TrooperData>("Data/Squads");
    for (const Squads::TrooperData* trooper : _trooperDataArray) _trooperDropdown->AddOption(trooper->Name());
    _cachedXPStat = _trooperData->ExperienceMultiplier;
}

void QADebugPage::OnPageOpened() {
    // Goes by the part's own active flag. Without the canvas Part gives null, so the three part
    // toggles are set to off.
    const auto isShown = [this](const char* name) { return Part(name) && Part(name)->IsActiveSelf(); };
    _debugObjectsToggle->SetOn(Veskar::Game::Debug::DebugObject::Showing());
    _qaCanvasToggle->SetOn(static_cast<bool>(_newCanvas));
    _xpTrackerToggle->SetOn(isShown(k_xpViewer));
    _extraInfoToggle->SetOn(isShown(k_extraInfoViewer));
    _utilityButtonsToggle->SetOn(isShown(k_utilityButtons));
    if (_gameTransitionData->PlayerData) _trooperData = _gameTransitionData->PlayerData;
    DebugMenuPage::OnPageOpened();
}

void QADebugPage::ToggleQACanvas(bool isOn) {
    // The old canvas goes in either case, so switching on twice leaves one and not two. The field
    // is cleared before Destroy is called, so that it never holds a canvas already given up.
    if (_newCanvas) std::exchange(_newCanvas, nullptr)->Destroy();
    if (isOn) {
        _newCanvas = Instantiate(*_qaCanvas);
        _newCanvas->SurviveSceneLoads();
        return Log::Info("Canvas created");
    }
    // No part can be shown without the canvas. TogglePart with false does not touch the canvas
    // toggle, so this cannot bring the canvas back.
    for (const Ref<Toggle>& part : {_xpTrackerToggle, _extraInfoToggle, _utilityButtonsToggle}) part->SetOn(false);
    Log::Info("Canvas destroyed");
}

void QADebugPage::TogglePart(const char* name, bool isOn) {
    // The canvas comes first, since Part finds nothing without it.
    if (isOn) _qaCanvasToggle->SetOn(true);
    if (SceneObject* part = Part(name)) part->SetActive(isOn);
}

void QADebugPage::OnDebugObjectShowingToggleChanged(bool isOn) {
    Veskar::Game::Debug::DebugObject::SetShowing(isOn);
}

void QADebugPage::ActivatePosViewer() {
    Player* hero = RunningArena::Hero();
    if (!hero) return Log::Info("No player found");
    Instantiate(*_positionViewer, &hero->GetObject()).SetParentObject(hero->GetObject());
}

void QADebugPage::ToggleNoXP(bool isOn) {
    _trooperData->ExperienceMultiplier = isOn ? Stat(0) : _cachedXPStat;
}

void QADebugPage::EngageHyperMode() {
    _trooperData->MovementSpeed = _moveSpeed;
    _trooperData->MaxHealth = _maxHealth;
}

void QADebugPage::SetHPValue() {
    if (const std::optional<int> health = WholeNumberIn(*_healthInputField))
        _trooperData->MaxHealth = Stat(static_cast<float>(*health), _groupHealthTags, _singleHealthTags);
}

void QADebugPage::SetSpeedValue() {
    if (const std::optional<int> speed = WholeNumberIn(*_speedInputField))
        _trooperData->MovementSpeed = Stat(static_cast<float>(*speed), _groupSpeedTags, _singleSpeedTags);
}

void QADebugPage::PrintValue() {
    Log::Info(_weaponDropdown->SelectedText());
}

void QADebugPage::AddSkillToList() {
    // With no weapons there is no index to use, and at would throw.
    if (_weaponList.empty()) return;
    Assets::Require<SkillsConfigData>(_playerData->Skills).Skills.push_back(_weaponList.at(_weaponDropdown->Value()));
}

void QADebugPage::SwapSkillLists() {
    // Stores a path, which AddSkillToList resolves at each call, so skills added after a swap go
    // to the new list.
    _playerData->Skills = _skillList->Path();
}

void QADebugPage::SpawnSelectedTrooper() {
    SquadService* squad = RunningArena::Squad();
    if (squad && !_trooperDataArray.empty()) squad->SpawnTrooper(*_trooperDataArray.at(_trooperDropdown->Value()));
}

void QADebugPage::SkipArenaProgression() {
    const std::optional<int> number = WholeNumberIn(*_inputField);
    const auto* accounts = AppService<GameAccountService>();
    // An empty optional compares as less than 1, so text that is no number stops here too. Typing
    // 3 completes index 3 - 2 = 1, the arena before the third when counted from 0. The first arena
    // has none before it, so 1 does nothing.
    if (number > 1 && accounts && accounts->IsReady())
        accounts->ActiveAccount()->ArenaAccountProgression.CompleteArena(*number - 2);
}

}  // namespace Veskar::Mirel::Game::QA
