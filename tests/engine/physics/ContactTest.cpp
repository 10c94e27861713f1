/*
 * Checks when contacts begin and end, who is told and in what order, and what the direct queries
 * and collider bounds return. Objects come from Playground, whose Witness components write each
 * contact into one shared diary; NewsAfterStep runs a step and empties that diary, so each
 * expectation covers only what happened since the last reading. Most cases rest on zones and shots
 * being spheres of radius 0.5, which touch when their centres are less than 1 apart.
 */
#include "engine/physics/Physics.h"
#include "tests/engine/physics/Playground.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using Witness = Playground::Witness;

TEST(Contacts, AreToldOnceToBothSidesAndOnlyInAStep) {
    Playground world;
    // A disabled Witness is still told: "Zone+Shot" is expected below all the same.
    world.AddZone("Zone").GetComponent<Witness>()->SetEnabled(false);
    SceneObject& shot = world.AddShot("Shot", {0.9f, 0, 0});
    EXPECT_THAT(world.News(), IsEmpty());
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Zone+Shot", "Shot+Zone"));
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());

    // The centres are now 1.27 apart, more than the two radii together.
    shot.GetTransform().SetPosition({0.9f, 0.9f, 0});
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Zone-Shot", "Shot-Zone"));
    // A sphere grows by its largest scale, so stretching z alone gives radius 4 and reaches the
    // zone again.
    shot.GetTransform().SetLocalScale({1, 1, 8});
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Zone+Shot", "Shot+Zone"));
}

TEST(Contacts, NeedATriggerABodyAndLayersThatMeet) {
    Playground world;
    Physics::SetLayersMeet(0, 5, false);
    world.AddWall({}, {1, 1, 1});
    SceneObject& thing = world.AddZone("Thing");
    // The zone is a trigger inside the wall, but neither of the two has a body yet.
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());

    thing.AddComponent<Body>().SetKinematic(true);
    thing.GetComponent<Collider>()->SetTrigger(false);
    // Now there is a body but no trigger, which is not enough either.
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());

    thing.GetComponent<Collider>()->SetTrigger(true);
    thing.SetLayer(5);
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());

    thing.SetLayer(6);
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Wall+Thing", "Thing+Wall"));
    // Losing the body ends the contact although nothing has moved, and both sides hear of it.
    thing.GetComponent<Body>()->RemoveFromObject();
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Wall-Thing", "Thing-Wall"));
}

TEST(Contacts, AShotForOneHitThatMeetsTwoEnemiesHitsOne) {
    Playground world;
    SceneObject& shot = world.AddShot("Shot");
    world.AddZone("First", {-0.6f, 0, 0});
    world.AddZone("Second", {0.6f, 0, 0});
    // Both zones overlap the shot, 0.6 away on either side. Hiding the shot from within its first
    // contact must drop the second one, while the zone already hit still gets its half of the
    // news.
    shot.GetComponent<Witness>()->WhenEntered = [&](Collider&) { shot.SetActive(false); };

    EXPECT_THAT(world.NewsAfterStep(), ElementsAre("Shot+First", "First+Shot"));
    // Only the zone is told of the end, since the shot is inactive by then.
    EXPECT_THAT(world.NewsAfterStep(), ElementsAre("First-Shot"));
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());
}

TEST(Contacts, BeginAnewForWhatIsShownAgainInsideSomething) {
    Playground world;
    world.AddZone("Zone");
    SceneObject& shot = world.AddShot("Shot");
    world.NewsAfterStep();

    // Hiding and showing between two steps leaves the overlap as it was, yet the old contact has
    // to end before the new one begins. The shot does not hear of that end itself.
    for (int life = 0; life < 3; ++life) {
        shot.SetActive(false);
        shot.SetActive(true);
        const auto news = world.NewsAfterStep();
        EXPECT_THAT(news, UnorderedElementsAre("Zone-Shot", "Zone+Shot", "Shot+Zone"));
        EXPECT_EQ(news.at(0), "Zone-Shot");
    }
    // With only the collider switched off the object stays active, so here both sides are told.
    shot.GetComponent<Collider>()->SetEnabled(false);
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Zone-Shot", "Shot-Zone"));
}

TEST(Contacts, EndBeforeADestroyedObjectGoesEvenWithoutAStep) {
    Playground world;
    SceneObject& shot = world.AddShot("Shot");
    SceneObject& zone = world.AddZone("Zone", {0.8f, 0, 0});
    world.AddShot("Next", {1.6f, 0, 0});
    world.NewsAfterStep();

    // The leaving object must still have its components when the other side is told. Destroying
    // the zone from inside this call sets off a second round, in which Next hears that the zone is
    // gone.
    zone.GetComponent<Witness>()->WhenLeft = [&](Collider& other) {
        EXPECT_NE(other.GetComponent<Body>(), nullptr);
        zone.Destroy();
    };
    // At time scale 0 no step runs, so the news below can only come from the destruction itself.
    Clock::SetTimeScale(0);
    shot.Destroy();
    world.RunFrames();
    EXPECT_THAT(world.News(), ElementsAre("Zone-Shot", "Next-Zone"));

    Clock::SetTimeScale(1);
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());
}

