/*
 * Plays sounds through the audio service and checks which are admitted, on which track they run
 * and how loud they are. Tests write small sound files, load them as AudioData, play them and step
 * the world in fixed frames, so volumes and limits can be worked out from frame counts. The rules
 * covered are cooldown, the limits for one sound and for a group, fades, muting, looping, climbing
 * clip sequences and triggers on objects. Two tests at the end cover the shipped sounds and a
 * provider that reads from mounted packs.
 */
#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/MainThread.h"
#include "engine/scene/Operations.h"
#include "framework/flow/mono/AppMono.h"
#include "player/audio/AudioData.h"
#include "player/audio/AudioService.h"
#include "player/audio/AudioTrigger.h"
#include "player/audio/Types.h"
#include "tests/support/TestWorld.h"
#include "tests/support/packs/MountedPacks.h"
#include "tests/support/packs/SamplePack.h"

namespace Veskar::Framework::Audio {
namespace {

/// Frames last 0.05 s, the clip "Long" 2 s, and the group "Solo" has room for one sound.
class Sounds : public testing::Test {
protected:
    Sounds() {
        Assets::AddFile("Long.json", R"({ "$type": "SoundClip", "LoopBeats": 2 })");
        Assets::AddFile("Audio/Groups/Solo.json",
                        R"({ "$type": "AudioGroupData", "AudioMixerGroup": { "Name": "Solo" } })");
    }

    // Further members are pasted behind a comma, so with none given the object ends in a comma,
    // which the asset reader accepts. Each test needs its own name for a sound whose earlier plays
    // must not count.
    static AudioData* Sound(const std::string& name, const std::string& members = "",
                            const char* group = "Groups/SFX") {
        Assets::AddFile(
            "Audio/" + name + ".json",
            Format(R"({{ "$type": "AudioData", "AudioGroup": "@Audio/{0}", "Clip": "@Long", {1} }})", group, members));
        return Assets::Load<AudioData>("Audio/" + name);
    }

    static int PlayingCount() {
        return static_cast<int>(std::ranges::count_if(Scenes::FindComponents<AudioSource>(), &AudioSource::IsPlaying));
    }

