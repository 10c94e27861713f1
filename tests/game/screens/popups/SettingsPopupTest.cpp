/*
 * Tests the settings popup against real settings, audio and haptic services, with a recording
 * handler in place of the device's links. The fixture builds the services in the order in which
 * they depend on one another, and each test opens the popup through a helper that also lets it
 * settle. The tests compare what the switches show with what the services hold, follow the buttons
 * to their pages, and measure the card with and without vibration.
 */
#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/ui/Rectangle.h"
#include "framework/locator/ServiceManager.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/screens/popups/SettingsPopup.h"
#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioService.h"
#include "player/haptics/HapticFeedbackService.h"
#include "player/haptics/HapticService.h"
#include "player/review/RateUsService.h"
#include "standins/store/DeviceStore.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/Follows.h"
#include "tests/support/SceneStack.h"
#include "tests/support/Screens.h"
#include "tests/support/game/KeptEvents.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Audio = Framework::Audio;

class Settings : public testing::Test {
protected:
    Settings() {
        Screen::SetSize({720, 1280});
        _haptics.Initialise();
        _world.Connect();
        Core::Services::ServiceManager::Add(_world.Sdk);
    }

    void Open(SettingsService& settings) {
        // The service is a parameter so that a test can open the popup on settings other than the
        // fixture's own.
        _stack.Push(std::make_shared<SettingsPopup::UI::FSSettingsPopup>(settings, _rating));
        _world.Run(0.5);
    }

    GameManager::SdkWorld _world{{.World = {.Registrations = {RegisterAllTypes}}}};
    SceneObject& _popup = _world.Place(R"({"Template": "Prefabs/UI/SettingsPopup"})");
    Framework::Flow::FlowStack& _stack = _world.Add<SceneStack>("Scene").Stack;

    SettingsData& _pages = *Assets::Load<SettingsData>(SettingsData::ResourcePath);
    Audio::AudioService _audio{std::make_shared<Audio::ResourcesAudioProvider>(), std::make_shared<Audio::AudioModel>(),
                               true};
    Core::Haptics::HapticFeedbackService _motor{1, 1};
    Framework::Haptics::HapticService _haptics{_motor};
    // Built from the audio, haptics and pages above, so it has to stay below them.
    SettingsService _settings{_audio, &_haptics, &_pages};

    Core::RateUs::RateUsService _review{std::make_shared<StandIns::DeviceStore>(), _world.Files, _world.EncryptedFiles};
    MemoryAccountService _accounts;
    RateAppData _rules;
    TestTime _time;
    KeptEvents _events;
    // Takes the five members before it, so it comes last.
    RateAppGameService _rating{_review, _accounts, _rules, _time, _events};
};

TEST_F(Settings, EachSwitchShowsAndChangesItsOwnSetting) {
    // All four settings are read each time, so a switch that changes its neighbour's setting is
    // caught as well as one that changes nothing.
    const auto states = [&] {
        return std::vector{_settings.IsMusicEnabled(), _settings.IsSFXEnabled(), _settings.IsVibrationEnabled(),
                           _settings.IsJoystickEnabled()};
    };
    std::vector expected{true, true, true, true};
    int place = 0;
    for (const char* name : {"Music", "Sfx", "Vibration", "Joystick"}) {
        Open(_settings);
        ASSERT_TRUE(Follows(_world, Format("expect {0} on \n tap {0} \n expect {0} off \n tap Close", name)));
        _world.Run(0.5);
        // The settings are turned off one after another and stay off: after Music the list is
        // false, true, true, true, and after Sfx false, false, true, true.
        expected[place++] = false;
        EXPECT_EQ(states(), expected) << name;
        EXPECT_FALSE(_stack.Top());
    }

    // Changed past the popup, so the next opening has to read the service anew. Music is still off
    // from the loop and shows that the two are not mixed up.
    _settings.ToggleSfx(true);
    Open(_settings);
    EXPECT_TRUE(Follows(_world, "expect Sfx on \n expect Music off"));
}

TEST_F(Settings, ButtonsLeadToTheirPagesAndCopyThePlayersId) {
    std::vector<std::string> opened;
    // The addresses are collected here instead of being opened.
    Device::Settings().OpenLink = [&](const std::string& address) { opened.push_back(address); };
    Device::Settings().StorePage = "market://mirel";
    Open(_settings);
    ExpectTidyAtEverySize(_world, "settings");

    // The first four taps each open one page, in the order expected below. CopyId adds no address
    // and fills the clipboard instead.
    ASSERT_TRUE(Follows(_world, "tap CommunitySupport \n tap RateUs \n tap ToS \n tap PrivacyPolicy \n tap CopyId"));
    ASSERT_TRUE(Follows(_world, "expect Player/Id " + *_world.Sdk->Id()));
    EXPECT_THAT(opened, testing::ElementsAre(_pages.CommunitySupportLink(), "market://mirel", _pages.TosUrl(),
                                             _pages.PrivacyUrl()));
    EXPECT_EQ(Device::ClipboardText(), _world.Sdk->Id());
}

TEST_F(Settings, WithoutVibrationTheCardLosesThatRow) {
    // Opens the popup on the given settings, measures the card once it has settled, and closes it
    // again, so that the next measurement starts from an empty stack.
    const auto heightWith = [&](SettingsService& settings) {
        Open(settings);
        const float height = Rectangle::Of(*_popup.FindChild("Popup/Card")).Size().y;
        EXPECT_TRUE(Follows(_world, "check \n tap Close"));
        _world.Run(0.5);
        return height;
    };
    // A null haptic service stands for a device without vibration; audio and pages are the same as
    // in the fixture.
    SettingsService still(_audio, nullptr, &_pages);
    const float whole = heightWith(_settings);
    // The card has to shrink by exactly 96 + 16 = 112, so hiding the row while leaving its room
    // empty would fail.
    EXPECT_EQ(heightWith(still), whole - 96 - 16);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
