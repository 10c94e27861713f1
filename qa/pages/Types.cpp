#include "qa/pages/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/pages/AudioFinderPage.h"
#include "qa/pages/AutobotDebugPage.h"
#include "qa/pages/BuildManagerPage.h"
#include "qa/pages/ConnectivityServicePage.h"
#include "qa/pages/DebugConsolePage.h"
#include "qa/pages/DevicePages.h"
#include "qa/pages/PersistentStoragePage.h"
#include "qa/pages/TimeServicePage.h"

namespace Veskar::DebugPages {

void RegisterTypes(TypeRegistry& types) {
    types.Add<BuildManager::BuildManagerDebug>().Needs(
        {"GmEnvironmentText", "ApplicationIdentifierText", "BuildPlatformText", "VendorText", "AndroidApiLevelText"});
    types.Add<BuildManager::BuildManagerDebugPage>();
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebug>().Needs(
        {"ConnectionStatusText", "LastEndpointResultText", "NetworkTypeText", "EndPointTime", "EndPointTimes",
         "ErrorShelfLifeMillisecondsText", "RefreshRateInput", "ConnectivityStateDropdown",
         "OverrideNextSessionToggle"});
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebugMenuPage>();
    types.Add<Core::TimeService::Debug::TimeOffsetUnitPanel>().Needs({"Label", "AddButton", "SubtractButton"});
    types.Add<Core::TimeService::Debug::TimeServiceDebug>().Needs(
        {"RemoteUtcTimeText", "SystemUtcTimeText", "SystemNowTimeText", "TimeAtLastSyncText", "UptimeAtLastSyncText",
         "TimeTypeText", "CurrentUptimeText", "CurrentOffset", "TimeMultiplierFactorLabel",
         "TimeMultiplierFactorOffset", "PanelTemplate", "TimeOffsetParent", "TimeMultiplierParent", "ClearOffsetButton",
         "ClearMultiplierButton", "SaveModeDropdown"});
    types.Add<Core::TimeService::Debug::TimeServicePage>();
    types.Add<DebugConsolePage::DebugConsolePage>().Needs(
        {"EnabledContent", "DisabledContent", "ToggleButton", "SendButton", "CopyButton", "SaveButton"});
    types.Add<DebugMenuFramework::Pages::DeviceInfoPage>().Needs({"TemplateLabel"});
    types.Add<DebugMenuFramework::Pages::MiscPage>();
    types.Add<DebugMenuFramework::Pages::PersistentStoragePage>().Needs({"FileViewPrefab", "ContentRoot"});
    types.Add<DebugMenuFramework::Pages::ResourcePage>().Needs({"TemplateLabel"});
    types.Add<DebugMenuFramework::Pages::TimeScalePage>().Needs({"TimeScaleLabel", "Slider", "ResetButton"});
    types.Add<DebugMenuFramework::Pages::Utility::PersistentFileView>().Needs(
        {"FileTitle", "FileContentLabel", "ToggleContentButtonLabel", "FileContentRoot", "ViewButton", "CopyButton",
         "SendButton"});
    types.Add<Framework::Audio::AudioFinderDebugPage>().Needs({"AudioPlayerView", "AssetListView"});
    types.Add<Framework::Audio::AudioPlayerView>().Needs(
        {"SelectedAssetLabel", "MixerGroupDropdown", "MixerMuteToggle", "DebugLogsToggle", "PlayButton", "StopButton"});
    types.Add<Mirel::Game::Autobot::AutobotDebugPage>().Needs(
        {"EnabledToggle", "RandomSkillPickingToggle", "TimeScaleLabel", "TimeSlider"});
}

}  // namespace Veskar::DebugPages
