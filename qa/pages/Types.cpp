#include "qa/pages/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "qa/pages/AudioFinderPage.h"
#include "qa/pages/AutobotDebugPage.h"
#include "qa/pages/BuildManagerPage.h"
#include "qa/pages/ConnectivityServicePage.h"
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
    types.Add<Framework::Audio::AudioFinderDebugPage>().Needs({"AudioPlayerView", "AssetListView"});
    types.Add<Framework::Audio::AudioPlayerView>().Needs(
        {"SelectedAssetLabel", "MixerGroupDropdown", "MixerMuteToggle", "DebugLogsToggle", "PlayButton", "StopButton"});
    types.Add<Mirel::Game::Autobot::AutobotDebugPage>().Needs(
        {"EnabledToggle", "RandomSkillPickingToggle", "TimeScaleLabel", "TimeSlider"});
}

}  // namespace Veskar::DebugPages
