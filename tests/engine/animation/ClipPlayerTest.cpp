#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Timeline.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "tests/engine/animation/AnimationWorld.h"

namespace Orvane {
namespace {

class Clips : public AnimationWorld {
protected:
    Clips() {
        AddClip("Rise", R"("Tracks": [{ "Property": "Puppet.Amount", "Keys": [[0, 1], [1, 11]] }], "Events": [
            { "Time": 0, "Operation": "Say", "Text": "a" }, { "Time": 1, "Operation": "Say", "Text": "c" },
            { "Time": 0.5, "Operation": "Say", "Text": "b" }])");
        AddClip("High", R"("Length": 1, "Tracks": [{ "Property": "Puppet.Amount", "Keys": [[0, 100]] }])");
        AddClip("Blink", R"("Events": [{ "Operation": "Say", "Text": "!" }])");
    }

    ClipPlayer& SpawnPlayer(const std::string& more = "") {
        return *Spawn(R"({ "$type": "ClipPlayer", "Clips": ["@Test/Rise", "@Test/High", "@Test/Blink"])" + more + "}")
                    .GetComponent<ClipPlayer>();
    }
};

TEST_F(Clips, MoveEveryKindOfProperty) {
    Assets::AddFile("Test/Up.json", R"({ "$type": "Sprite" })");
    Assets::AddFile("Test/Down.json", R"({ "$type": "Sprite" })");
    AddClip("All", R"("Tracks": [
        { "Property": "Position", "Keys": [[0, [0, 0, 0]], [2, [2, 4, 6]]] },
        { "Property": "Scale", "Ease": "In", "Keys": [[0, 1], [2, 5]] },
        { "Path": "Arm", "Property": "Position.y", "Keys": [[0, 0], [2, 8, "Out"]] },
        { "Path": "Arm", "Property": "Rotation.x", "Keys": [[0, 0], [2, 60]] },
        { "Path": "Arm", "Property": "Rotation.z", "Keys": [[0, 0], [2, -40]] },
        { "Path": "Arm", "Property": "Active", "Keys": [[0, true], [0.9, false], [1.1, true]] },
        { "Property": "Puppet.Count", "Keys": [[0, 0], [2, 14]] },
        { "Property": "Puppet.Paint", "Keys": [[0, "#FF0000"], [2, "#0000FF00"]] },
        { "Property": "Puppet.Offset.y", "Keys": [[0, 0], [2, 6]] },
        { "Property": "Puppet.Temper", "Keys": [[0, "Cross"], [2, "Calm"]] },
        { "Property": "Puppet.Width", "Keys": [[0, 8]] },
        { "Property": "Puppet.Enabled", "Keys": [[0, false]] },
        { "Property": "Material.FlashAmount", "Keys": [[0, 0], [2, 1]] },
        { "Property": "SpriteRenderer.Sprite", "Keys": [[0, "@Test/Up"], [1, "@Test/Down"], [2, "@Test/Up"]] }])");
    SceneObject& doll = Spawn(R"({ "$type": "SpriteRenderer" })");

    Assets::Load<AnimationClip>("Test/All")->ShowPose(doll, 1);

