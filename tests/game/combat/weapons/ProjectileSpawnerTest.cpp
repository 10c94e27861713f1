#include "engine/base/Errors.h"
#include "engine/base/Maths.h"
#include "game/combat/weapons/spawning/ProjectileOrigin.h"
#include "game/combat/weapons/spawning/ProjectileSpawner.h"
#include "game/common/utils/ChildTransform.h"
#include "tests/game/combat/weapons/FiringRange.h"

namespace Veskar::Mirel::Game {
namespace {

MATCHER_P(IsAt, position, "") {
    const Vector3 actual = arg->GetTransform().Position();
    *result_listener << "it is at " << actual.x << ", " << actual.y << ", " << actual.z;
    return (actual - position).Length() < 0.001f;
}

float HeadingOf(const Projectile* shot) {
    return DeltaAngle(0, shot->GetTransform().Rotation().EulerAngles().y);
}

/// The actor stands at x = 10 and faces along x. His muzzle is two metres ahead; his torso looks backwards.
struct ProjectileSpawning : testing::Test, FiringRange {
    ProjectileSpawning() {
        Actor.GetTransform().SetLocalPose({10, 0, 0}, Quaternion::Euler(0, 90, 0), Vector3::One());
        Gun.AddChild("Muzzle").AddComponent<ProjectileOrigin>().GetTransform().SetLocalPosition({0, 1, 2});
        Torso.AddComponent<ChildTransform>().GetTransform().SetLocalRotation(Quaternion::Euler(0, 180, 0));
    }

    WeaponData& Load(const std::string& members) {
        WeaponData& data = Design(members);
        Arm(data);
        return data;
    }

    void Arm(WeaponData& data) {
        Finders.emplace(data, Actor.GetTransform(), View);
        Spawner.emplace(Pools, data, *Finders, Actor.GetTransform(), Gun.GetTransform());
        Finders->StartAfresh();
    }

    Projectile* Fire() { return Spawner->Spawn(); }

    SceneObject& Gun = Actor.AddChild("Gun");
    SceneObject& Torso = Actor.AddChild("Torso");
    std::optional<Weapon::UtilsController> Finders;
    std::optional<ProjectileSpawner> Spawner;
};

TEST_F(ProjectileSpawning, EachModePlacesItsShot) {
    const struct {
        std::string Spawn;
        Vector3 Position;
        float Heading;
    } cases[] = {
        {R"("DefaultSpawnData")", {10, 0, 0}, 90},
        {R"("OriginSpawnData", "PositionOffset": [1, 2, 3])", {13, 2, -1}, 0},
        {R"("OriginSpawnData", "IsTransformProjectileBased": true, "IsBasedOnCharacterTransform": true)",
         {12, 1, 0},
         0},
        {R"("OriginSpawnData", "IsBasedOnCharacterTransform": true, "PositionOffset": [0, 0, 1])", {9, 0, 0}, -90},
        {R"("OriginSpawnData", "IsBasedOnCharacterTransform": true, "IsRotationIndependent": true)", {10, 0, 0}, 0},
        {R"("SplitSpawnData", "Splits": 1, "PositionOffset": [0, 0, 3])", {11, 0, 3}, 90},
        {R"("SplitSpawnData", "Splits": 0, "IsTransformProjectileBased": true)", {13, 1, 0}, 90},
        {R"("SpreadSpawnData", "MinAngle": [0, 30, 0], "MaxAngle": [0, 30, 0], "PositionOffset": [0, 5, 0])",
         {10, 5, 0},
         120},
        {R"("SpreadSpawnData", "MinAngle": [0, -90, 0], "MaxAngle": [0, -90, 0], "PositionOffset": [0, 5, 0],
            "IsOffsetLocal": true)",
         {10, 0, 1},
         0},
    };
    for (const auto& [spawn, position, heading] : cases) {
        SCOPED_TRACE(spawn);
        Load(R"("Spawn": {"$type": )" + spawn + "}");
        const Projectile* shot = Fire();
        EXPECT_THAT(shot, IsAt(position));
        EXPECT_NEAR(HeadingOf(shot), heading, 0.01);
        EXPECT_TRUE(shot->GetObject().IsActive());
    }
}

TEST_F(ProjectileSpawning, SplitsAreTakenInTurnAndStartOverWhenTheirNumberChanges) {
    WeaponData& data = Load(R"("Spawn": {"$type": "SplitSpawnData", "Splits": 3, "MinAngle": -30, "MaxAngle": 30})");
    for (const float turn : {20, 0, -20, 20}) EXPECT_NEAR(HeadingOf(Fire()), 90 + turn, 0.01);

    static_cast<Weapons::Data::Spawn::SplitSpawnData&>(*data.Spawn).Splits = 4;
    for (const float turn : {30, 15, 0, -15, 30}) EXPECT_NEAR(HeadingOf(Fire()), 90 + turn, 0.01);
}

TEST_F(ProjectileSpawning, AFanStartsAtItsHolderWhenTheTargetIsBehindTheMuzzle) {
    AddDummy({11, 0, 0});
    const std::string fan = R"("Spawn": {"$type": "SpreadSpawnData", "IsTransformProjectileBased": true, )";

    Load(fan + R"("SpawnTarget": {"$type": "RandomTargetData"}})");
    EXPECT_THAT(Fire(), IsAt(Vector3{10, 0, 0}));
    Load(fan + R"("SpawnTarget": {"$type": "NoTargetData"}})");
    EXPECT_THAT(Fire(), IsAt(Vector3{12, 1, 0}));
}

TEST_F(ProjectileSpawning, AShotThatIsDroppedOnATargetNeedsOne) {
    Target& dummy = AddDummy({3, 0, 4});
    Load(R"("Spawn": {"$type": "RandomSpawnData", "Offset": [0, 2, 0]})");
    EXPECT_THAT(Fire(), IsAt(Vector3{3, 2, 4}));

    Targets.Remove(dummy);
    EXPECT_EQ(Fire(), nullptr);
    EXPECT_EQ(Pools.CountInUse(), 1);
}

TEST_F(ProjectileSpawning, AShotRidesOnTheChildItNamesIfThereIsOne) {
    Load(R"("Hierarchy": {"IsChild": true})");
    EXPECT_EQ(Fire()->GetObject().Parent(), &Actor);
    Load(R"("Hierarchy": {"IsChild": true, "ParentName": "Gun/Muzzle"})");
    EXPECT_EQ(Fire()->GetObject().Parent(), &Gun.Child(0));
    EXPECT_THAT(Fire(), IsAt(Vector3{10, 0, 0}));
    Load(R"("Hierarchy": {"IsChild": true, "ParentName": "Tail"})");
    EXPECT_FALSE(Fire()->GetObject().IsWithin(Actor));
}

TEST_F(ProjectileSpawning, NoShotIsLostToDataThatNothingFits) {
    const std::function<void(WeaponData&)> faults[] = {
        [](WeaponData& data) { data.Direction = std::make_unique<Weapon::SweepData>(); },
        [](WeaponData& data) { data.Direction->Target.reset(); },
        [](WeaponData& data) { data.Spawn = std::make_unique<Weapons::Data::Spawn::RandomAroundSpawnData>(); },
    };
    for (const auto& spoil : faults) {
        WeaponData& data = Design();
        spoil(data);
        Arm(data);
        EXPECT_THROW(Fire(), ArgumentOutOfRangeError);
        EXPECT_EQ(Pools.CountInUse(), 0);
    }

    Load("");
    Pools.IsExhausted = true;
    EXPECT_EQ(Fire(), nullptr);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
