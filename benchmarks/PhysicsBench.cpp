// One step of a packed horde that chases a circling hero: through the engine's components and frame, with all else
// that an arena holds, and as bare spheres in Bullet.

#include <deque>

#include <btBulletDynamicsCommon.h>

#include "benchmarks/Allocations.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/physics/ContactListener.h"
#include "engine/physics/Physics.h"
#include "engine/world/World.h"

namespace Orvane {
namespace {

// Packs enemies into a disc around the origin, has them chase a hero on a circular path and times
// one step after another. PhysicsHorde does so with the engine's components, whose OnPhysicsStep
// sets the course and whose contact callbacks count hits; shots, pick-ups and walls are there too.
// PhysicsHordeInBullet repeats the chase with bare rigid bodies. Both take their places from
// PlaceInHorde and PlaceOfHero, so the crowds start alike. Each runs some steps unmeasured first.
constexpr float k_enemyRadius = 0.4f, k_enemySpeed = 3, k_shotSpeed = 15;
constexpr int k_stepsOfFlight = 50;

/// Shoulder to shoulder in a disc, as the seeds of a sunflower.
Vector3 PlaceInHorde(int index) {
    // The root keeps the density even: each enemy has a circle of radius 0.44 to himself, and his
    // own of 0.4 fills 83 percent of it. Number 98 stands at 10 * 0.44 = 4.4 metres.
    const float distance = std::sqrt(static_cast<float>(index) + 2) * k_enemyRadius * 1.1f;
    return Vector3::FromXZ(Rotated({distance, 0}, static_cast<float>(index) * 137.508f));
}

// Half a degree per step on a circle of 8 metres: 720 steps for a round, about 0.07 metres each.
Vector3 PlaceOfHero(std::int64_t step) {
    return Vector3::FromXZ(Rotated({8, 0}, static_cast<float>(step) * 0.5f));
}

struct Hero : Component {
    LayerMask Enemies = LayerMask::Named({"Enemy"}), PickUps = LayerMask::Named({"Collectable"});

    void OnPhysicsStep() override {
        const Vector3 way = PlaceOfHero(Clock::StepNumber()) - GetTransform().Position();
        // The limit of 0.1 is above the 0.07 that his path needs, so he can catch up after
        // something has held him back.
        GetComponent<CapsuleMover>()->Move(ClampLength(way, 0.1f));
        std::array<Collider*, 50> near;
        // Both searches write to the same 50 places, and nothing reads them: it is the searching
        // that counts.
        Physics::CollidersInSphere(GetTransform().Position(), 1, Enemies, near);
        Physics::CollidersInSphere(GetTransform().Position(), 4, PickUps, near);
    }
};

struct Chaser : Component, IContactListener {
    Ref<Transform> Prey;
    Ref<Body> OwnBody;
    int Hits = 0;

    void OnPhysicsStep() override {
        const Vector3 heading = (Prey->Position() - GetTransform().Position()).Flat().Normalised();
        GetTransform().SetForward(heading);
        // Set anew in each step, so whatever a collision did to the velocity lasts no longer than
        // that.
        OwnBody->SetVelocity(heading * k_enemySpeed);
    }
    void OnContactEntered(Collider&) override { ++Hits; }
};

/// Pierces the horde for a second, goes back to its pool, and is fired again from somewhere else.
struct Shot : Component, IContactListener {
    Vector3 Velocity;
    float Range = 0;
    // Points to the sum that all shots share. It must be set before the first contact.
    std::int64_t* Hits = nullptr;
    // A random start spreads the returns: of 2,000 shots about 40 are fired again per step,
    // instead of all at once.
    int StepsLeft = Random::Range(0, k_stepsOfFlight);

