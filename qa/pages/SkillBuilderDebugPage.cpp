/*
 * Lists the skills of the current run and gives a chosen one several stars. Each option holds its
 * own amount and hands it, with the skill's id, to ApplySkill, which looks for that id in the run
 * of that moment. Without a run the page stays empty and a click does nothing.
 */
#include "qa/pages/SkillBuilderDebugPage.h"

#include "game/arena/skills/SkillConditions.h"
#include "game/arena/skills/SkillSystem.h"
#include "qa/overlays/RunningArena.h"

namespace Veskar::Mirel::Game::QA {
namespace {

// Null if there is no hero, no controller or no skill system of this type, so callers have one
// pointer to check.
SkillSystem* SkillsOfTheRun() {
    const Player* hero = RunningArena::Hero();
    const auto* controller = hero ? hero->GetComponent<CharacterSkillsController>() : nullptr;
    return controller ? As<SkillSystem>(controller->SkillSystem().get()) : nullptr;
}

/// Null for all but evolutions.
const SkillData* SkillReplacedBy(const SkillData& skill) {
    const SkillData* replaced = nullptr;
    for (const auto& condition : skill.Conditions) {
        const auto* required = As<UnlockedSkillCondition>(condition.get());
        // If several conditions ask for a replacement, the last one counts.
        if (required && required->ReplaceOnUnlock) replaced = required->RequiredSkill;
    }
    return IsExactly<EvolutionSkillData>(&skill) ? replaced : nullptr;
}

// A skill with a star too many would never meet the condition of its evolution.
void GiveStars(SkillSystem& skills, const SkillData& skill, int stars) {
    // With a maximum of 5 and 3 stars held, a request for 9 is cut to 2; a skill without a level
    // counts as 0. Loot skills keep the full number.
    if (!IsExactly<LootSkillData>(&skill))
        stars = std::min(stars, skill.GetMaxStarsLevel() - skills.StarLevelOf(skill.Id()).value_or(0));
    for (; stars > 0; --stars) skills.DebugSkillUpdate(skill.Id());
}

}  // namespace

void QASkillOption::Initialise(std::string skillID) {
    GetObject().SetName(skillID);
    _headerTextBox->SetText(skillID);
    // The amount is read at the click, so later changes count, while the id is moved into the
    // handler after its last use here.
    _upgradeButton->OnClick().Subscribe(
        this, [this, id = std::move(skillID)] { SkillBuilderDebugPage::ApplySkill(id, _amountOfUpgrades); });
}

void QASkillOption::ModifyAmountOfUpgrades(int delta) {
    // At 1, a step of -1 leaves it at 1.
    _amountOfUpgrades = std::clamp(_amountOfUpgrades + delta, 1, SkillBuilderDebugPage::MostUpgrades);
    _numberTextBox->SetText(std::to_string(_amountOfUpgrades));
}

void SkillBuilderDebugPage::OnPageOpened() {
    DebugMenuPage::OnPageOpened();
    _contentSection->DestroyChildren();
    if (const SkillSystem* skills = SkillsOfTheRun()) {
        for (const SkillEntry& skill : skills->GetSkillList())
            Instantiate(*_skillOptionPrefab, _contentSection.Get()).Initialise(skill.State->Id);
    }
}

void SkillBuilderDebugPage::ApplySkill(const std::string& id, int times) {
    SkillSystem* skills = SkillsOfTheRun();
    if (!skills) return;
    const SkillEntries& list = skills->GetSkillList();
    const auto entry = std::ranges::find_if(list, [&](const SkillEntry& skill) { return skill.State->Id == id; });
    if (entry == list.end()) return;

    const SkillData& skill = *entry->Data;
    // The replaced skill comes first, since the evolution's condition depends on it. Unless it is
    // loot, GiveStars cuts this amount to the stars still missing.
    if (const SkillData* replaced = SkillReplacedBy(skill)) GiveStars(*skills, *replaced, MostUpgrades);
    GiveStars(*skills, skill, times);
}

}  // namespace Veskar::Mirel::Game::QA
