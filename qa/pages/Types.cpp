/*
 * Adds the types of the debug pages, and of the components used on them, to the registry that the
 * caller passes in. An entry is a chain: Add takes the C++ type, Needs lists members by name, and
 * Operation pairs a name with a pointer to a method. A member's name is written without its
 * underscore and with a capital, so _contentRoot becomes "ContentRoot". RegisterTypes is the way
 * in: it lets RegisterGamePages add its share and then adds the rest. Nothing is kept here between
 * calls, as all of it goes into the registry.
 */
#include "qa/pages/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/combat/hero/PlayerData.h"
#include "qa/pages/AdPanels.h"
#include "qa/pages/AudioFinderPage.h"
#include "qa/pages/AutobotDebugPage.h"
#include "qa/pages/BuildManagerPage.h"
#include "qa/pages/CommandServiceDebugPage.h"
#include "qa/pages/ConnectivityServicePage.h"
#include "qa/pages/ConsentPages.h"
#include "qa/pages/CrashLoggingServiceDebugPage.h"
#include "qa/pages/DLCServiceDebugMenuPage.h"
#include "qa/pages/DebugConsolePage.h"
#include "qa/pages/DevicePages.h"
#include "qa/pages/GearDebugPage.h"
#include "qa/pages/GmIdDebugPage.h"
#include "qa/pages/HapticsDebugPage.h"
#include "qa/pages/InventoryDebugPage.h"
#include "qa/pages/LiveContentPages.h"
#include "qa/pages/MemoryGrapherDebugPage.h"
#include "qa/pages/PerformanceTrackerPage.h"
#include "qa/pages/PersistentStoragePage.h"
#include "qa/pages/QADebugPage.h"
#include "qa/pages/QASkillDebugPage.h"
#include "qa/pages/QAToolsPage.h"
#include "qa/pages/RateUsDebugPage.h"
#include "qa/pages/SkillBuilderDebugPage.h"
#include "qa/pages/SpawnerDebugPage.h"
#include "qa/pages/TimeServicePage.h"

