/*
 * Declares an empty page class and, apart from it, the component whose labels hold the facts about
 * the build; that component writes them once, as it starts.
 */
#pragma once

// Tells a tester which build is in their hands.

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::BuildManager {

class BuildManagerDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(BuildManagerDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

class BuildManagerDebug : public Component {
public:
    // Uses the labels without a check, except the staging one, so the rest must be assigned before
    // this runs.
    void OnStart() override;

private:
    Ref<Label> _gmEnvironmentText;
    Ref<Label> _testDefineText;
    Ref<Label> _persistentDefineText;
    Ref<Label> _customDefineText;
    Ref<Label> _stagingOnlyText;  // may be none
    Ref<Label> _applicationIdentifierText;
    Ref<Label> _buildPlatformText;
    Ref<Label> _vendorText;
    Ref<Label> _androidApiLevelText;

    ORVANE_MEMBERS(BuildManagerDebug, (), _gmEnvironmentText, _testDefineText, _persistentDefineText, _customDefineText,
                   _stagingOnlyText, _applicationIdentifierText, _buildPlatformText, _vendorText, _androidApiLevelText)
};

}  // namespace Veskar::BuildManager