    TestWorld world{{.Time = {.FrameLength = 0.05}, .Registrations = {RegisterTypes}}};
    // Declared after the world, since the service is created inside an object of that world.
    AudioService& audio = world.Add<Flow::Mono::AppMono>("App").ServiceManager().AddNewService<AudioService>(
        std::make_shared<ResourcesAudioProvider>(), std::make_shared<AudioModel>(), true);
};

TEST_F(Sounds, AreAdmittedByTheirRules) {
    const struct {
        const char* Members;
        int FramesBetween;
        bool StartsAgain;
    } cases[] = {
        {R"("Cooldown": 0, "MaxInstances": 0)", 0, false},
        {R"("Cooldown": 0, "MaxInstances": 0)", 1, true},
        {"", 1, false},
        {"", 3, true},
        {R"("LimitReachedRule": "Ignore")", 30, false},
        {R"("LimitReachedRule": "Ignore")", 42, true},
        {R"("LimitReachedRule": "Ignore", "MaxInstances": 2)", 3, true},
        {R"("LimitReachedRule": "Ignore", "Pitch": { "BaseValue": 2 })", 22, true},
    };
    // Stopping scaled time shows that cooldowns and clip lengths are measured in real time.
    Clock::SetTimeScale(0);
    int number = 0;
    for (const auto& [members, frames, startsAgain] : cases) {
        // A new name for each case keeps the cooldown and the instances of the former ones out of
        // it.
        AudioData* sound = Sound(Format("Case{0}", ++number), members);
        ASSERT_TRUE(audio.Play(sound));
        world.RunFrames(frames);
        EXPECT_EQ(audio.Play(sound) != nullptr, startsAgain) << members << " after " << frames;
    }
}

TEST_F(Sounds, ShorterThanAFrameDoNotBlockTheirKind) {
    ASSERT_TRUE(audio.Play("Button"));
    world.RunFrames();
    EXPECT_TRUE(audio.Play("Button"));
}

TEST_F(Sounds, ShorterThanAFrameStillReachTheSpeaker) {
    // Played from within the frame, the sound must not be counted as finished by that same frame.
    MainThread::Post([this] { audio.Play("Button"); });
    world.RunFrames();
    EXPECT_EQ(PlayingCount(), 1);
}

TEST_F(Sounds, AtTheLimitFadeTheOldestAndBeyondItTakeItsTrack) {
    AudioData* sound = Sound("Drum", R"("Cooldown": 0, "MaxInstances": 2, "FadeOutDuration": 0.5)");
    std::vector<AudioSource*> sources;
    for (int count = 0; count < 3; ++count) {
        sources.push_back(audio.Play(sound));
        world.RunFrames();
    }
    // The third play goes over the limit of two, so the oldest starts to fade: one frame of 0.05 s
    // out of 0.5 s takes off a tenth.
    EXPECT_NEAR(sources[0]->Volume(), 0.9f, 1e-4);
    EXPECT_EQ(sources[1]->Volume(), 1);

    // The fourth play finds the oldest still fading and takes over its track at full volume. The
    // second oldest begins to fade instead and is at one half after five frames.
    EXPECT_EQ(audio.Play(sound), sources[0]);
    world.RunFrames(5);
    EXPECT_EQ(sources[0]->Volume(), 1);
    EXPECT_NEAR(sources[1]->Volume(), 0.5f, 1e-4);
    EXPECT_EQ(sources[2]->Volume(), 1);

    // Eleven frames make 0.55 s, so the fade of 0.5 s is over and that track is free for another
    // sound.
    world.RunFrames(6);
    EXPECT_EQ(PlayingCount(), 2);
    EXPECT_EQ(audio.Play(Sound("Other")), sources[1]);
}

TEST_F(Sounds, MakeRoomInAFullGroup) {
    const AudioSource* first = audio.Play(Sound("First", "", "Groups/Solo"));
    const AudioSource* second = audio.Play(Sound("Second", "", "Groups/Solo"));
    // Room is made by fading the first sound out, which takes a little time; 0.15 s are enough.
    world.RunFrames(3);

    EXPECT_FALSE(first->IsPlaying());
    EXPECT_TRUE(second->IsPlaying());
    EXPECT_EQ(second->Group()->Name, "Solo");
}

TEST_F(Sounds, FadeInOnATrackThatWasUsedBefore) {
    audio.Play(Sound("First"));
    // Stopping with a fade of 0 frees the track at once, so the next sound may get one whose
    // volume was left at another value.
    audio.Stop("First", 0);
    const AudioSource* source = audio.Play(Sound("Swell", R"("FadeInDuration": 1)"));
    world.RunFrames(10);
    // Ten frames are 0.5 s of a fade that lasts 1 s.
    EXPECT_NEAR(source->Volume(), 0.5f, 1e-4);
}

TEST_F(Sounds, FadeNoLongerThanTheyLast) {
    AudioData* sound = Sound("Tone");
    const AudioSource* source = audio.Play(sound);
    world.RunFrames(30);
    // Only 0.5 s of the clip are left after 1.5 s, so the fade of 10 s is shortened to that, and
    // five frames bring it to one half.
    audio.Stop(sound, 10);
    world.RunFrames(5);
    EXPECT_NEAR(source->Volume(), 0.5f, 1e-3);
}

TEST_F(Sounds, PlayUnheardInAMutedGroupWhichIsRemembered) {
    audio.SetGroupMuted("SFX", true);
    const AudioSource* source = audio.Play(Sound("Swell", R"("FadeInDuration": 0.2, "Volume": { "BaseValue": 0.8 })"));
    world.RunFrames(2);
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->Volume(), 0);
    // The mute is stored under the name of the group, which is how the new service below knows of
    // it.
    EXPECT_EQ(Preferences::GetInt("SFX"), 1);
    EXPECT_TRUE(
        AudioService(std::make_shared<ResourcesAudioProvider>(), std::make_shared<AudioModel>()).IsGroupMuted("SFX"));

