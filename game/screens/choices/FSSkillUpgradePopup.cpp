/*
 * Draws an offer of skills, shows it, and turns the name of a pressed input into an upgrade or a
 * re-roll. The first offer and every re-roll go through ShowOffer, which keeps the list that
 * Answer later searches. A choice upgrades the skill, marks its card and closes the popup; a
 * re-roll leaves it open.
 */
#include "game/screens/choices/FSSkillUpgradePopup.h"

#include <algorithm>

#include "framework/flow/views/ViewProviders.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/screens/choices/FMSkillUpgradePopup.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_refreshSkills = "RefreshSkills";

}  // namespace

FSSkillUpgradePopup::FSSkillUpgradePopup(SkillSystem& skillSystem, std::uint32_t playerLevel,
                                         Services::TimeScaleService& timeScaleService)
    : FSPausingPopup(timeScaleService), _skillSystem(skillSystem), _playerLevel(playerLevel) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSkillUpgradePopup>>();
}

bool FSSkillUpgradePopup::HasValidSkills() const {
    return _skillSystem.HasValidSkills(_playerLevel);
}

bool FSSkillUpgradePopup::HasLootSkills() const {
    return _skillSystem.HasLootSkills();
}

void FSSkillUpgradePopup::Open() {
    ShowOffer(_skillSystem.GetSkillSelection(_playerLevel));
    View().Setup(_playerLevel,
                 {_skillSystem.GetActiveSkillLoadoutPanel(), _skillSystem.GetMaxActiveSkillLoadoutSlots()},
                 {_skillSystem.GetPassiveSkillLoadoutPanel(), _skillSystem.GetMaxPassiveSkillLoadoutSlots()});
}

void FSSkillUpgradePopup::StateUpdate_Active() {
    FSPausingPopup::StateUpdate_Active();
    // An empty offer closes here and not in Open, which still runs while the view is being
    // provided. Close may be repeated on later updates without harm.
    if (_skillsSelection.empty()) Close();
}

void FSSkillUpgradePopup::Answer(const std::string& input) {
    // Tested before the ids, so a skill with this very id could not be chosen.
    if (input == k_refreshSkills) return RefreshSkillSelection();

    const auto chosen =
        std::ranges::find(_skillsSelection, input, [](const SkillEntry& skill) { return skill.Data->Id(); });
    if (chosen == _skillsSelection.end()) return;
    // The upgrade comes first: should it throw, the base closes the popup and no card has been
    // marked as chosen.
    _skillSystem.UpgradeFromLevelUp(*chosen->State, _playerLevel);
    View().ShowChosen(chosen - _skillsSelection.begin());
    Close();
}

void FSSkillUpgradePopup::RefreshSkillSelection() {
    SkillRefreshController& rerolls = _skillSystem.GetSkillRefreshController();
    // The same test that ShowOffer passes to the button; a press that comes when it fails changes
    // nothing.
    if (!rerolls.CanRefreshSkills(_playerLevel)) return;
    ShowOffer(rerolls.RefreshSkills(_playerLevel));
    View().ReInit();
}

void FSSkillUpgradePopup::ShowOffer(SkillEntries offer) {
    // Stored before it is shown, so the view and Answer work from the same list.
    _skillsSelection = std::move(offer);
    View().SetupSkillSelection(_skillsSelection);

    const SkillRefreshController& rerolls = _skillSystem.GetSkillRefreshController();
    View().SetupSkillRefreshDisplay(rerolls.CanRefreshSkills(_playerLevel), rerolls);
}

FVSkillUpgradePopup& FSSkillUpgradePopup::View() const {
    return *ViewAs<FVSkillUpgradePopup>();
}

}  // namespace Veskar::Mirel::Game
