// The pages of the shared services, in the whole game. `GALLERY=/tmp ./test ServicePage` leaves pictures of them.

#include <filesystem>

#include "content/dlc/DLCService.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "qa/pages/AdPanels.h"
#include "qa/pages/DLCServiceDebugMenuPage.h"
#include "qa/pages/MemoryGrapherDebugPage.h"
#include "standins/adverts/AdvertPanel.h"
#include "standins/http/Faults.h"
#include "tests/support/NotingPlatform.h"
#include "tests/support/dlc/DlcWorld.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::DebugPages {
namespace {

namespace Dlc = Core::DLCService;
namespace Memory = MemoryGraphing;
using Locator = Core::Services::ServiceManager;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

/// The live-ops folder holds a manifest of two files, an event, and a setting that starts the memory graphs.
class ServicePage : public testing::Test {
protected:
    const Mirel::Game::Phone& PhoneWithLiveOps() {
        place->Publish("dlc/1.0/chart.txt", std::string(1536, 'c'));
        place->Publish("dlc/1.0/tides.txt", std::string(4096, 't'));
        place->Publish("events/regatta/banner.txt", "Ahoy");
        PublishMemorySettings(4);
        phone.LiveOps = std::shared_ptr<TemporaryFolder>(place, &place->LiveOps);
        return phone;
    }

    void PublishMemorySettings(int seconds) {
        place->Publish("memory.json", R"({"type": "zelk.memory-graphing-settings-model.v1", "payload": {"Priority": 1,
            "eventCaptureEnabled": true, "captureIntervalSeconds": )" +
                                          std::to_string(seconds) + "}}");
    }

    void OpenInMenu(const std::string& id) {
        game.GoToMenu();
        game.Open(id);
    }

    std::shared_ptr<Dlc::DlcPlace> place = std::make_shared<Dlc::DlcPlace>();
    Mirel::Game::Phone phone;
    Mirel::Game::DebugMenuWorld game{PhoneWithLiveOps()};
};

TEST_F(ServicePage, HapticsPlaysEachEffectWhileTheGameStandsStill) {
    OpenInMenu("Haptics");
    std::vector<std::string> felt;
    Device::Settings().Vibrate = [&](const std::string& effect, int) { felt.push_back(effect); };
    for (const char* button : {"Selection", "Light", "Medium", "Hard"}) {
        game.Press(button);
        game.Run(0.2);
    }
    EXPECT_THAT(felt, ElementsAre(HasSubstr("Selection"), HasSubstr("Light"), HasSubstr("Medium"), HasSubstr("Hard")));
}

TEST_F(ServicePage, RateUsKeepsToTheLimitUnlessItIsForced) {
    int prompts = 0;
    std::string link;
    Device::Settings().RequestReview = [&] { ++prompts; };
    Device::Settings().OpenLink = [&](const std::string& address) { link = address; };
    Device::Settings().StorePage = "https://store.example/mirel";
    game.Open("Rate Us");

    for (const char* control : {"Review", "Review", "Review", "Review", "Store"}) game.Press(control);
    EXPECT_EQ(prompts, 3);
    EXPECT_EQ(link, "https://store.example/mirel");
    for (const char* control : {"Force", "Review"}) game.Press(control);
    game.RunFrames(2);
    EXPECT_EQ(prompts, 4);
}

TEST_F(ServicePage, CrashLoggingNamesItsProviderAndThrows) {
    game.Open("Crash Logging");
    EXPECT_EQ(game.TextOf("Provider"), "Crash provider name: Veskar.Core.BasicCrashLoggingProvider");
    game.ExpectError("forced from the debug menu");
    game.Press("UnhandledException");
}

TEST_F(ServicePage, PerformanceShowsTheRatesOfTheLastFlush) {
    std::string link;
    Device::Settings().OpenLink = [&](const std::string& address) { link = address; };
    OpenInMenu("Performance");
    EXPECT_EQ(game.TextOf("Tracker/Session/Mean"), "Mean FPS: 0");

    game.Run(3);
    game.Press("Tracker/Buttons/Flush");
    const std::string rate = std::to_string(std::lround(1 / ClockSettings().FrameLength));
    EXPECT_EQ(game.TextOf("Tracker/Session/Median"), "50th Percentile FPS: " + rate);
    EXPECT_EQ(game.TextOf("Tracker/Gameplay/Median"), "50th Percentile FPS: " + rate);
    game.Press("Tracker/Buttons/Email");
    EXPECT_THAT(link, HasSubstr("Performance%20Report"));
    game.ExpectTidyPage("service-performance");
}

