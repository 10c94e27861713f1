#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/CapsuleMover.h"
#include "game/arena/ground/ChunkControllerBuilder.h"
#include "game/arena/ground/RandomChunkController.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

constexpr float k_gapToPassThrough = 2;

bool IsClear(const Chunk& chunk, Vector3 point, float radius) {
    for (const Collider* prop : chunk.GetObject().GetComponentsInChildren<Collider>())
        if (Distance(prop->ClosestPoint(point), point) < radius) return false;
    return true;
}

TEST(ShippedGround, SlotsHaveRoomAndPropsLeaveAWayBetweenThem) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    int checked = 0;
    for (const std::string& path : Assets::PathsBelow("Prefabs/Chunks")) {
        Chunk* chunk = Assets::Load<Template>(path)->GetComponent<Chunk>();
        if (!chunk) continue;
        SCOPED_TRACE(path);
        ++checked;

        for (const auto& slot : chunk->SquadSpawnSlots()) EXPECT_TRUE(IsClear(*chunk, chunk->PositionOf(*slot), 1.5f));
        for (const auto& slot : chunk->ActionSlots()) EXPECT_TRUE(IsClear(*chunk, chunk->PositionOf(*slot), 2.5f));

        const std::vector<Collider*> solids = chunk->GetObject().GetComponentsInChildren<Collider>();
        for (const Collider* prop : chunk->GetObject().GetComponentsInChildren<CapsuleCollider>()) {
            for (const Collider* other : solids) {
                if (other == prop) continue;
                const Vector3 facing = other->ClosestPoint(prop->GetTransform().Position());
                EXPECT_GE(Distance(prop->ClosestPoint(facing), facing), k_gapToPassThrough) << prop->Name();
            }
        }
    }
    EXPECT_GT(checked, 0);
}

TEST(ShippedGround, TheHeroStartsOnFreeGround) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    Transform& hero = SceneObject::Create("Hero").GetTransform();
    for (const auto* data : Assets::LoadAll<IChunkControllerData>("Data/Ground")) {
        const std::string& name = data->Name();
        const SceneObject& ground = ChunkControllerBuilder(&hero, nullptr).Build(data).GetObject();
        world.RunFrames();

        EXPECT_GT(ground.ChildCount(), 0) << name;
        for (const Chunk* chunk : ground.GetComponentsInChildren<Chunk>()) EXPECT_TRUE(IsClear(*chunk, {}, 5)) << name;
    }
}

TEST(ShippedGround, WallsKeepTheHeroIn) {
    const std::pair<std::string, Vector2> reaches[] = {
        {"MudPit", {20, 28}}, {"Marsh", {30, 36}}, {"Channel", {6, 1900}}};
    for (const auto& [name, reach] : reaches) {
        TestWorld world({.Registrations = {RegisterAllTypes}});
        auto& hero = world.Add<CapsuleMover>("Hero");
        hero.GetObject().SetLayer(Layers::Find("Player"));
        hero.SetCentre({0, 1, 0});
        hero.SetTrigger(true);
        ChunkControllerBuilder(&hero.GetTransform(), nullptr)
            .Build(Assets::Load<IChunkControllerData>("Data/Ground/" + name));

        // Sliding along the walls takes him into every corner.
        for (const Vector3 step : {Vector3{1, 0, 1}, {-1, 0, 1}, {-1, 0, -1}, {1, 0, -1}}) {
            for (int count = 0; count < 1000; ++count) {
                world.RunSteps();
                hero.Move(step * 0.1f);
            }
            const Vector3 place = Abs(hero.GetTransform().Position());
            EXPECT_NEAR(place.x, reach.x - hero.Radius(), 0.2f) << name;
            EXPECT_LT(place.z, reach.y) << name;
        }
    }
}

TEST(ShippedGround, TheSeaFloorHasNoHolesInViewOfARunningHero) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    Transform& hero = SceneObject::Create("Hero").GetTransform();
    const auto* data = Assets::Load<RandomChunkControllerData>("Data/Ground/SeaFloor");
    const SceneObject& ground = ChunkControllerBuilder(&hero, nullptr).Build(data).GetObject();
    const Vector3 chunkSize{data->ChunkData->ChunkWidth, 1, data->ChunkData->ChunkHeight};
    const auto isCovered = [&](Vector3 point) {
        return std::ranges::any_of(ground.Children(), [&](const SceneObject* chunk) {
            return Bounds::FromSize(chunk->GetTransform().Position(), chunkSize).Contains(point);
        });
    };

    // The tallest screen and the widest, with room for marks and props that reach over from a chunk out of view.
    const Vector3 viewCorners[] = {{9, 0, 21},  {-9, 0, 21},  {9, 0, -21},  {-9, 0, -21},
                                   {15, 0, 11}, {-15, 0, 11}, {15, 0, -11}, {-15, 0, -11}};
    for (int frame = 0; frame < 3000; ++frame) {
        hero.Move(Quaternion::Euler(0, frame * 0.12f, 0) * Vector3::Forward() * 0.3f);
        world.RunFrames();
        for (const Vector3 corner : viewCorners) ASSERT_TRUE(isCovered(hero.Position() + corner)) << frame;
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::ChunkSystem
