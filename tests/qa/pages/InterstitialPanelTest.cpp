/*
 * Works the interstitial advert panel by its widgets, with an advert provider made for the editor
 * in place of a real one. The panel is handed an advert service and asks it for adverts, while its
 * fake controls decide whether the provider succeeds, fails or reports a click. Results are read
 * from the panel's log, its impression text and its coloured lamps.
 */
#include "app/AllTypes.h"
#include "engine/reflect/TypeOf.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "player/adverts/AdPlacementsProvider.h"
#include "player/adverts/AdServiceSettingsDataModel.h"
#include "qa/pages/AdPanels.h"
#include "tests/support/FixedConnectivity.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"
#include "tests/support/gmsdk/RemoteContent.h"

namespace Veskar::Core::AdService {
namespace {

class InterstitialPanel : public testing::Test {
protected:
    // Runs after all members are constructed, so the service handed to the panel is complete.
    InterstitialPanel() {
        world.Show(R"({"Name": "Back", "Components": [{"$type": "Picture", "Colour": "#12333E"}]},
                      {"Name": "Panel", "Template": "Prefabs/Debug/InterstitialPanel"})");
        world.Get<InterstitialAdsUI>("Panel").OnAdServiceCreated(service);
    }

    template <class T>
    T& Widget(const std::string& path) {
        // The path may name the object that holds a widget, as the component is looked for below
        // it too.
        return *world.Object("Panel/Content/" + path).GetComponentInChildren<T>();
    }
    Colour Lamp(const std::string& name) { return Widget<Picture>("Lamps/" + name).GetColour(); }
    // The provider answers with a delay, so time runs on past it; only after this call can an
    // advert be shown.
    void Request() {
        Widget<Button>("Ask/Request").Click();
        world.Run(3.1);
    }

    UiWorld world{{.Registrations = {RegisterAllTypes}}};
    ConnectivityService::FixedConnectivity connectivity;
    RemoteSettingsService::RemoteSettingsService settings{
        std::make_shared<RemoteSettingsService::RemoteContent>(),
        RemoteSettingsService::SettingsTypesOf<AdServiceSettingsDataModel>(), "Settings/GameSettings"};
    // Declared last, because it is built from the settings and the connectivity above and is
    // destroyed before them.
    AdService service{std::make_shared<EditorAdProvider>(EditorAdProvider::Requester::Delaying),
                      std::make_shared<AdPlacementsProvider>(settings, nullptr), connectivity};
};

TEST_F(InterstitialPanel, LogsAnAdvertFromItsRequestToItsClose) {
    // The click and the provider's name are arranged before the request, so that they apply to the
    // whole course of the advert.
    Widget<Toggle>("Fake/Click").SetOn(true);
    Widget<TextInput>("Fake/Provider").SetText("Gulls");
    Request();
    Widget<Button>("Ask/Show").Click();
    Widget<Button>("Fake/Close").Click();

    // Entries begin with a line break, so the text does too. The click is reported before the
    // show, and the show names the provider's placement, refill_energy, where the others give the
    // game's.
    EXPECT_EQ(Widget<Label>("Log").Text(),
              "\nOn interstitial ad available"
              "\nOn clicked with game placement ID: Refill Energy provided by Gulls"
              "\nOn show with provider placement: refill_energy"
              "\nOn interstitial closed with game placement ID: Refill Energy provided by Gulls");
    EXPECT_THAT(Widget<Label>("Impression").Text(), testing::HasSubstr("game_placement_id: Refill Energy"));
    for (const char* lamp : {"Available", "Click", "Show", "Closed"}) EXPECT_EQ(Lamp(lamp), Colour::Green()) << lamp;
    ExpectTidyAtEverySize(world, "service-interstitial", Audience::Testers);
}

TEST_F(InterstitialPanel, ShowsFailuresAndMayGoBeforeAnAnswer) {
    Widget<Toggle>("Fake/Failure").SetOn(true);
    Request();
    Widget<Button>("Ask/Show").Click();
    EXPECT_EQ(Lamp("ShowFailure"), Colour::Red());

    // Now the request itself must fail, which lights a different lamp from an advert that arrived
    // but could not be shown.
    Widget<Toggle>("Fake/Available").SetOn(false);
    Request();
    EXPECT_EQ(Lamp("RequestFailure"), Colour::Red());

    // Clicked directly instead of through Request, which would wait for the answer; the panel is
    // destroyed first, and the delayed answer then finds it gone.
    Widget<Button>("Ask/Request").Click();
    world.Object("Panel").Destroy();
    world.Run(3.1);
}

}  // namespace
}  // namespace Veskar::Core::AdService