TEST_F(ServicePage, ConsentLeavesNothingOnTheStackThatNoSceneCanShow) {
    const auto& stack = AppService<Framework::Flow::FlowService>()->Stack();
    ASSERT_TRUE(game.RunUntil([&] { return game.TopState() == "FSConsentPopup"; }));
    game.Open("Consent");
    EXPECT_THAT(game.PageText(), HasSubstr("Consent: Undefined\n"));
    EXPECT_THAT(game.PageText(), HasSubstr("Can show ATT: False\n"));
    game.ExpectWarning("FMConsentPopup is shown already");
    game.Press("ShowConsent");
    game.Press("ShowAtt");
    EXPECT_EQ(stack.Top(), nullptr);

    // Unanswered, it goes with the start-up scene.
    game.Press("ForceAtt");
    game.Run(1);
    EXPECT_FALSE(game.Menu().IsInPlay());
    EXPECT_NE(stack.Top(), nullptr);
    OpenInMenu("Consent");
    EXPECT_EQ(stack.Top(), nullptr);

    game.ExpectWarning("No loaded scene holds an FMAttBenefitsPopup");
    game.Press("ForceAtt");
    EXPECT_EQ(game.TextOf("Status"), "Consent: Accepted");
    EXPECT_TRUE(game.Menu().IsInPlay());
    EXPECT_TRUE(stack.ReadyForRequest() && !stack.Top());
}

TEST_F(ServicePage, ConsentManagementWaitsWhileThePlatformShowsADialog) {
    namespace Management = Core::ConsentManagement;
    game.Open("Consent Management");
    game.Press("State/Status");
    EXPECT_EQ(game.TextOf("Report"), "Consent Management Service Not created\n");

    const auto platform = std::make_shared<Management::NotingPlatform>();
    Locator::Add(
        std::make_shared<Management::ConsentManagementService>(platform, Management::ConsentManagementSettings()));
    Locator::Get<Management::ConsentManagementService>()->Initialise();
    platform->BecomeReady();
    for (const bool showsNotice : {true, false}) {
        platform->ShowsNotice = showsNotice;
        for (const char* button : {"Dialogs/Notice", "Dialogs/Preferences", "State/Reset", "State/Status"})
            game.Press(button);
    }
    EXPECT_THAT(platform->Calls, ElementsAre("notice", "preferences", "reset"));
    EXPECT_THAT(game.TextOf("Report"), HasSubstr("True\nHas Consent: Granted\nUser Id: \nConsent Required: Required"));
    game.ExpectTidyPage("service-consent-management");
}

TEST_F(ServicePage, AdvertsLightsALampForWhatComesOfARequest) {
    const auto lamp = [&](const std::string& name) { return game.Find<Picture>("Lamps/" + name).GetColour(); };
    OpenInMenu("Adverts");
    game.Choose("Placement", "Play On");
    game.Press("Ask/Show");
    game.Run(1);
    EXPECT_EQ(game.TextOf("Log"), "Rewarded for Play On shown");
    EXPECT_THAT(game.TextOf("Impression"), HasSubstr("provider_placement_id: play_on"));
    game.Run(StandIns::AdvertPanel::Duration);
    EXPECT_EQ(lamp("Completion"), Colour::Green());
    game.ExpectTidyPage("service-adverts");

    Locator::Get<Core::AdService::AdService>()->GetAdProvider().OnAvailable.Raise("play_on");
    EXPECT_EQ(game.TextOf("Available"), "Is Available: True");
    game.Press("Ask/Show");
    game.Run(1);
    game.Press(*Scenes::FindComponent<StandIns::AdvertPanel>()
                    ->GetObject()
                    .FindChild("Safe/CloseAdvert")
                    ->GetComponent<Button>());
    game.Run(5.2);
    EXPECT_EQ(game.TextOf("Log"), "Rewarded Ad for Play On completed with no reward");
    EXPECT_EQ(lamp("Completion"), Colour::Red());

    game.ExpectWarning("Unmapped placement id");
    game.Choose("Placement", "Not Mapped");
    game.Press("Ask/Show");
    EXPECT_EQ(lamp("Unmapped"), Colour::Red());
    EXPECT_EQ(lamp("Show"), Colour::White());
    EXPECT_EQ(lamp("Available"), Colour::Green());
    game.Press("Lamps/Available");
    EXPECT_EQ(lamp("Available"), Colour::White());
}

