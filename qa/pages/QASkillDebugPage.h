#pragma once

// Edits the list of skills that runs begin with, from the next run until the program ends. A skill may be in it twice.

#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillsConfigData.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/overlays/DebugWidgets.h"

namespace Veskar::Mirel::Game::QA {

class QASkillDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;
    /// Reads the list anew: another page adds to it too.
    void OnPageOpened() override;

private:
    void AddRemoveButton(SkillData& skill);

    SkillsConfigData* _skillList = nullptr;
    Ref<SceneObject> _skillsInListContent;
    Ref<SceneObject> _skillsInFolderContent;
    Veskar::Game::Debug::DebugButtonWithCallback* _skillButtonPrefab = nullptr;

    ORVANE_MEMBERS(QASkillDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _skillList,
                   _skillsInListContent, _skillsInFolderContent, _skillButtonPrefab)
};

}  // namespace Veskar::Mirel::Game::QA
