
/*
 * Opens debug pages from their prefabs in a bare UI world, without the debug menu around them, and
 * checks what they show and what they change in the services. Open builds a page and goes through
 * the calls a page needs before use, and Tap reaches its controls by screen position. Services are
 * added by the individual tests, before the page is opened, so that the pages can also be tried
 * with none present.
 */
#include "app/AllTypes.h"
#include "engine/device/Device.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/mono/AppMono.h"
#include "player/audio/AudioService.h"
#include "qa/pages/AudioFinderPage.h"
#include "qa/pages/AutobotDebugPage.h"
#include "qa/pages/ConnectivityServicePage.h"
#include "qa/pages/TimeServicePage.h"
#include "services/files/FileSystem.h"
#include "services/http/HttpRequestBuilder.h"
#include "tests/support/Files.h"
#include "tests/support/UiWorld.h"

namespace Veskar::DebugPages {
namespace {

namespace Audio = Framework::Audio;
namespace Http = Core::CommunicationServices::Http;
using Core::ConnectivityService::ConnectivityOverrideStates;
using Core::ConnectivityService::ConnectivityService;
using Core::TimeService::TimeService;
using DebugMenuFramework::Implementation::DebugMenuPage;
using DebugMenuFramework::Implementation::DebugMenuPageButton;

class DebugPage : public testing::Test {
protected:
    // Kept out of the construction of the fixture because one test needs pages without services.
    // The clock is built on the connectivity service, which therefore comes first, and both use
    // the same file system over the save folder.
    void AddServices() {
        const auto files = std::make_shared<Core::FileManagement::UnencryptedFileSystem>(Device::SaveFolder());
        connectivity = std::make_shared<ConnectivityService>(files, files);
        clock = std::make_shared<TimeService>(connectivity, "mirel", nullptr, "example.com", files, files);
        Core::Services::ServiceManager::Add(connectivity);
        Core::Services::ServiceManager::Add(clock);
    }

    // Places the named prefab over a coloured backdrop, then initialises the page with the button
    // prefab and a callback before telling it that it was opened. The order matters to pages that
    // build sub-page buttons on opening. The object is called Page whatever the prefab, which is
    // what the path helpers below rely on.
    DebugMenuPage& Open(const std::string& name) {
        SceneObject& canvas = world.Show(R"({"Name": "Back", "Components": [{"$type": "Picture", "Colour": "#12333E"}]},
            {"Name": "Page", "Template": "Prefabs/Debug/Pages/)" +
                                         name + R"(",
             "Components": [{"$type": "Rectangle", "Margins": 16}]})");
        auto& page = *canvas.GetComponentInChildren<DebugMenuPage>();
        page.Initialise(Assets::Load<DebugMenuPageButton>("Prefabs/Debug/PageButton"),
                        [this](const std::string& id) { opened.push_back(id); });
        page.OnPageOpened();
        // Lets the new page go through its first frames before a test reads texts or taps by
        // position.
        world.RunFrames(2);
        return page;
    }

    void Tap(SceneObject& object) {
        // An object inside a list may lie outside the visible part, so it is scrolled to first;
        // its position is read only afterwards, on the next line.
        if (auto* list = object.GetComponentInParents<ScrollView>()) list->ScrollTo(Rectangle::Of(object));
        world.Tap(Rectangle::Of(object).ScreenArea().Centre());
    }
    void Tap(const std::string& path) { Tap(world.Object("Page/" + path)); }
    std::string TextOf(const std::string& path) { return world.Get<Label>("Page/" + path).Text(); }

    UiWorld world{{.Registrations = {RegisterAllTypes}}};
    std::shared_ptr<ConnectivityService> connectivity;
    std::shared_ptr<TimeService> clock;
    // Ids that pages asked to open, in order; nothing is really opened, so tests compare this
    // list.
    std::vector<std::string> opened;
};

TEST_F(DebugPage, EachOpensWithoutItsService) {
    world.ExpectError("Cannot find Veskar.DebugMenuFramework.Service.DebugMenuService service");
    // Only the part after the last slash is passed on, as Open adds the folder again:
    // Prefabs/Debug/Pages/TimeService becomes TimeService.
    for (const std::string& path : Assets::PathsBelow("Prefabs/Debug/Pages"))
        EXPECT_NE(Open(path.substr(path.rfind('/') + 1)).GetID(), "");
}

TEST_F(DebugPage, BuildsItsSubPageButtonsOnce) {
    // Makes up a page with two sub-pages whose buttons are placed under the page's own object, so
    // its child count is the number of buttons.
    Assets::AddFile("Prefabs/Debug/Pages/Services.json", R"({"Components": [{"$type": "ColumnLayout"},
        {"$type": "DebugMenuPage", "Id": "Services", "SubPagesButtonRoot": "@.",
         "SubPagesPrefabs": ["@Prefabs/Debug/Pages/TimeService", "@Prefabs/Debug/Pages/Connectivity"]}]})");
    DebugMenuPage& page = Open("Services");
    // Open has already sent this call once; a page that built its buttons again would now have
    // four children instead of two.
    page.OnPageOpened();
    ASSERT_EQ(page.GetObject().ChildCount(), 2);
    // The second child belongs to the second prefab listed, hence the id Connectivity.
    Tap(page.GetObject().Child(1));
    EXPECT_THAT(opened, testing::ElementsAre("Connectivity"));
}