TEST_F(ServicePage, DownloadsFollowEachFileFromItsManifestToItsPurge) {
    OpenInMenu("DLC Service");
    auto& service = *Locator::Get<Dlc::DLCService>();
    service.SetMaxDownloadAttempts(1);
    game.Await(service.Initialise(Dlc::ManifestProviderStartupPolicy::LocalOverRemote,
                                  Dlc::ManifestProviderReloadPolicy::NextSession, Dlc::DLCPlatform::Android,
                                  Dlc::DLCLanguage::English, Dlc::DLCQualityLevel::High, "1.0"));
    const auto shows = [&](const char* text) { return game.RunUntil([&] { return Contains(game.PageText(), text); }); };
    const auto row = [&](std::string_view file) -> SceneObject& {
        const auto rows = Scenes::FindComponents<Dlc::Debug::DLCFileScrollElement>();
        const auto found = std::ranges::find_if(rows, [&](auto* it) { return Contains(it->Name(), file); });
        return rows.at(found - rows.begin())->GetObject();
    };
    const auto button = [&](std::string_view file, const std::string& name) -> Button& {
        return *row(file).FindChild("Buttons/" + name)->GetComponent<Button>();
    };
    ASSERT_TRUE(shows("Files ReadyToDownload: 3")) << game.PageText();
    EXPECT_THAT(game.PageText(), AllOf(HasSubstr("Version: 1.0\nSource: Remote\n"), HasSubstr("Size: 1 Kb\n"),
                                       HasSubstr("Total Download Size: 5 Kb")));
    EXPECT_FALSE(button("chart", "Uninstall").IsInteractable());

    game.AllowAnyLog();  // of the download that fails
    game.Server->Spoil("GET", "/files/dlc/1.0/tides.txt", Faults::Status(500));
    game.Press("All/SetPriorities");
    game.Type(*row("banner").GetComponentInChildren<TextInput>(), "");
    game.Press("All/Assign");
    ASSERT_TRUE(shows("Files Installed: 1\nFiles CriticalError: 1")) << game.PageText();
    EXPECT_THAT(game.PageText(), AllOf(HasSubstr("Error: DownloadFailure"), HasSubstr("100%")));
    game.ExpectTidyPage("service-downloads");

    game.Press(button("tides", "ResetError"));
    game.Press(button("chart", "Uninstall"));
    EXPECT_TRUE(shows("Files ReadyToDownload: 3"));
    for (const std::string& id : service.GetAllDLCFileIds()) service.GetDLCFile(id)->RequestPurge();
    EXPECT_TRUE(shows("Total files: 0"));
    game.RunFrames();
    EXPECT_THAT(game.PageText(), Not(HasSubstr("Status: ")));
}

TEST_F(ServicePage, ANewSettingIsFetchedAndAppliedByHand) {
    OpenInMenu("Content Engine");
    game.Press("Browser/Models/EventsSeparator");
    EXPECT_THAT(game.PageText(), AllOf(HasSubstr("Events: (1)\n"), HasSubstr("regatta"), HasSubstr("OTAs: (1)\n")));
    game.Press("Browser/Models/OTAsSeparator");
    EXPECT_THAT(game.PageText(), Not(HasSubstr("regatta")));

    for (const char* text : {"-1", "", "soon", "4294967296"}) {
        game.Type("Cooldown", text);
        EXPECT_EQ(game.Find<TextInput>("Cooldown").Text(), "300");
    }
    game.Type("Cooldown", "0");
    PublishMemorySettings(7);
    game.Press("Refresh/Request");
    game.Run(1);
    game.Press("CopyData/Staging");
    EXPECT_THAT(Device::ClipboardText(), HasSubstr(R"("captureIntervalSeconds":7)"));
    game.Press("CopyData/Master");
    EXPECT_THAT(Device::ClipboardText(), HasSubstr(R"("captureIntervalSeconds":4)"));

    game.Press("Refresh/Apply");
    SceneObject& models = *game.Find<Label>("Browser/Models").GetObject().Parent()->Parent();
    game.Press(*models.Child(3).GetComponent<Button>());
    game.Press("Browser/Copy");
    EXPECT_THAT(Device::ClipboardText(), HasSubstr(R"("captureIntervalSeconds": 7)"));
    game.ExpectTidyPage("service-content-engine");

    game.Open("Remote Settings");
    game.Press("Refresh");
    game.Press("Browser/Models/MemoryGraphingServiceOTASettings");
    EXPECT_THAT(game.TextOf("Browser/Json"),
                AllOf(HasSubstr(R"("captureIntervalSeconds": 7)"), HasSubstr(R"("DataSource": "Remote")"),
                      Not(HasSubstr("intervalCaptureEnabled"))));
    game.ExpectTidyPage("service-remote-settings");
}

