#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "tests/game/arena/squad/SquadWorld.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

struct Beacons : SquadWorld {
    Beacons() {
        SquadZoneSpawner::OnSquadObtained().Subscribe(this, [this](const auto& kinds) { Offers.push_back(kinds); });
    }

    void StandAt(float x, float seconds) {
        MoveHero({x, 0, 0});
        RunSeconds(seconds);
    }

    std::vector<std::vector<TrooperData*>> Offers;
};

TEST_F(Beacons, EachKindCompletesAfterAnUnbrokenStay) {
    Begin({{"BurnerBeacon", 6}, {"StowawayBeacon", 12}, {"ChoiceBeacon", 18}});
    StandAt(6, 1.4f);
    StandAt(0, 0.1f);
    StandAt(6, 1.4f);
    EXPECT_FALSE(Crew->HasUsedUpBeacon());
    RunSeconds(0.2f);
    EXPECT_TRUE(Crew->Contains(Kind("Burner")));
    EXPECT_TRUE(Crew->HasUsedUpBeacon());

    StandAt(12, 1.6f);
    StandAt(18, 5);
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 2);
    EXPECT_THAT(Offers, testing::ElementsAre(testing::SizeIs(3)));
    EXPECT_THAT(LyingDrops(), testing::IsEmpty());
}

TEST_F(Beacons, OnlyTheHeroCallsAndTheLastTrooperClearsThem) {
    Begin({{"BurnerBeacon", -3}, {"ChoiceBeacon", 12}});
    Crew->SetTroopersCapacity(3);
    EXPECT_FALSE(Crew->IsMaxAmountOfSquadBeaconsSpawned());
    Land("Scavenger");  // his slot lies in the first ring
    RunSeconds(2);
    EXPECT_EQ(LyingDrops().size(), 2u);
    EXPECT_TRUE(Crew->IsMaxAmountOfSquadBeaconsSpawned());

    Call("Medic");
    Call("Fragger");
    EXPECT_THAT(LyingDrops(), testing::IsEmpty());
}

TEST_F(Beacons, OneThatIsTakenFromUnderTheHeroComesBackIdle) {
    Begin({{"BurnerBeacon", 6}});
    DroppableController* beacon = LyingDrops().at(0);
    StandAt(6, 1);
    EXPECT_TRUE(beacon->GetObject().FindChild("BeaconRing")->IsActive());
    Crew->DisableBeacons();
    auto* data = Assets::Load<DropData>("Data/Drops/BurnerBeacon");
    while (beacon->IsFree()) ASSERT_TRUE(Combat->GetDropSpawner().Spawn(data, {30, 0, 0}));

    EXPECT_FALSE(beacon->GetObject().FindChild("BeaconRing")->IsActive());
    RunSeconds(3);
    EXPECT_EQ(Crew->GetCurrentSquadCount(), 0);
}

TEST_F(Beacons, AnEmptyChoiceIsNotOffered) {
    for (auto& [kind, state] : Squad) state = std::make_shared<SquadMemberUpgradeState>();
    Begin({{"ChoiceBeacon", 6}});
    StandAt(6, 2);
    EXPECT_TRUE(Crew->HasUsedUpBeacon());
    EXPECT_THAT(Offers, testing::IsEmpty());
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