    SceneObject& arm = doll.Child(0);
    EXPECT_EQ(doll.GetTransform().LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_EQ(doll.GetTransform().LocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(arm.GetTransform().LocalPosition(), (Vector3{1, 6, 3}));
    EXPECT_EQ(arm.GetTransform().LocalRotation(), Quaternion::Euler(30, 0, -20));
    EXPECT_FALSE(arm.IsActiveSelf());
    EXPECT_EQ(puppet->Count, 7);
    EXPECT_EQ(puppet->Paint, (Colour{0.5f, 0, 0.5f, 0.5f}));
    EXPECT_EQ(puppet->Offset, (Vector2{0, 3}));
    EXPECT_EQ(puppet->Temper, Puppet::Mood::Cross);
    EXPECT_EQ(puppet->Width, 8);
    EXPECT_FALSE(puppet->IsEnabled());
    EXPECT_EQ(doll.GetComponent<SpriteRenderer>()->Sprite, Assets::Load<Sprite>("Test/Down"));
    EXPECT_EQ(doll.GetComponent<SpriteRenderer>()->SharedMaterial()->FlashAmount, 0.5f);
    EXPECT_EQ(Material::Default(Shader::Sprite).FlashAmount, 0);
}

TEST_F(Clips, TurnAboutOneAxisPastTheUpright) {
    AddClip("Tumble", R"("Tracks": [{ "Property": "Rotation.x", "Keys": [[0, 0], [1, 200]] }])");
    ClipPlayer& player = SpawnPlayer(R"(, "DefaultClip": "@Test/Tumble", "PlayOnShow": true)");
    world.RunFrames(10);
    EXPECT_EQ(player.GetTransform().LocalRotation(), Quaternion::Euler(200, 0, 0));
}

TEST_F(Clips, WarnOnceOfWhatTheyCannotFindAndPlayTheRest) {
    AddClip("Odd", R"("Tracks": [{ "Path": "Leg", "Property": "Scale", "Keys": [[0, 1]] },
        { "Property": "Puppet.Amuont", "Keys": [[0, 1]] }, { "Property": "Scale", "Keys": [] },
        { "Path": "Arm", "Property": "Scale", "Keys": [[0, 1], [1, 2]] },
        { "Property": "Puppet.Amount", "Keys": [[0, 0], [1, 1]] }])");
    world.ExpectWarning("to animate");
    ClipPlayer& player = SpawnPlayer(R"(, "DefaultClip": "@Test/Odd", "PlayOnShow": true)");
    player.GetObject().DestroyChildren();
    world.RunFrames(5);

    EXPECT_EQ(world.CountLogged("no \"Leg\""), 1);
    EXPECT_EQ(world.CountLogged("no \"Puppet.Amuont\""), 1);
    EXPECT_NEAR(puppet->Amount, 0.5f, 1e-4);
}

TEST_F(Clips, ShowTheirFirstPoseAtOnceAndSendEachEventOnce) {
    ClipPlayer& player = SpawnPlayer();
    EXPECT_FALSE(player.Play("Unknown"));
    EXPECT_TRUE(player.Play("Rise"));
    EXPECT_EQ(puppet->Amount, 1);

    world.RunFrames(6);
    EXPECT_NEAR(puppet->Amount, 7, 1e-4);
    EXPECT_EQ(puppet->Said, "ab");

    world.RunFrames(10);
    EXPECT_EQ(puppet->Amount, 11);
    EXPECT_EQ(puppet->Said, "abc");
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Clips, AtTheirEndCountAsStoppedFromTheNextFrameAlsoWhilePaused) {
    Clock::SetTimeScale(0);
    for (const char* name : {"High", "Blink"}) {
        ClipPlayer& player = SpawnPlayer();
        player.Play(name);
        player.CurrentState()->SetNormalisedTime(1);

        world.RunFrames();
        EXPECT_TRUE(player.IsPlaying(name)) << "still at the end of the frame that found it over";
        world.RunFrames();
        EXPECT_FALSE(player.IsPlaying());
    }
    EXPECT_EQ(puppet->Said, "!");
}

TEST_F(Clips, RepeatWithTheirEvents) {
    const struct {
        const char* Wrap;
        float Amount;
        const char* Said;
    } cases[] = {{"Loop", 3, "abab"}, {"PingPong", 7, "abb"}};
    for (const auto& [wrap, amount, said] : cases) {
        AddClip(wrap, Format(R"("Wrap": "{0}", )", wrap) + R"(
            "Tracks": [{ "Property": "Puppet.Amount", "Keys": [[0, 0], [1, 10]] }],
            "Events": [{ "Operation": "Say", "Text": "a" }, { "Time": 0.85, "Operation": "Say", "Text": "b" }])");
        SpawnPlayer(Format(R"(, "DefaultClip": "@Test/{0}")", wrap)).Play();
        world.RunFrames(13);
        EXPECT_NEAR(puppet->Amount, amount, 1e-4) << wrap;
        world.RunFrames(6);
        EXPECT_EQ(puppet->Said, said) << wrap;
    }
}

TEST_F(Clips, CrossFadeFromThePresentPose) {
    ClipPlayer& player = SpawnPlayer();
    puppet->Amount = 20;
    player.CrossFade("High", 0.4f);

    world.RunFrames();
    EXPECT_NEAR(puppet->Amount, 40, 1e-3);
}

TEST_F(Clips, PlayBackwards) {
    ClipPlayer& player = SpawnPlayer();
    player.FindState("Rise")->Speed = -2;
    player.Play("Rise");
    EXPECT_EQ(puppet->Amount, 11);
    world.RunFrames(7);
    EXPECT_EQ(puppet->Amount, 1);
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Clips, GiveWayToWhatTheirOwnEventStarts) {
    ClipPlayer& player = SpawnPlayer();
    puppet->OnSaid.Subscribe([&] { player.Play("High"); });
    player.FindState("Rise")->Speed = 100;
    player.Play("Rise");

    world.RunFrames(3);
    EXPECT_EQ(puppet->Said, "a");
    EXPECT_TRUE(player.IsPlaying("High"));
}

TEST_F(Clips, HoldWhileDisabledAndStopWhenHidden) {
    ClipPlayer& player = SpawnPlayer();
    player.Play("Rise");
    player.SetEnabled(false);
    world.RunFrames(3);
    player.SetEnabled(true);
    world.RunFrames(2);
    EXPECT_NEAR(puppet->Amount, 3, 1e-4);

    player.GetObject().SetActive(false);
    player.GetObject().SetActive(true);
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(Clips, TimelineSendsItsSignalsWhileTheGameIsPaused) {
    Timeline& timeline = *Spawn(R"({ "$type": "Timeline", "Length": 2, "UsesUnscaledTime": true,
        "Tracks": [{ "Property": "Puppet.Amount", "Keys": [[0, 4], [2, 6]] }],
        "Events": [{ "Time": 2, "Operation": "Say", "Text": "b" }, { "Operation": "Say", "Text": "a" }] })")
                              .GetComponent<Timeline>();
    timeline.SetTime(1);
    timeline.ShowNow();
    EXPECT_EQ(puppet->Amount, 5);

    Clock::SetTimeScale(0);
    timeline.Stop();
    timeline.Play();
    world.RunFrames(19);
    EXPECT_EQ(puppet->Said, "a");
    world.RunFrames(2);
    EXPECT_EQ(puppet->Said, "ab");
    EXPECT_EQ(timeline.Time(), timeline.Duration());
    EXPECT_FALSE(timeline.IsPlaying());
}

}  // namespace
}  // namespace Orvane