    // Needs Range. The place is set before the object becomes active, so that it does not appear
    // where its last flight ended.
    void Fire() {
        GetTransform().SetPosition(Vector3::FromXZ(Random::InsideUnitCircle() * Range, 0.5f));
        Velocity = Vector3::FromXZ(Random::OnUnitCircle() * k_shotSpeed);
        GetObject().SetActive(true);
    }
    void OnPhysicsStep() override {
        GetTransform().Move(Velocity * Clock::StepLength);
        if (--StepsLeft > 0) return;
        StepsLeft = k_stepsOfFlight;
        // Off and on again within one step, so that physics has the work of a shot that leaves and
        // returns.
        GetObject().SetActive(false);
        Fire();
    }
    void OnContactEntered(Collider&) override { ++*Hits; }
};

SceneObject& AddObject(std::string_view layer, Vector3 position, float scale = 1) {
    SceneObject& object = SceneObject::Create("Thing");
    object.SetLayer(Layers::Find(layer));
    object.GetTransform().SetLocalPose(position, {}, Vector3::One() * scale);
    return object;
}

// The centre is raised so that the sphere rests on the ground rather than being half sunk into it.
void AddTrigger(SceneObject& object) {
    auto& collider = object.AddComponent<SphereCollider>();
    collider.SetTrigger(true);
    collider.SetCentre({0, 0.5f, 0});
}

void AddScenery(int props, int pickUps, float range) {
    const auto anywhere = [&] { return Vector3::FromXZ(Random::InsideUnitCircle() * range); };
    for (int i = 0; i < props; ++i) AddObject("Obstacle", anywhere(), 2).AddComponent<BoxCollider>();
    for (int i = 0; i < pickUps; ++i) AddTrigger(AddObject("Collectable", anywhere()));
    for (int side = 0; side < 4; ++side) {
        const Quaternion turn = Quaternion::Euler(0, 90.f * static_cast<float>(side), 0);
        // The turned offset puts one wall on each side of a square, and each is as long as the
        // side, 2 * range, so they close it off.
        SceneObject& wall = AddObject("Obstacle", turn * Vector3{0, 0, range});
        wall.GetTransform().SetRotation(turn);
        wall.AddComponent<BoxCollider>().SetSize({2 * range, 4, 1});
    }
}

void AddHorde(int count, Transform& prey) {
    for (int index = 0; index < count; ++index) {
        SceneObject& enemy = AddObject("Enemy", PlaceInHorde(index), 2 * k_enemyRadius);
        AddTrigger(enemy);
        Body& body = enemy.AddComponent<Body>();
        // Keeps the enemies at their height, so the chase stays flat.
        body.SetFrozenPosition({.Y = true});
        auto& chaser = enemy.AddComponent<Chaser>();
        chaser.Prey = prey;
        chaser.OwnBody = body;
    }
}

void AddShots(int count, float range, std::int64_t& hits) {
    for (int index = 0; index < count; ++index) {
        SceneObject& object = AddObject("PlayerShot", {}, 0.4f);
        AddTrigger(object);
        object.AddComponent<Body>().SetKinematic(true);
        auto& shot = object.AddComponent<Shot>();
        shot.Range = range;
        shot.Hits = &hits;
        // Last, since it uses the range and activates the object.
        shot.Fire();
    }
}

/// For every 100 enemies there are 20 shots, 30 pick-ups and a rock.
void PhysicsHorde(benchmark::State& state) {
    const int count = static_cast<int>(state.range());
    // The place after the last enemy gives the radius of the disc: about 4.4 metres for 100, 14
    // for 1,000 and 44 for 10,000.
    const float radius = PlaceInHorde(count).Length();
    // Declared before the world, so that it outlives the shots that point to it.
    std::int64_t hits = 0;

    World world({.Time = {.FrameLength = Clock::StepLength}});
    SceneObject& hero = AddObject("Player", PlaceOfHero(0));
    hero.AddComponent<CapsuleMover>().SetCentre({0, 1, 0});
    hero.AddComponent<Hero>();
    AddScenery(count / 100, count * 3 / 10, radius + 5);
    AddHorde(count, hero.GetTransform());
    AddShots(count / 5, radius, hits);
    for (int step = 0; step < 300; ++step) world.RunFrame();

    // Drops the hits of the 300 steps in which the crowd closed up.
    hits = 0;
    {
        const AllocationCounter allocations(state);
        for (auto _ : state) world.RunFrame();
    }
    state.counters["hits"] = {static_cast<double>(hits), benchmark::Counter::kAvgIterations};
}
BENCHMARK(PhysicsHorde)->Arg(100)->Arg(1'000)->Arg(10'000)->Unit(benchmark::kMillisecond);

/// The enemies alone: no shots, scenery, objects or callbacks.
void PhysicsHordeInBullet(benchmark::State& state) {
    // One shape for all bodies. It is declared before them and so outlives them.
    btSphereShape sphere(k_enemyRadius);
    // A deque, because the world keeps the address of each body and a growing vector would move
    // them.
    std::deque<btRigidBody> bodies;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world(&dispatcher, &broadphase, &solver, &configuration);
    world.setGravity({0, 0, 0});

    for (int index = 0; index < state.range(); ++index) {
        const Vector3 place = PlaceInHorde(index);
        // Mass 1, no motion state and no inertia given, so the spheres do not spin.
        btRigidBody& body = bodies.emplace_back(1, nullptr, &sphere);
        body.setWorldTransform(btTransform(btQuaternion::getIdentity(), {place.x, 0, place.z}));
        body.setLinearFactor({1, 0, 1});
        body.setFriction(0);
        // Bullet lets slow bodies fall asleep, which would make a jammed crowd look cheaper than
        // it is.
        body.setActivationState(DISABLE_DEACTIVATION);
        world.addRigidBody(&body);
    }

    int steps = 0;
    const auto step = [&] {
        const Vector3 hero = PlaceOfHero(++steps);
        for (btRigidBody& body : bodies) {
            btVector3 way = btVector3(hero.x, 0, hero.z) - body.getWorldTransform().getOrigin();
            // Unlike normalize, safeNormalize copes with a body exactly at the hero's place, where
            // the way has no length.
            body.setLinearVelocity(way.safeNormalize() * k_enemySpeed);
        }
        // With 0 substeps Bullet makes a single step of exactly this length, without splitting or
        // interpolating.
        world.stepSimulation(Clock::StepLength, 0);
    };
    while (steps < 30) step();  // until the crowd has closed up
    for (auto _ : state) step();
}
BENCHMARK(PhysicsHordeInBullet)
    ->Name("horde_yardstick_bullet")
    ->Arg(10'000)
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Orvane
