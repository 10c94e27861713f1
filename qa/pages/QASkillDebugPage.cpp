/*
 * Shows two sets of buttons, one for the skill assets of a folder and one for the entries of the
 * edited list. OnWake builds the first; a click there appends to the list and adds a button to the
 * second. OnPageOpened rebuilds the second from the list and skips nulls.
 */
#include "qa/pages/QASkillDebugPage.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Game::QA {

void QASkillDebugPage::OnWake() {
    for (SkillData* skill : Assets::LoadAll<SkillData>("Data/Skills")) {
        const auto add = [this, skill] {
            _skillList->Skills.push_back(skill);
            AddRemoveButton(*skill);
        };
        Instantiate(*_skillButtonPrefab, _skillsInFolderContent.Get()).Init(add, skill->Id());
    }
    Log::Info("DONEZO!");
}

void QASkillDebugPage::OnPageOpened() {
    _skillsInListContent->DestroyChildren();
    for (SkillData* skill : _skillList->Skills)
        if (skill) AddRemoveButton(*skill);
    DebugMenuPage::OnPageOpened();
}

void QASkillDebugPage::AddRemoveButton(SkillData& skill) {
    auto& button = Instantiate(*_skillButtonPrefab, _skillsInListContent.Get());
    const auto remove = [this, &skill, &button] {
        std::vector<SkillData*>& skills = _skillList->Skills;
        // Takes out the first match only: from A, B, A one click leaves B, A, and the other button
        // of A still has an entry to remove.
        if (const auto first = std::ranges::find(skills, &skill); first != skills.end()) skills.erase(first);
        button.GetObject().Destroy();
    };
    button.Init(remove, skill.Id());
}

}  // namespace Veskar::Mirel::Game::QA