TEST_F(ServicePage, TheMenusPasswordIsNeitherShownNorCopied) {
    const auto masked = AllOf(HasSubstr(R"("***")"), Not(HasSubstr("swordfish")));
    OpenInMenu("Content Engine");
    place->Publish("menu.json", R"({"type": "tolvex.debugmenu-settings-model.v1", "payload": {"Priority": 1,
        "enabled": true, "passwordRequired": false, "password": "swordfish"}})");
    game.Type("Cooldown", "0");
    game.Press("Refresh/Request");
    game.Run(1);
    for (const char* button : {"Refresh/Apply", "CopyData/Master"}) game.Press(button);
    EXPECT_THAT(Device::ClipboardText(), masked);

    game.Open("Remote Settings");
    for (const char* button : {"Refresh", "Browser/Models/DebugMenuOTASettings", "Browser/Copy"}) game.Press(button);
    EXPECT_THAT(game.TextOf("Browser/Json"), masked);
    EXPECT_EQ(Device::ClipboardText(), game.TextOf("Browser/Json"));
}

TEST_F(ServicePage, TheContentEnginesRecordCanBeDeleted) {
    const std::string record =
        Device::SaveFolder() + "/Datastores/Veskar.Core.ContentEngineService.ContentDataStore.ds";
    OpenInMenu("Content Engine");
    ASSERT_TRUE(std::filesystem::exists(record));
    game.Press("Forget/Delete");
    EXPECT_FALSE(std::filesystem::exists(record));
}

TEST_F(ServicePage, MemoryGraphsPageThroughTheSamples) {
    OpenInMenu("Memory Graphs");
    game.Press("Grapher/Graphs/Graph/Open");
    game.Press("Grapher/Buttons/TestEvent");
    EXPECT_THAT(game.PageText(), HasSubstr("SceneObjects\nFewer than two samples"));

    std::int64_t value = 100;
    Locator::Remove<Memory::MemoryGraphingService>();
    game.Open("Memory Graphs");
    EXPECT_EQ(game.PageText(), "There is no memory graphing service.\n");
    Locator::Add(std::make_shared<Memory::MemoryGraphingService>(
        *Locator::Get<Core::RemoteSettingsService::RemoteSettingsService>(),
        std::vector{Memory::Tracker([&] { return value; }, "Shells", "MB")}));
    game.Open("Memory Graphs");
    const auto heights = [&] {
        std::vector<float> all;
        for (auto* bar : Scenes::FindComponents<Memory::GraphBar>())
            all.push_back(Rectangle::Of(bar->GetObject()).AnchorMax().y);
        return all;
    };

    for (int sample = 0; sample < 2; ++sample) game.Press("Grapher/Buttons/TestEvent");
    EXPECT_THAT(heights(), ElementsAre(1, 1)) << "with a range of 0";
    for (const int next : {300, 150, 200, 250, 100, 300, 200}) {
        value = next;
        game.Press("Grapher/Buttons/TestEvent");
    }
    EXPECT_THAT(heights(), ElementsAre(0, 1, 0.25, 0.5, 0.75, 0, 1, 0.5));
    EXPECT_THAT(game.PageText(), HasSubstr("100MB\n150MB\n200MB\n250MB\n300MB\n"));
    const Picture& firstBar = game.Find<Picture>("Grapher/Graphs/Graph/Samples/Bars");
    const Colour odd = firstBar.GetColour();
    game.ExpectTidyPage("service-memory");

    game.Find<ScrollBar>("Grapher/Graphs/Graph").SetValue(0);
    game.RunFrames();
    EXPECT_THAT(heights(), ElementsAre(0, 0, 1, 0.25, 0.5, 0.75, 0, 1));
    EXPECT_NE(firstBar.GetColour(), odd);
}

TEST(MemoryGraph, TellsATimeWithoutLeadingZeros) {
    const std::pair<float, const char*> cases[] = {{0.9f, ""},      {5, "5s"},          {65, "1m05s"},
                                                   {600, "10m00s"}, {3725, "1h02m05s"}, {90'061, "1d01h01m01s"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(Memory::GraphUI::FormatOffsetAsHumanReadableString(seconds), text);
}

}  // namespace
}  // namespace Veskar::DebugPages