namespace Veskar::DebugPages {
namespace {

/// Those that bend the run and the account.
void RegisterGamePages(TypeRegistry& types) {
    namespace QA = Mirel::Game::QA;
    using QA::GearDebugPage, QA::IntegerDebugHelper, QA::QADebugPage;

    // Game is Veskar::Game here, not the Mirel::Game that the alias QA leads to. The sliders
    // _enemiesToSpawn and _distanceFromPlayerToSpawn are not listed, because Load makes them at
    // the first opening and they are empty until then.
    types.Add<Game::Debug::SpawnerDebugPage>().Needs(
        {"CloseMenuAfterSpawn", "SliderPrefab", "ButtonWithCallbackPrefab", "ContentRoot"});
    types.Add<QA::GearDebugLoadout>();
    // The compiler checks the method pointers but not the strings beside them. If a method is
    // renamed, the build breaks here until the pointer is changed, while the string can keep the
    // old name unnoticed.
    types.Add<GearDebugPage>()
        .Needs({"GearPieceGroup", "GearDropdown", "LevelTextBox", "QualityTextBox", "QuantityTextBox", "LoadoutContent",
                "LoadoutButtonPrefab"})
        .Operation("AddGear", &GearDebugPage::AddGear)
        .Operation("AddOneOfAllGear", &GearDebugPage::AddOneOfAllGear)
        .Operation("ModifyLevelValue", &GearDebugPage::ModifyLevelValue)
        .Operation("ModifyQualityValue", &GearDebugPage::ModifyQualityValue)
        .Operation("ModifyQuantity", &GearDebugPage::ModifyQuantity);
    // The pointer is taken from outside the class, so an operation has to be a public method
    // unless the class makes this function a friend.
    types.Add<QA::GmIdDebugPage>()
        .Needs({"IdLabel"})
        .Operation("CopyIdToClipboard", &QA::GmIdDebugPage::CopyIdToClipboard);
    // The four presses are reached by name, and no button is listed among the members.
    types.Add<IntegerDebugHelper>()
        .Needs({"TitleText", "ValueText"})
        .Operation("OnAdjustPressed", &IntegerDebugHelper::OnAdjustPressed)
        .Operation("OnMaxPressed", &IntegerDebugHelper::OnMaxPressed)
        .Operation("OnMinPressed", &IntegerDebugHelper::OnMinPressed)
        .Operation("OnSetPressed", &IntegerDebugHelper::OnSetPressed);
    // "IntegerDebugHelper" is the name of a member here, as in the other lists, although a type of
    // that name is added just above. Renaming the type does not call for a change to this string.
    types.Add<QA::InventoryDebugPage>().Needs({"CurrencyParent", "IntegerDebugHelper"});
    // Mind the spelling: the members have QaCanvas and XpTracker, but the methods have
    // ToggleQACanvas and ToggleXPViewer. The operations stand in alphabetical order, which makes
    // it easy to see whether one is there.
    types.Add<QADebugPage>()
        .Needs({"QaCanvas", "PositionViewer", "QaCanvasToggle", "XpTrackerToggle", "ExtraInfoToggle",
                "UtilityButtonsToggle", "DebugObjectsToggle", "GameTransitionData", "TrooperData", "HealthInputField",
                "SpeedInputField", "PlayerData", "SkillList", "WeaponDropdown", "TrooperDropdown", "InputField"})
        .Operation("ActivatePosViewer", &QADebugPage::ActivatePosViewer)
        .Operation("AddSkillToList", &QADebugPage::AddSkillToList)
        .Operation("EngageHyperMode", &QADebugPage::EngageHyperMode)
        .Operation("OnDebugObjectShowingToggleChanged", &QADebugPage::OnDebugObjectShowingToggleChanged)
        .Operation("PrintValue", &QADebugPage::PrintValue)
        .Operation("SetHPValue", &QADebugPage::SetHPValue)
        .Operation("SetSpeedValue", &QADebugPage::SetSpeedValue)
        .Operation("SkipArenaProgression", &QADebugPage::SkipArenaProgression)
        .Operation("SpawnSelectedTrooper", &QADebugPage::SpawnSelectedTrooper)
        .Operation("SwapSkillLists", &QADebugPage::SwapSkillLists)
        .Operation("ToggleExtraInfoViewer", &QADebugPage::ToggleExtraInfoViewer)
        .Operation("ToggleNoXP", &QADebugPage::ToggleNoXP)
        .Operation("ToggleQACanvas", &QADebugPage::ToggleQACanvas)
        .Operation("ToggleSpeedButtons", &QADebugPage::ToggleSpeedButtons)
        .Operation("ToggleXPViewer", &QADebugPage::ToggleXPViewer);
    // "SkillList" is in the list of QADebugPage too. A list belongs to its own type, so the same
    // name may come back in another one.
    types.Add<QA::QASkillDebugPage>().Needs(
        {"SkillList", "SkillsInListContent", "SkillsInFolderContent", "SkillButtonPrefab"});
    // _amountOfUpgrades is left out here as it is in the type's ORVANE_MEMBERS, since it starts at
    // 1 in code. The operation's method takes a signed int, so one entry can serve for counting up
    // and down.
    types.Add<QA::QASkillOption>()
        .Needs({"UpgradeButton", "NumberTextBox", "HeaderTextBox"})
        .Operation("ModifyAmountOfUpgrades", &QA::QASkillOption::ModifyAmountOfUpgrades);
    // _contentSection is a Ref and _skillOptionPrefab a plain pointer to the type added just
    // above; both are listed in the same way.
    types.Add<QA::SkillBuilderDebugPage>().Needs({"ContentSection", "SkillOptionPrefab"});
    // QATools is a namespace of its own and has nothing to do with the alias QA.
    types.Add<QATools::Components::QAToolsPage>().Needs(
        {"ShowInputToggle", "ShowCollidersToggle", "HideUIToggle", "InputTracerUIPrefab"});
}

}  // namespace

// No type is added twice across the two functions, so a new one goes into just one of them, with
// its header included above.
void RegisterTypes(TypeRegistry& types) {
    RegisterGamePages(types);
    // A list may name something whose type comes later: AdServiceDebug is added only further down.
    types.Add<AdDebugPage>().Needs({"AdServiceDebug"});
    types.Add<BuildManager::BuildManagerDebug>().Needs(
        {"GmEnvironmentText", "ApplicationIdentifierText", "BuildPlatformText", "VendorText", "AndroidApiLevelText"});
    // A type without members to list is still added. TimeServicePage below is such a case, with an
    // empty ORVANE_MEMBERS.
    types.Add<BuildManager::BuildManagerDebugPage>();
    // Some names differ only in their ending, such as AvailableLamp and AvailableText. A slip
    // between them gives another valid name, so it does not stand out.
    types.Add<Core::AdService::AdServiceDebug>().Needs(
        {"PlacementDropdown", "RequestAndShowButton", "TestSuiteButton",
         "AvailableLamp",     "UnavailableLamp",      "ShowLamp",
         "ShowFailureLamp",   "CompletionLamp",       "ClickLamp",
         "NoInternetLamp",    "UnmappedLamp",         "LogText",
         "AvailableText",     "RequestingText",       "ShowingText",
         "ProviderText",      "IdSupportedText",      "IdText",
         "ImpressionText",    "GrantConsentButton",   "RevokeConsentButton",
         "PlayAudioButton",   "StopAudioButton"});
    types.Add<Core::AdService::ButtonImageToWhite>().Needs({"Image", "Button"});
    // Much like the list of AdServiceDebug but not the same: requesting and showing have a button
    // each here, and there is a ClosedLamp where the other has a CompletionLamp. Neither list can
    // be copied from the other.
    types.Add<Core::AdService::InterstitialAdsUI>().Needs(
        {"PlacementDropdown", "RequestButton", "ShowButton", "ClearLogButton", "AvailableLamp", "RequestFailureLamp",
         "ShowLamp", "ShowFailureLamp", "ClickLamp", "ClosedLamp", "ImpressionText", "LogText", "FakeProviderGroup",
         "CloseButton", "AvailableToLoadToggle", "MockPlayerClickToggle", "ForceShowFailureToggle",
         "ProviderNameInput"});
    types.Add<RemoteCommandService::CommandServiceDebugPage>().Needs(
        {"RegisteredCommandPrefab", "UnregisteredCommandPrefab", "RegisteredCommandListView",
         "UnregisteredCommandListView", "InitButton", "StopListeningButton", "ConnectedStatusText"});
    // A registered command lists a key and a button, which the unregistered one below does
    // without.
    types.Add<RemoteCommandService::RegisteredCommandItem>().Needs({"CommandKey", "CommandName", "Button"});
    types.Add<RemoteCommandService::UnregisteredCommandItem>().Needs({"CommandName"});
    // EndPointTime and EndPointTimes are two members, one letter apart.
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebug>().Needs(
        {"ConnectionStatusText", "LastEndpointResultText", "NetworkTypeText", "EndPointTime", "EndPointTimes",
         "ErrorShelfLifeMillisecondsText", "RefreshRateInput", "ConnectivityStateDropdown",
         "OverrideNextSessionToggle"});
    types.Add<Core::ConnectivityService::Debug::ConnectivityServiceDebugMenuPage>();
    types.Add<Core::ConsentManagement::ConsentManagementPage>();
    types.Add<Core::ConsentManagement::ConsentManagementServiceDebug>().Needs(
        {"StatusText", "NoticeButton", "PreferencesButton", "ResetButton", "StatusButton"});
    types.Add<Core::ContentEngineService::Debug::ContentEnginePage>();
    types.Add<Core::ContentEngineService::Debug::ContentEngineServiceMonitor>().Needs(
        {"Browser", "RefreshCooldownInputField", "QueuedRequestsText", "ActiveRequestsText", "RequestRemoteButton",
         "UpdateLocalButton", "EnableRefreshButton", "DisableRefreshButton", "SwitchUserButton",
         "DeleteDataStoreButton", "CopyStagingButton", "CopyMasterButton", "CopyExperimentIdsButton",
         "CopyExperimentLabelsButton"});
    types.Add<Core::CrashLoggingServiceDebug>();
    types.Add<Core::CrashLoggingServiceDebugPage>();
    // DownloadPriorityInputPlaceholderText begins with the whole of DownloadPriorityInput, so
    // replacing the shorter name throughout would change both.
    types.Add<Core::DLCService::Debug::DLCFileScrollElement>().Needs(
        {"AssetIdText", "AssetStateText", "AssetSize", "AssetErrorText", "UninstallRequestedText",
         "DownloadProgressText", "DownloadProgressImage", "DownloadPriorityInput",
         "DownloadPriorityInputPlaceholderText", "ResetErrorStateButton", "UninstallButton"});
    types.Add<Core::DLCService::Debug::DLCFilesScrollView>().Needs({"ScrollElementTemplate", "ElementRoot",
                                                                    "SetAllPrioritiesButton", "AssignPrioritiesButton",
                                                                    "UninstallAllButton"});
    types.Add<Core::DLCService::Debug::DLCServiceDebugMenuPage>();
    types.Add<Core::DLCService::Debug::DLCServiceStats>().Needs({"CountsText", "SizesText"});
    types.Add<Core::DLCService::Debug::GameContentManifestInfo>().Needs({"Text"});
    types.Add<Core::Haptics::HapticsDebugPage>();
    types.Add<Core::RateUs::RateUsDebugPage>().Needs({"ForceIarToggle", "ReviewButton", "StoreButton"});
    types.Add<Core::RemoteSettingsService::Debug::RemoteSettingsServiceDebugMenuPage>();
    types.Add<Core::RemoteSettingsService::Debug::RemoteSettingsServiceMonitor>().Needs({"Browser", "RefreshButton"});
    // TimeServiceDebug clones its panel template once for each step, seven for the offset and
    // three for the multiplier, and this one entry serves all ten.
    types.Add<Core::TimeService::Debug::TimeOffsetUnitPanel>().Needs({"Label", "AddButton", "SubtractButton"});
    // _timeService is not listed, because OnWake gets it from the ServiceManager. There are no
    // operations either: OnWake subscribes to the buttons and the dropdown in code.
    types.Add<Core::TimeService::Debug::TimeServiceDebug>().Needs(
        {"RemoteUtcTimeText", "SystemUtcTimeText", "SystemNowTimeText", "TimeAtLastSyncText", "UptimeAtLastSyncText",
         "TimeTypeText", "CurrentUptimeText", "CurrentOffset", "TimeMultiplierFactorLabel",
         "TimeMultiplierFactorOffset", "PanelTemplate", "TimeOffsetParent", "TimeMultiplierParent", "ClearOffsetButton",
         "ClearMultiplierButton", "SaveModeDropdown"});
    types.Add<Core::TimeService::Debug::TimeServicePage>();
    // The first DebugConsolePage is a namespace and the second is the type in it, so neither half
    // can be dropped.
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
    // Not the same type as Core::ConsentManagement::ConsentManagementPage above, which has no
    // list.
    types.Add<Framework::Consent::ConsentPage>().Needs(
        {"ConsentDescriptionLabel", "AttDescriptionLabel", "ShowConsentButton", "ShowAttButton", "ForceAttButton"});
    types.Add<MemoryGraphing::GraphBar>().Needs({"Image", "Label"});
    // InactiveState and ActiveState come back in MemoryGrapherDebugPage and
    // PerformanceTrackerPage; each type has its own pair.
    types.Add<MemoryGraphing::GraphUI>().Needs({"Description", "OpenToggle", "InactiveState", "ActiveState",
                                                "GraphBarPrefab", "GraphContentRoot", "Scrollbar", "EmailButton"});
    types.Add<MemoryGraphing::MemoryGrapherDebugPage>().Needs(
        {"InactiveState", "ActiveState", "GraphUIPrefab", "ItemTrackerRoot", "TestEventButton", "ReportButton"});
    // This one is added here although it lives under Mirel::Game, so the namespace alone does not
    // tell which function holds a type.
    types.Add<Mirel::Game::Autobot::AutobotDebugPage>().Needs(
        {"EnabledToggle", "RandomSkillPickingToggle", "TimeScaleLabel", "TimeSlider"});
    types.Add<ModelBrowser>().Needs({"ItemTemplate", "SectionTemplate", "ButtonRoot", "ContentText", "CopyButton"});
    // The numbers are part of the members' names, so showing another percentile under a fitting
    // name means changing the member and its string together.
    types.Add<Performance::DiagnosticReportUI>().Needs(
        {"MeanFPS", "Percentile1FPS", "Percentile5FPS", "Percentile50FPS"});
    types.Add<Performance::PerformanceTrackerPage>().Needs({"InactiveState", "ActiveState", "TimeTakenToLoad",
                                                            "SessionReport", "GameplayReport", "FlushButton",
                                                            "EmailButton"});
}

}  // namespace Veskar::DebugPages
