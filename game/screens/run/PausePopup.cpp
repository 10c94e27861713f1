/*
 * Fills the pause popup when it opens and turns the inputs it hears into changes of the flow
 * stack. The state hands the skill system and the squad to the view, which rebuilds two rows of
 * skill displays and then shows the troopers. Resuming closes the popup, while settings and
 * quitting each push a further popup above it. The run is closed and the menu loaded from a
 * callback that the confirmation popup holds, not straight from the quit button.
 */
#include "game/screens/run/PausePopup.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/Copy.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/hero/Player.h"
#include "game/screens/choices/SkillDisplays.h"
#include "game/screens/choices/SquadLoadoutDisplay.h"
#include "game/screens/run/ConfirmationPopup.h"
#include "game/screens/run/PauseSettingsPopup.h"
#include "game/screens/run/RunEnding.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_resumePause = "ResumePause";
constexpr const char* k_settings = "Settings";
constexpr const char* k_attemptQuitArena = "AttemptQuitArena";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMPausePopup::GetFlowView() {
    return GetOrMakeView<FVPausePopup>(*this);
}

FVPausePopup::FVPausePopup(FMPausePopup& popup) : FVBaseUI(popup), _fmPausePopup(popup) {
    _remainActiveInBackground = true;
}

void FVPausePopup::Setup(const SkillSystem& skillSystem, CanReturnMenu canReturnMenu) {
    // The member is emptied before its displays are destroyed, so a second Setup neither destroys
    // one twice nor adds new displays behind the old ones.
    for (const Ref<SceneObject>& display : std::exchange(_spawnedDisplays, {})) display->Destroy();
    _fmPausePopup->MenuButton->SetActive(canReturnMenu == CanReturnMenu::Yes);

    FillLoadout(*_fmPausePopup->ActiveSkillParentTransform, skillSystem.GetActiveSkillLoadoutPanel(),
                skillSystem.GetMaxActiveSkillLoadoutSlots(), nullptr);
    FillLoadout(*_fmPausePopup->EvolutionSkillParentTransform, skillSystem.GetPassiveSkillLoadoutPanel(),
                skillSystem.GetMaxPassiveSkillLoadoutSlots(), _fmPausePopup->PassiveSkillBackground);
}

// Makes one display per slot, so the row's length follows `slots` and not the number of skills.
// With 2 skills and 4 slots, slots 0 and 1 are filled and slots 2 and 3 are empty; a skill beyond
// the last slot is not shown.
void FVPausePopup::FillLoadout(SceneObject& row, const SkillEntries& skills, int slots, Sprite* background) {
    for (int slot = 0; slot < slots; ++slot) {
        const SkillEntry* skill = slot < std::ssize(skills) ? &skills[slot] : nullptr;
        SkillPauseDisplay& display =
            Instantiate(skill ? PresetFor(skill->Data) : *_fmPausePopup->ActiveSkillDisplayPreset, &row);
        if (skill)
            display.SetFilled(*skill->Data, *skill->State, background);
        else
            display.SetEmpty();
        // Setup finds the displays here when it next has to clear both rows.
        _spawnedDisplays.emplace_back(display.GetObject());
    }
}

// The evolution type is asked for first, so it decides the preset whatever else the skill may be.
// A new kind of skill data needs a line here: otherwise this throws in the middle of Setup, when
// the old displays are already gone.
const SkillPauseDisplay& FVPausePopup::PresetFor(const SkillData* skill) const {
    if (As<EvolutionSkillData>(skill)) return *_fmPausePopup->EvolutionSkillDisplayPreset;
    if (As<WeaponSkillData>(skill) || As<PassiveSkillData>(skill)) return *_fmPausePopup->ActiveSkillDisplayPreset;
    throw ArgumentOutOfRangeError("category");
}

// Too many troopers are no reason to keep the player from pausing: a refusal by TryShowSquad is
// logged and the popup works on.
void FVPausePopup::SetupSquadLoadout(const Squads::SquadService& squad) {
    const auto& cells = _fmPausePopup->SquadLoadoutDisplays;
    if (TryShowSquad(cells, squad)) return;
    Log::Error(Format("[Pause Menu] There are more troopers{0} than available squad loadout slots.{1}",
                      squad.StandingTroopers().size(), cells.size()));
}

// The services are copied, but the skill system and the sequencer are held by reference and have
// to outlive this state.
FSPausePopup::FSPausePopup(const SkillSystem& skillSystem, const GameSceneServices& services, Player& player,
                           GameScreenSequencer& gameScreenSequencer, CanReturnMenu canReturnMenu)
    : FSPausingPopup(services.TimeScaleService),
      _skillSystem(skillSystem),
      _services(services),
      _player(player),
      _gameScreenSequencer(gameScreenSequencer),
      _canReturnMenu(canReturnMenu) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMPausePopup>>();
}

void FSPausePopup::Open() {
    FVPausePopup& view = *ViewAs<FVPausePopup>();
    view.Setup(_skillSystem, _canReturnMenu);
    view.SetupSquadLoadout(_services.SquadService);
}

// The player may never come back.
void FSPausePopup::StateEntry_Attached() {
    FSPausingPopup::StateEntry_Attached();
    SaveAccount(_services);
}

// An input that matches none of the three names is ignored.
void FSPausePopup::Answer(const std::string& input) {
    if (input == k_resumePause) {
        Close();
    } else if (input == k_settings) {
        _stack->Push(std::make_shared<FSPauseSettingsPopup>(_services.SettingsService));
    } else if (input == k_attemptQuitArena) {
        AskToQuit();
    }
}

// This state lies below the question for as long as that can be answered.
void FSPausePopup::AskToQuit() {
    // Declining pops the question, which leaves this popup on top again. QuitGame pops nothing, so
    // `this` stays valid while it runs.
    _stack->Push(std::make_shared<FSConfirmationPopup>([this] { QuitGame(); }, [this] { _stack->Pop(); },
                                                       ViewAs<FVPausePopup>()->GetConfirmationPopupData()));
}

void FSPausePopup::QuitGame() {
    // Goes before the load, so that the rewards are discarded and the account's save is requested
    // while the run's services are still in use.
    CloseRun(_services, *_player, _gameScreenSequencer, EndReason::PlayerQuit);
    ReturnToMenu(*_stack);
}

}  // namespace Veskar::Mirel::Game
