/*
 * Fills the labels of a debug page once, when the component starts, from the build data and the
 * Android SDK level. Nothing writes them again, so they show the values read at that moment.
 */
#include "qa/pages/BuildManagerPage.h"

#include "engine/base/Format.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::BuildManager {

void BuildManagerDebug::OnStart() {
    const BuildData& build = Build::Data();
    _gmEnvironmentText->SetText(ToText(build.GMEnvironment));
    _applicationIdentifierText->SetText(build.ApplicationIdentifier);
    _buildPlatformText->SetText(ToText(build.GetPlatform()));
    _vendorText->SetText(ToText(build.StoreVendor));
    _androidApiLevelText->SetText(ToText(AndroidVersion::SdkInt()));

    // No build sets any of these switches.
    for (const Ref<Label>& text : {_testDefineText, _persistentDefineText, _customDefineText})
        text->SetText("Disabled");
    // Takes away the label's whole scene object, not just its text.
    if (_stagingOnlyText) _stagingOnlyText->GetObject().Destroy();
}

}  // namespace Veskar::BuildManager