TEST_F(DebugPage, ShiftsAndHastensTheClock) {
    AddServices();
    Open("TimeService");
    // The later comparisons are exact, so they rely on the clock moving only through the page's
    // steps and HandleUpdate, not through the frames that run in between.
    const DateTime before = clock->UtcNow();
    const SceneObject& steps = world.Object("Page/Content/OffsetSteps");
    // Two presses add a day each and the third takes off an hour: 48 - 1 = 47 hours, shown as 1D
    // 23H.
    Tap(*steps.Child(5).FindChild("Add"));
    Tap(*steps.Child(5).FindChild("Add"));
    Tap(*steps.Child(4).FindChild("Subtract"));
    EXPECT_EQ(clock->UtcNow(), before.AddHours(47));
    EXPECT_EQ(TextOf("Content/Offset/Text"), "1D 23H ");

    Tap(*world.Object("Page/Content/MultiplierSteps").Child(2).FindChild("Add"));
    // The 7 passed in here appear as 70 seconds of multiplier offset, ten to one, which the page
    // writes as 1M 10S.
    clock->HandleUpdate(7);
    world.Get<Dropdown>("Page/Content/SaveMode/Dropdown").SetValue(1);
    world.RunFrames();
    EXPECT_EQ(TextOf("Content/MultiplierOffset"), "Offset: 1M 10S ");
    EXPECT_EQ(clock->GetTimeOffsetHandler().GetSaveMode(), "Datastore");
    LeavePicture("time");

    // The stepped offset and the one gained through the multiplier are cleared separately, and
    // both must be gone for the clock to read as before.
    Tap("Content/Offset/Clear");
    Tap("Content/Multiplier/Clear");
    EXPECT_EQ(clock->UtcNow(), before);
    EXPECT_EQ(TextOf("Content/Offset/Text"), "No Offset");
}

TEST_F(DebugPage, ShowsTheSpeedOfTheGameAndTakesTapsOnTheAutobotsToggles) {
    auto& services = world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager();
    // A GameSpeed of 2 is a factor, which the page shows as 200%.
    services.AddNewService<Mirel::Game::Services::TimeScaleService>().GameSpeed = 2;
    Open("Autobot");
    EXPECT_EQ(TextOf("Content/Speed/Text"), "Game Speed: 200%");

    Tap("Content/Enabled/Toggle");
    EXPECT_TRUE(world.Get<Toggle>("Page/Content/Enabled/Toggle").IsOn());
    world.Run(0.5);
    LeavePicture("autobot");
}

TEST_F(DebugPage, ShowsAndForcesTheConnection) {
    AddServices();
    Open("Connectivity");
    EXPECT_EQ(TextOf("Content/Times"), "Endpoint Response Times: N/A");
    // The two times come back in the page's list in the order they were processed, each with the
    // retry count of 1 passed along with the response.
    for (const std::uint32_t milliseconds : {40, 120}) {
        const Http::HttpResponse response(200, true, true, {}, "", milliseconds);
        connectivity->ProcessResponse(Http::HttpRequestBuilder(), &response, 1);
    }

    Tap("Content/NextSession/Toggle");
    world.Get<Dropdown>("Page/Content/Override").SetValue(2);
    Tap("Content/ShelfLife/Input");
    world.Get<TextInput>("Page/Content/ShelfLife/Input").SetText("250");
    // The field was tapped before its text was set; this tap lands elsewhere, and only then is the
    // 250 looked for in the service.
    Tap("Content/Status");
    EXPECT_EQ(TextOf("Content/Status"), "Connection Status: False");
    EXPECT_EQ(TextOf("Content/Times"), "Endpoint Response Times: 40mS (1 retries), 120mS (1 retries)");
    EXPECT_EQ(connectivity->ErrorShelfLifeInMilliseconds(), 250);
    EXPECT_EQ(connectivity->OverrideStateOnPersistent(), ConnectivityOverrideStates::OverrideToUnconnected);
    LeavePicture("connectivity");
}

TEST_F(DebugPage, FindsPlaysAndMutesASound) {
    auto& audio = world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager().AddNewService<Audio::AudioService>(
        std::make_shared<Audio::ResourcesAudioProvider>(), std::make_shared<Audio::AudioModel>(), true);
    // Called for its effect alone, before the page opens; the result is not used.
    Assets::LoadAll<Audio::AudioData>("Audio");
    Open("AudioFinder");
    LeavePicture("audio");

    // The spaces and capitals are deliberate: the filter has to ignore both to find LevelUp, and
    // to leave just that one button.
    world.Get<TextInput>("Page/Sounds/Filter").SetText(" LEVELU ");
    const auto shown = world.Object("Page/Sounds/List/Content").GetComponentsInChildren<Button>();
    ASSERT_EQ(shown.size(), 1u);
    Tap(shown[0]->GetObject());
    EXPECT_EQ(TextOf("Selected/Text"), "LevelUp");

    Tap("Selected/Play");
    EXPECT_THAT(Scenes::FindComponents<AudioSource>(),
                testing::Contains(testing::Property(&AudioSource::IsPlaying, true)));
    Tap("Mute/Toggle");
    // Muting must reach the group of the selected sound and leave the other group audible.
    EXPECT_TRUE(audio.IsGroupMuted("SFX"));
    EXPECT_FALSE(audio.IsGroupMuted("Music"));
}

}  // namespace
}  // namespace Veskar::DebugPages
