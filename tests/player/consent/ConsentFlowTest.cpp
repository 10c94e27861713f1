#include "app/AllTypes.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "player/consent/AttProvider.h"
#include "player/consent/ConsentFlow.h"
#include "player/consent/ConsentPopups.h"
#include "player/consent/ConsentService.h"
#include "player/localisation/Translate.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Framework::Consent {
namespace {

using enum ConsentFlowStep;
using BuildManager::Platform;

// Keeps the answer in memory only, so no test sees the consent given in another.
struct KeptAnswer final : IConsentProvider {
    ConsentStatus Answer = ConsentStatus::Undefined;

    ConsentStatus Status() const override { return Answer; }
    Task<> InitialiseAsync() override { return CompletedTask(); }
    void SetStatus(ConsentStatus status) override { Answer = status; }
};

// Shared with the tracking provider, so a change to Kind or Major reaches it directly. As Android
// by default, it is not asked about tracking.
struct Phone final : IDeviceInfoProvider {
    BuildManager::Platform Kind = Platform::Android;
    int Major = 14;

    Orvane::Version Version() const override { return {Major}; }
    BuildManager::Platform Platform() const override { return Kind; }
};

struct FixedDownload final : IRemainingDownload {
    std::optional<std::int64_t> TryGetRemainingDownloadSize() override { return 1536; }
};

class ConsentFlow : public testing::Test {
protected:
    ConsentFlow() {
        _world.Add<Flow::Mono::AppMono>("Application");
        _world.Add<Camera>("Camera").Background = Colour::FromRgb(0x0F343F);
    }

    // Without a download the popup hides its line about the size. Anything that decides which
    // steps are due must be set before this call.
    void Begin(std::vector<ConsentFlowStep> steps, IRemainingDownload* download = nullptr) {
        _popup = _world.Place(R"({"Template": "Prefabs/UI/ConsentPopup"})");
        _world.Place(R"({"Template": "Prefabs/UI/AttBenefitsPopup"})");
        Stack().Push(std::make_shared<FSConsentFlow>(_consent, _tracking, download, std::move(steps)));
        _world.Run(1);
    }
    static Flow::FlowStack& Stack() { return AppService<Flow::FlowService>()->Stack(); }
    // Lets a second pass before it looks, so that closing screens can finish; calling it therefore
    // moves the world on.
    bool IsOver() {
        _world.Run(1);
        return !Stack().Top();
    }
    // Needs the popup placed by Begin and a label of that name; a missing one is not handled.
    Label& Line(const std::string& name) {
        return *_popup->FindChild("Popup/Card/Content/Words/" + name)->GetComponent<Label>();
    }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
    Mirel::Game::SettingsData _pages;
    // Takes the pages and must stay declared after them.
    ConsentService _consent{std::make_shared<KeptAnswer>(), _pages};
    std::shared_ptr<Phone> _phone = std::make_shared<Phone>();
    std::shared_ptr<AttProvider> _tracking =
        std::make_shared<AttProvider>(_phone, std::make_shared<AttAuthorisationStatusProvider>());
    FixedDownload _download;
    Ref<SceneObject> _popup;
};

TEST_F(ConsentFlow, OpensTheDocumentsAndGoesOnOnlyThroughAccept) {
    std::vector<std::string> opened;
    Device::Settings().OpenLink = [&](const std::string& address) { opened.push_back(address); };
    Begin({Gdpr, BenefitsAttBeforeNative});
    EXPECT_FALSE(Line("Download").GetObject().IsActiveSelf());

    ASSERT_TRUE(Follows(_world, "wait FSConsentPopup \n tap ToS \n tap Privacy \n check"));
    // Going back must not count as an answer, so the popup has to survive it.
    _world.Strike(Key::Escape);
    EXPECT_FALSE(IsOver());
    EXPECT_THAT(opened, testing::ElementsAre(_pages.TosUrl(), _pages.PrivacyUrl()));

    ASSERT_TRUE(Follows(_world, "tap Accept"));
    // The benefits step was requested too, but on Android it is passed over, so accepting ends the
    // flow.
    EXPECT_TRUE(IsOver());
    EXPECT_EQ(_consent.Status(), ConsentStatus::Accepted);
}

TEST_F(ConsentFlow, AsksAboutTrackingOnceAndAfterTheTerms) {
    _phone->Kind = Platform::IOS;
    // Both tracking steps would lead to the same question, so the one registered first wins and
    // the other is dropped with a warning.
    _world.ExpectWarning("Ignoring NativeAtt because BenefitsAttBeforeNative is already registered");
    Begin({Gdpr, BenefitsAttBeforeNative, NativeAtt});

    ASSERT_TRUE(Follows(_world, "tap Accept \n wait FSAttBenefitsPopup \n tap Continue"));
    EXPECT_TRUE(IsOver());
}

TEST_F(ConsentFlow, EndsAtOnceWhenNothingIsDue) {
    _phone->Kind = Platform::IOS;
    // With version 13 the tracking step is not due, and the accepted terms remove the other one,
    // so nothing is left to show.
    _phone->Major = 13;
    _consent.SetConsentStatus(ConsentStatus::Accepted);
    Begin({Gdpr, BenefitsAttBeforeNative});
    EXPECT_TRUE(IsOver());
}

class FullConsentPopup : public ConsentFlow, public testing::WithParamInterface<std::string> {};

TEST_P(FullConsentPopup, TellsOfChangedTermsAndOfTheDownloadAtEverySize) {
    const std::string expired =
        "Our Terms of Service and Privacy Policy have changed. By accepting, you agree to both.";
    Speak(GetParam());
    _consent.SetConsentStatus(ConsentStatus::Expired);
    Begin({Gdpr}, &_download);

    EXPECT_EQ(Line("Description").Text(), Translate(expired));
    // Each language but en-US must differ from the English text, so a missing translation cannot
    // pass unnoticed.
    EXPECT_EQ(Line("Description").Text() == expired, GetParam() == "en-US");
    // The size is counted in steps of 1024: 1536 bytes are 1.5 KB.
    EXPECT_THAT(Line("Download").Text(), testing::HasSubstr("1.50 KB"));
    ExpectTidyScreen("consent-full-" + GetParam());
    // The same popup is laid out again on a wide screen, where a long translation has less height
    // to fit in.
    Screen::SetSize({1280, 720});
    _world.Run(1);
    ExpectTidyScreen("consent-full-wide-" + GetParam());
}

INSTANTIATE_TEST_SUITE_P(Languages, FullConsentPopup, testing::ValuesIn(AllLanguages));

}  // namespace
}  // namespace Veskar::Framework::Consent