TEST(Contacts, GoOnAfterAListenerHasThrown) {
    Playground world;
    // The Witness writes to the diary before it calls WhenEntered, so the entry is there despite
    // the throw; the zone's entry shows that the telling went on.
    world.AddShot("Shot").GetComponent<Witness>()->WhenEntered = [](Collider&) { throw std::runtime_error("Dud"); };
    world.AddZone("Zone");
    world.ExpectError("Dud");
    EXPECT_THAT(world.NewsAfterStep(), ElementsAre("Shot+Zone", "Zone+Shot"));
}

TEST(Contacts, OfAChildComeFromTheBodyAboveItInTheSameStep) {
    Playground world;
    Body& body = world.AddEnemy("Enemy");
    SceneObject& horn = world.AddZone("Horn", {0, 0, 0.7f});
    horn.SetParent(&body.GetObject());
    world.AddZone("Zone", {0, 0, 1.75f});
    // Horn and enemy overlap at 0.7 apart but share one body, so they make no contact. Horn and
    // zone are 1.05 apart.
    EXPECT_THAT(world.NewsAfterStep(), IsEmpty());

    // One step of 0.02 seconds carries the enemy 0.1 forward and the horn with it, which leaves
    // 0.95 to the zone.
    body.SetVelocity({0, 0, 5});
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Horn+Zone", "Zone+Horn"));
    // Without its parent the horn has no body. Its contact with the bodiless zone ends, and the
    // enemy becomes a stranger that it can touch.
    horn.SetParent(nullptr);
    EXPECT_THAT(world.NewsAfterStep(), UnorderedElementsAre("Horn-Zone", "Zone-Horn", "Horn+Enemy", "Enemy+Horn"));
}

TEST(Queries, FindWhatIsShownOnTheirLayersWithoutWaitingForAStep) {
    Playground world;
    SceneObject &near = world.AddZone("Near", {2.4f, 0, 0}), &wall = world.AddWall({0, 0, 40}, {1, 1, 78});
    world.AddZone("Above", {0, 2.6f, 0});
    wall.SetLayer(3);
    Collider *nearCollider = near.GetComponent<Collider>(), *wallCollider = wall.GetComponent<Collider>();

    // Near begins at 2.4 - 0.5 = 1.9 and is found; Above begins at 2.1 and is not. The long wall
    // begins at z = 1, though its centre is 40 away.
    EXPECT_THAT(Physics::CollidersInSphere({}, 2), UnorderedElementsAre(nearCollider, wallCollider));
    EXPECT_THAT(Physics::CollidersInSphere({}, 2, LayerMask::Of(3)), ElementsAre(wallCollider));
    std::array<Collider*, 2> two;
    // Three colliders are in reach, but the count stops at the size of the buffer.
    EXPECT_EQ(Physics::CollidersInSphere({}, 9, LayerMask::All(), two), 2);

    near.SetActive(false);
    EXPECT_THAT(Physics::CollidersInSphere({}, 2), ElementsAre(wallCollider));
    EXPECT_EQ(Physics::AllColliders().size(), 2u);
    // A hidden collider still answers for its own shape.
    EXPECT_EQ(nearCollider->ClosestPoint({}), (Vector3{1.9f, 0, 0}));
}

TEST(Colliders, FollowTheScaleAndTurnOfTheirObject) {
    Playground world;
    SceneObject& object = world.AddObject("Log", {10, 0, 0});
    object.GetTransform().SetLocalScale({-2, 1, 3});
    object.GetTransform().SetRotation(Quaternion::Euler(0, 90, 0));
    auto& capsule = object.AddComponent<CapsuleCollider>();
    capsule.SetAxis(CapsuleAxis::Z);
    capsule.SetCentre({0, 0, 1});

    // The centre offset 1 is scaled by 3 and turned from z to x, giving 10 + 3 = 13. The sign of
    // the scale -2 does not matter: it widens the radius from 0.5 to 1.
    EXPECT_EQ(capsule.WorldBounds(), (Bounds{{13, 0, 0}, {3, 1, 1}}));
    EXPECT_EQ(object.AddComponent<BoxCollider>().WorldBounds().Size(), (Vector3{3, 1, 2}));
    EXPECT_EQ(object.AddComponent<SphereCollider>().WorldBounds().Size(), (Vector3{3, 3, 3}));
}

}  // namespace
}  // namespace Orvane
