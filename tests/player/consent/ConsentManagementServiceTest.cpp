#include "engine/base/Tasks.h"
#include "player/consent/ConsentManagementService.h"
#include "tests/support/NotingPlatform.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::ConsentManagement {
namespace {

using GameManager::UserIdEventType;
using testing::ElementsAre;

// Writes each callback down as a word. "yes" and "no" come from the ready callback, "given" and
// "withdrawn" from a later change, so one list shows both the kind and the order of the calls.
struct Vendor final : IConsentReceiver {
    explicit Vendor(std::string name) : Name(std::move(name)) {}

    std::string Name;
    std::vector<std::string> Heard;

    std::string ConsentReceiverVendorId() const override { return Name; }
    void OnConsentChanged(bool hasConsent) override { Heard.push_back(hasConsent ? "given" : "withdrawn"); }
    void OnConsentManagementReady(bool hasConsent) override { Heard.push_back(hasConsent ? "yes" : "no"); }
};

class ConsentManagement : public testing::Test {
protected:
    ConsentManagement() {
        _settings.VendorMap = {{"Adverts", "v-1"}};
        _service.emplace(_platform, _settings).Initialise();
    }

    TestWorld _world;
    ConsentManagementSettings _settings;
    std::shared_ptr<NotingPlatform> _platform = std::make_shared<NotingPlatform>();
    // Declared last, so the service is destroyed before the platform and the settings it was built
    // from.
    std::optional<ConsentManagementService> _service;
};

TEST_F(ConsentManagement, TellsEachVendorItsOwnConsent) {
    Vendor early("Adverts"), late("Unmapped");
    _service->RegisterReceiver(early);
    EXPECT_EQ(_service->HasConsent(), ConsentManagementService::ConsentStatus::Unknown);
    _platform->BecomeReady();
    _service->RegisterReceiver(late);
    // "v-1" is mapped to "Adverts", so early hears this. "v-2" belongs to no entry of VendorMap
    // and reaches neither receiver.
    _platform->OnConsentChanged.Raise("v-1", false);
    _platform->OnConsentChanged.Raise("v-2", true);
    _service->RemoveReceiver(early);
    _platform->OnConsentChanged.Raise("v-1", true);

    EXPECT_THAT(early.Heard, ElementsAre("yes", "withdrawn"));
    EXPECT_THAT(late.Heard, ElementsAre("no"));
}

TEST_F(ConsentManagement, KeepsOnlyTheLastPlayerUntilThePlatformIsReady) {
    // The id "a" is replaced before the platform is ready and leaves no trace in Calls;
    // ShowPreferences leaves none either.
    _service->OnUserIdChanged("a", UserIdEventType::UserIdCreated);
    _service->OnUserIdChanged("b", UserIdEventType::UserIdSwitched);
    _service->ShowPreferences();
    _platform->BecomeReady();
    EXPECT_THAT(_platform->Calls, ElementsAre("clear", "reset", "set b"));
}

TEST_F(ConsentManagement, WaitsUntilTheNoticeHasComeAndGone) {
    _platform->BecomeReady();
    const Task<> notice = _service->ShowNoticeIfNeededAsync();
    // The first false means that the notice has not come yet, and must not be mistaken for its
    // having gone. The task may end only on a false that follows a true.
    for (const bool isShown : {false, true, false}) {
        EXPECT_FALSE(notice.HasEnded());
        _platform->ShowsNotice = isShown;
        _world.RunFrames(3);
    }
    EXPECT_TRUE(notice.HasEnded());
}

}  // namespace
}  // namespace Veskar::Core::ConsentManagement
