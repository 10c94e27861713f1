#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleProbe.h"
#include "engine/render/ParticleSystem.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

struct ParticleSystemTest : testing::Test {
    TestWorld World;
    ParticleSystem& Sparks = World.Add<ParticleSystem>("Sparks");

    std::size_t Count() const { return Sparks.Particles().size(); }
};

TEST_F(ParticleSystemTest, EmitsByRateAndBurstsForItsDurationAndThenDiesOut) {
    Sparks.Rate = 10;
    Sparks.Bursts = {{0, {5}}, {0.5f, {3}}};
    Sparks.Lifetime = {2};
    World.RunFrames();
    EXPECT_EQ(Count(), 5u);
    World.Run(1.5);
    EXPECT_NEAR(Count(), 18, 1);
    EXPECT_FALSE(Sparks.IsEmitting());
    EXPECT_TRUE(Sparks.IsPlaying());
    World.Run(2);
    EXPECT_FALSE(Sparks.IsPlaying());
}

TEST_F(ParticleSystemTest, LoopsUpToItsMaximumAndStandsStillWithTheGame) {
    Sparks.Loop = true;
    Sparks.Duration = 0.1f;
    Sparks.Bursts = {{0, {2}}};
    Sparks.Lifetime = {9};
    Sparks.MaxParticles = 11;
    World.Run(0.35);
    EXPECT_EQ(Count(), 8u);

    Clock::SetTimeScale(0);
    World.Run(1);
    EXPECT_EQ(Count(), 8u);
    Clock::SetTimeScale(1);
    World.Run(1);
    EXPECT_EQ(Count(), 11u);
}

TEST_F(ParticleSystemTest, AbsurdNumbersMakeNoEndlessWork) {
    Sparks.Stop();
    Sparks.Loop = true;
    Sparks.Delay = -1e30f;
    Sparks.Rate = 2e9f;
    Sparks.MaxParticles = 2'000'000'000;
    Sparks.Play();
    World.RunFrames();
    EXPECT_EQ(Count(), 100'000u);
}

TEST_F(ParticleSystemTest, StoppingReachesChildrenOnRequestAndLivesCanBeCutShort) {
    auto& smoke = Sparks.GetObject().AddChild("Smoke").AddComponent<ParticleSystem>();
    Sparks.Emit(3);
    smoke.Emit(3);
    Sparks.Stop(WithChildren::No);
    EXPECT_TRUE(smoke.IsEmitting());

    for (Particle& particle : Sparks.Particles()) particle.RemainingLifetime = 0.1f;
    World.Run(0.2);
    EXPECT_EQ(Count(), 0u);
    EXPECT_EQ(smoke.Particles().size(), 3u);
    Sparks.Stop(WithChildren::Yes, StopBehaviour::StopEmittingAndClear);
    EXPECT_FALSE(smoke.IsPlaying());
}

TEST_F(ParticleSystemTest, APooledEffectStartsAfreshWhereItIsShown) {
    Sparks.Bursts = {{0, {4}}};
    World.Run(0.5);
    Sparks.GetObject().SetActive(false);
    Sparks.GetObject().SetActive(true);
    Sparks.GetTransform().SetPosition({7, 0, 0});
    Sparks.Play();
    World.RunFrames();
    ASSERT_EQ(Count(), 4u);
    EXPECT_EQ(Sparks.Particles()[0].Position, (Vector3{7, 0, 0}));
}

TEST_F(ParticleSystemTest, AProbeReportsParticlesInsideTheChosenCollidersOnly) {
    auto& chosen = World.Add<SphereCollider>("Chosen");
    World.Add<SphereCollider>("Other").GetTransform().SetPosition({3, 0, 0});
    auto& probe = Sparks.GetObject().AddComponent<ParticleProbe>();
    probe.IsConcerned = [&](const Collider& collider) { return &collider == &chosen; };
    ParticleReport report;
    probe.OnReport.Subscribe(&probe, [&](const ParticleReport& latest) { report = latest; });

    Sparks.Emit(3);
    Sparks.Particles()[0].Position = {3, 0, 0};
    Sparks.Particles()[2].Position = {0.6f, 0, 0};
    World.RunSteps();
    ASSERT_EQ(report.Inside.size(), 1u);
    EXPECT_EQ(report.Inside[0].Particle, 1);
    EXPECT_EQ(report.Inside[0].Collider.Get(), &chosen);
    EXPECT_EQ(report.OutsideCount, 2);
}

TEST_F(ParticleSystemTest, SpreadsAreAuthoredAsANumberOrTwo) {
    Assets::AddFile("Puff.json", R"({"Name": "Puff", "Components": [
        {"$type": "ParticleSystem", "Lifetime": 0.25, "StartSpeed": [3, 5], "Bursts": [{"Count": 7}]}]})");
    const auto* puff = Assets::Load<ParticleSystem>("Puff");
    ASSERT_NE(puff, nullptr);
    EXPECT_EQ(puff->Lifetime.Max, 0.25f);
    EXPECT_TRUE(puff->Lifetime.IsConstant());
    EXPECT_EQ(puff->StartSpeed.Min, 3);
    EXPECT_EQ(puff->StartSpeed.Max, 5);
    EXPECT_EQ(puff->Bursts.at(0).Count.Max, 7);
}

TEST(TrailRenderer, ReachesBackAsFarAsItsSecondsAndNoFurtherThanAClear) {
    TestWorld world;
    auto& trail = world.Add<TrailRenderer>("Shot");
    trail.Seconds = 0.5f;
    trail.StartWidth = trail.EndWidth = 0;
    for (int frame = 0; frame < 120; ++frame) {
        trail.GetTransform().Move({0.25f, 0, 0});
        world.RunFrames();
    }
    EXPECT_NEAR(trail.WorldBounds().Size().x, 7.5f, 0.3f);
    trail.Clear();
    EXPECT_EQ(trail.WorldBounds().Size().x, 0);
}

}  // namespace
}  // namespace Orvane
