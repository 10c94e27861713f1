/*
 * Tests the services that surround a run: sound and joystick settings, the reaction to the app
 * losing focus, and the scene's light. The fixture builds the app's service manager, then the
 * audio service, then the settings that work on it, so the members must keep that order. Most
 * tests change a setting or a device state and read the effect from the audio system, the
 * joystick's objects or the global lighting.
 */
#include <gtest/gtest.h>

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioSystem.h"
#include "engine/base/Global.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/ApplicationPauseService.h"
#include "game/arena/sceneservices/LightService.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Audio = Framework::Audio;

// Derives from Referable so that the fixture can be named as the owner of a subscription.
struct SceneServices : testing::Test, Referable {
    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    Framework::Service::ServiceManager& services = world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager();
    Audio::AudioService& audio = services.AddNewService<Audio::AudioService>(
        std::make_shared<Audio::ResourcesAudioProvider>(), std::make_shared<Audio::AudioModel>(), true);
    SettingsService& settings = services.AddNewService<SettingsService>(audio, nullptr, nullptr);
};

TEST_F(SceneServices, VoicesAreMutedWithTheEffectsButDoNotSpeakForThem) {
    EXPECT_TRUE(settings.IsSFXEnabled());
    settings.ToggleSfx(false);
    EXPECT_TRUE(audio.IsGroupMuted("VO"));
    EXPECT_TRUE(settings.IsMusicEnabled());

    // Unmuting the voices directly leaves the effects reported as off, so the setting is not read
    // from the VO group.
    audio.SetGroupMuted("VO", false);
    EXPECT_FALSE(settings.IsSFXEnabled());
}

TEST_F(SceneServices, TurningAwaySilencesAndPausesAndComingBackOnlyBringsTheSoundBack) {
    int notices = 0;
    services.AddNewService<ApplicationPauseService>().OnAppPaused.Subscribe(this, [&] { ++notices; });
    // Music is switched off first, to show that the returning volume of 1 does not switch it back
    // on.
    settings.ToggleMusic(false);

    Lifecycle::SetFocus(false);
    EXPECT_EQ(Global<AudioSystem>().Volume(), 0);
    Lifecycle::SetFocus(true);
    EXPECT_EQ(Global<AudioSystem>().Volume(), 1);
    EXPECT_FALSE(settings.IsMusicEnabled());
    // Losing focus and regaining it give one notice together, so only the way out is reported. The
    // pause and resume below add one more, which makes two.
    EXPECT_EQ(notices, 1);

    Lifecycle::SetPaused(true);
    Lifecycle::SetPaused(false);
    EXPECT_EQ(notices, 2);
}

TEST_F(SceneServices, TheJoystickShowsUnlessItWasTurnedOff) {
    Assets::AddFile("Stick.json", R"({ "Name": "Stick", "Template": "Prefabs/UI/Joystick", "Components": [
        { "$type": "JoystickActivator", "InputUIController": "@./TouchArea/Base" } ] })");
    SceneObject& canvas = world.Add<Canvas>("Canvas").GetObject();
    SceneObject* stick = nullptr;
    // Each call makes a new joystick from the template and leaves the latest in stick, which the
    // second half of the test goes on using. TouchArea has to stay active even when its Base is
    // hidden, as it takes the touches.
    const auto isShown = [&] {
        stick = &Assets::Load<Template>("Stick")->Instantiate(&canvas);
        world.RunFrames();
        EXPECT_TRUE(stick->FindChild("TouchArea")->IsActive()) << "The hero can be steered either way";
        return stick->FindChild("TouchArea/Base")->IsActive();
    };

    EXPECT_TRUE(isShown());
    settings.ToggleJoystick(false);
    EXPECT_FALSE(isShown());
    // Written past the settings service, to cover stored numbers other than 0 and 1: 5 shows the
    // joystick and -1 hides it.
    Preferences::SetInt("Joystick", 5);
    EXPECT_TRUE(isShown());
    Preferences::SetInt("Joystick", -1);
    EXPECT_FALSE(isShown());

    // Also in the middle of a run. Presses have not moved it meanwhile.
    Rectangle& base = Rectangle::Of(*stick->FindChild("TouchArea/Base"));
    // Taken while the base is hidden. The touch then begins before the switch and ends after it,
    // and the base must appear where it rested and not at the finger.
    const Vector2 rest = base.ScreenArea().Centre();
    Input::Feed(TouchEvent{0, TouchPhase::Began, {100, 900}});
    world.RunFrames();
    settings.ToggleJoystick(true);
    Input::Feed(TouchEvent{0, TouchPhase::Ended, {100, 900}});
    world.RunFrames();
    EXPECT_TRUE(base.GetObject().IsActive());
    EXPECT_EQ(base.ScreenArea().Centre(), rest);
    settings.ToggleJoystick(false);
    // No frame runs in between, so the hiding has to take effect at once.
    EXPECT_FALSE(base.GetObject().IsActive());
}

TEST_F(SceneServices, TheEveningIsTheLightThatFiguresAreMadeFor) {
    // Black cannot pass for the expected ambient, so the match below has to come from the service.
    Light::SetAmbient(Colour::Black());
    LightService light(*Assets::Load<LightingData>("Data/Lighting/Evening"));
    light.Initialise();

    // A default-constructed Lighting holds the intended values. Both directions are normalised
    // first, so 0.01 allows them to differ by about half a degree.
    const Orvane::Lighting lit = Orvane::Lighting::Current(), meant;
    EXPECT_NEAR(Distance(lit.TowardsLight.Normalised(), meant.TowardsLight.Normalised()), 0, 0.01f);
    EXPECT_EQ(lit.LightColour, meant.LightColour);
    EXPECT_EQ(lit.Ambient, meant.Ambient);
}

TEST_F(SceneServices, TheLightLastsUntilItIsDisposed) {
    auto& data = Assets::Make<LightingData>();
    data.DirectionalIntensity = 0.5f;
    data.DirectionalShadowType = ShadowKind::Hard;
    data.DirectionalShadowStrength = 0.25f;
    LightService light(data);

    light.Initialise();
    EXPECT_EQ(Orvane::Lighting::Current().Strength, 0.5f);
    EXPECT_EQ(Orvane::Lighting::Current().ShadowStrength, 0.25f);
    light.Dispose();
    // The strength reads 1 once the service is disposed, no longer the 0.5 from the data.
    EXPECT_EQ(Orvane::Lighting::Current().Strength, 1);
}

TEST_F(SceneServices, WithoutItsTemplateTheLightChangesNothing) {
    // Puts a template without components at the path from which the service loads its light.
    Assets::AddFile("Prefabs/Lighting/Directional_Light.json", R"({ "Name": "Dark", "Components": [] })");
    const Colour ambient = Light::Ambient();

    world.ExpectError("No light prefab found with path: Prefabs/Lighting/Directional_Light");
    LightService(Assets::Make<LightingData>()).Initialise();
    EXPECT_EQ(Light::Ambient(), ambient);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
