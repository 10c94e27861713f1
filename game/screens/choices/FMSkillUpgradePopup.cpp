/*
 * Fills the level-up popup: the level, the two rows of skills already taken, the cards on offer
 * and the re-roll display. Each card is made from the preset that fits the type of its skill.
 * After a re-roll, SetupSkillSelection puts the new cards in place and ReInit then animates and
 * deals them.
 */
#include "game/screens/choices/FMSkillUpgradePopup.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "game/arena/skills/SkillData.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_refreshAnimation = "RefreshSkills";
constexpr const char* k_cardName = "SkillCard_Button";  // by which the automatic player finds them

// The limit is tested before the skills: in a row of six with four slots and two skills taken,
// places 0 and 1 are filled, 2 and 3 are empty, and 4 and 5 are locked.
void SetupSkillLoadout(const std::vector<Ref<SkillLoadoutElement>>& row, const FVSkillUpgradePopup::Loadout& loadout) {
    for (int i = 0; i < std::ssize(row); ++i) {
        if (i >= loadout.Slots) {
            row[i]->SetLocked();
        } else if (i < std::ssize(loadout.Taken)) {
            row[i]->SetFilled(loadout.Taken[i].Data->SkillIcon);
        } else {
            row[i]->SetEmpty();
        }
    }
}

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMSkillUpgradePopup::GetFlowView() {
    return GetOrMakeView<FVSkillUpgradePopup>(*this);
}

void FVSkillUpgradePopup::Setup(std::uint32_t playerLevel, const Loadout& active, const Loadout& passive) {
    // The text is translated before the number goes in, so each translation has to keep the {0}.
    _popup->LevelText->SetText(Format(Translate("LEVEL {0}"), playerLevel + 1));  // the player counts from 1
    SetupSkillLoadout(_popup->ActiveSkillLoadOut, active);
    SetupSkillLoadout(_popup->PassiveSkillLoadOut, passive);
}

void FVSkillUpgradePopup::SetupSkillSelection(const SkillEntries& offer) {
    _popup->Cards->DestroySpawnedButtons();
    for (const SkillEntry& skill : offer) {
        SkillButtonDisplay& card = _popup->Cards->Add(PresetFor(skill.Data));
        card.GetObject().SetName(k_cardName);
        card.Setup(*skill.Data, *skill.State);
    }
}

void FVSkillUpgradePopup::SetupSkillRefreshDisplay(bool isShown, const SkillRefreshController& rerolls) {
    // The re-rolls are read only when the display is to be shown, and before it becomes visible.
    if (isShown) _popup->SkillRefreshDisplay->Initialise(rerolls);
    _popup->SkillRefreshDisplay->GetObject().SetActive(isShown);
}

void FVSkillUpgradePopup::ReInit() {
    _popup->PlayAnimation(k_refreshAnimation);
    _popup->Cards->Deal();
    AwaitFirstGlance();
    _popup->StartRoutine(InitializeInputsAtEndOfFrame());
}

const SkillButtonDisplay& FVSkillUpgradePopup::PresetFor(const SkillData* skill) const {
    if (As<WeaponSkillData>(skill)) return *_popup->ActiveSkillPreset;
    if (As<PassiveSkillData>(skill)) return *_popup->PassiveSkillPreset;
    if (As<EvolutionSkillData>(skill)) return *_popup->EvolutionSkillPreset;
    if (As<LootSkillData>(skill)) return *_popup->LootSkillPreset;
    // A skill of none of these four kinds has no card to stand in for it, so a new kind needs a
    // preset and a branch here.
    throw ArgumentOutOfRangeError("category");
}

Routine FVSkillUpgradePopup::InitializeInputsAtEndOfFrame() {
    co_yield Wait::EndOfFrame();
    InitializeInputs();
}

}  // namespace Veskar::Mirel::Game
