#pragma once

// Gives stars to the skills of the run that is going on, whatever slots and conditions say.

#include <string>

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Mirel::Game::QA {

/// The row of one skill.
class QASkillOption final : public Component {
public:
    /// The id is the object's name too.
    void Initialise(std::string skillID);
    void ModifyAmountOfUpgrades(int delta);

private:
    Ref<Button> _upgradeButton;
    Ref<Label> _numberTextBox;
    Ref<Label> _headerTextBox;
    int _amountOfUpgrades = 1;

    ORVANE_MEMBERS(QASkillOption, (), _upgradeButton, _numberTextBox, _headerTextBox)
};

class SkillBuilderDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    static constexpr int MostUpgrades = 5;

    /// No skill goes beyond its last star. An evolution comes once, after all stars of the skill that it replaces.
    static void ApplySkill(const std::string& id, int times);

    void OnPageOpened() override;

private:
    Ref<SceneObject> _contentSection;  // holds the options and nothing else
    QASkillOption* _skillOptionPrefab = nullptr;

    ORVANE_MEMBERS(SkillBuilderDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _contentSection,
                   _skillOptionPrefab)
};

}  // namespace Veskar::Mirel::Game::QA