    audio.SetGroupMuted("SFX", false);
    // Only 0.1 s of the 0.2 s fade has passed, yet unmuting gives the full base volume at once,
    // without waiting for a frame.
    EXPECT_EQ(source->Volume(), 0.8f);
}

TEST_F(Sounds, ThatLoopKeepTheirPlaceAfterAFadeUntilTheyAreStopped) {
    AudioData* music = Sound("Tune", R"("Looping": true, "LimitReachedRule": "Ignore")", "Groups/Music");
    audio.Play(music);
    // Well beyond the 2 s of the clip, so only looping keeps it playing.
    world.Run(5);
    EXPECT_EQ(PlayingCount(), 1);

    audio.FadeOutGroup("Music");
    world.Run(1);
    EXPECT_EQ(PlayingCount(), 0);
    // Fading the group silences the music but does not end it: the silent loop still counts as the
    // one instance allowed, and Ignore refuses another. Only Stop gives up that place.
    EXPECT_FALSE(audio.Play(music));

    audio.Stop(music, 0);
    EXPECT_TRUE(audio.Play(music));
}

TEST_F(Sounds, ThatAreMissingAreLoggedAndAMissingGroupHasNoLimit) {
    world.ExpectError("The audio data Nothing could not be loaded.");
    world.ExpectError("The audio group Stray could not be loaded.");
    EXPECT_FALSE(audio.Play("Nothing"));

    Assets::AddFile("Audio/Stray.json", R"({ "$type": "AudioGroupData" })");
    EXPECT_FALSE(audio.Play(Sound("First", "", "Stray"))->Group());
    audio.Play(Sound("Second", "", "Stray"));
    world.Run(1);
    // In a group with room for one, the first sound would have been gone by now.
    EXPECT_EQ(PlayingCount(), 2);
}

TEST_F(Sounds, OfPickUpsClimbWhileTheyComeQuickly) {
    std::vector<int> indices;
    Assets::Load<AudioData>("Audio/PickUp")->OnSequentialClipIndexChangedEvent().Subscribe([&](int index) {
        indices.push_back(index);
    });

    std::string steps;
    // These are the waits after each play. 0.4 s still continues the climb, 0.6 s starts it again
    // at clip 1, and after the sixth clip the steps wrap around.
    for (const double pause : {0.4, 0.1, 0.6, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1, 0.1}) {
        steps += audio.Play("PickUp")->Clip()->Name().back();
        world.Run(pause);
    }
    EXPECT_EQ(steps, "1231234561");
    // The event tells the index of the next clip, counted from 0, so it runs one ahead of the
    // steps and gives 0 after the sixth.
    EXPECT_THAT(indices, testing::ElementsAre(1, 2, 3, 1, 2, 3, 4, 5, 0, 1));
}

TEST_F(Sounds, AreTriggeredByShowingAndByName) {
    Sound("Tone");
    Assets::AddFile("Bell.json", R"({ "Name": "Bell", "Components": [
        { "$type": "AudioTrigger", "AudioData": "@Audio/Tone", "PlayOnEnable": true }] })");
    SceneObject& bell = Assets::Load<Template>("Bell")->Instantiate();
    EXPECT_EQ(PlayingCount(), 1);
    // Operations are called by name, as a clip event or an authored call would do it.
    CallOperation(bell, {"StopSfx"});
    EXPECT_EQ(PlayingCount(), 0);

    AudioService::SetDebugLogs(true);
    CallOperation(bell, {"PlaySfxWithData", Sound("Chime")});
    EXPECT_EQ(PlayingCount(), 1);
    EXPECT_EQ(world.CountLogged("PlaySfxWithData - Name: `Chime`, GroupId: `SFX`"), 1);

    world.ExpectError("PlaySfxWithData was called but no AudioData was provided on object `Bell`");
    bell.GetComponent<AudioTrigger>()->PlaySfxWithData(nullptr);
}

TEST_F(Sounds, ThatShipAllPlayInTheirGroup) {
    const auto sounds = Assets::LoadAll<AudioData>("Audio");
    // Without this an empty folder would let the loop pass without checking anything.
    ASSERT_FALSE(sounds.empty());
    for (AudioData* sound : sounds) {
        const AudioSource* source = audio.Play(sound->Name());
        ASSERT_TRUE(source && source->IsPlaying()) << sound->Name();
        EXPECT_EQ(source->Group()->Name, sound->GroupId());
    }
}

TEST_F(Sounds, AreFoundInTheContentSystemUnderTheirEnding) {
    Content::MountedPacks content;
    content.Mount(Content::SamplePack::Files("WINTER"));
    CasAudioProvider provider(content.CAS);

    EXPECT_EQ(provider.TryLoadAudioData("Bell"), content.CAS.LoadAsset<AudioData>(Content::SamplePack::SoundPath));
    // The same name exists as a sound but not as a group, so the lookup must also respect the kind
    // of asset.
    EXPECT_EQ(provider.TryLoadAudioGroup("Bell"), nullptr);
    world.ExpectError("The audio group Bell could not be loaded.");
}

}  // namespace
}  // namespace Veskar::Framework::Audio
