/*
 * Tests the waiting for content from the inside out: a single gate, the gater that holds one,
 * moves between the nodes of TownMap, and finally the search for nodes by path and route. The
 * tests push gates forward themselves with ProgressGate, UpdateGate or UpdateActiveGate and let
 * the world run in between. Callbacks write into a list that is compared as a whole, so an event
 * that is missing, repeated or out of order fails the test. The fixture Moves shares one world and
 * one such list, Told, among the tests of navigation.
 */
#include "content/delivery/ContentGater.h"
#include "tests/content/delivery/DeliveryWorld.h"

namespace Veskar::Framework::Content {
namespace {

TEST(ContentGate, TellsWhyTheCatalogueIsLateAndOpensOnceItsPacksAreThere) {
    PlaceWith place({"A"});
    DeliveryWorld world(place);
    const auto gate = std::make_shared<ContentGate>("Gate", Needing("A"), world);
    std::vector<std::string> told;
    gate->OnGateStateChanged.Subscribe([&] { told.push_back("state"); });
    gate->OnDependencyResolved.Subscribe([&] { told.push_back("resolved"); });
    gate->OnGateOpened.Subscribe([&] { told.push_back("opened"); });
    // The world has not started, so there is no catalogue yet. Nothing changes by this call, and
    // so nothing may be told.
    gate->ProgressGate();
    EXPECT_EQ(gate->Status().CatalogState, CatalogAvailabilityState::Uninitialized);
    EXPECT_THAT(told, IsEmpty());

    world.Start();
    world.Run(5);
    gate->ProgressGate();
    EXPECT_EQ(gate->Status().CatalogState, CatalogAvailabilityState::Available);
    EXPECT_EQ(gate->Status().CatalogManifestKey, "1.0");
    // The pack is known now but has not been asked for: progressing a gate doesn't fetch anything,
    // which is why the test downloads the pack itself.
    EXPECT_EQ(gate->Status().GetMostPessimisticAvailabilityState(), AvailabilityState::NotRequested);

    world.Downloader.TryDownloadPack(Named("A"));
    world.Settle();
    gate->ProgressGate();
    // The call is repeated on purpose. The list must still end with a single "opened".
    gate->ProgressGate();
    EXPECT_THAT(told, ElementsAre("state", "resolved", "state", "opened"));
    EXPECT_EQ(gate->Progress(), 1);
}

TEST(ContentGate, MayBeDroppedOrCancelledInsideItsOwnEvent) {
    PlaceWith place({"A"});
    DeliveryWorld world(place);
    world.Start();

    // The place has no pack that fits NOTHING, so there is nothing to wait for and one
    // ProgressGate goes through all the stages.
    auto gate = std::make_shared<ContentGate>("Gate", Needing("NOTHING"), world);
    const std::weak_ptr watched = gate;
    bool livedToOpen = false;
    // Drops the last owner while ProgressGate is still running. The gate has to keep itself alive
    // until that call ends, and no longer, which the weak pointer checks from outside.
    gate->OnGateStateChanged.Subscribe([&] { gate = nullptr; });
    gate->OnGateOpened.Subscribe([&] { livedToOpen = !watched.expired(); });
    gate->ProgressGate();
    EXPECT_TRUE(livedToOpen);
    EXPECT_TRUE(watched.expired());

    gate = std::make_shared<ContentGate>("Gate", Needing("NOTHING"), world);
    // The cancelling falls between resolving and opening, and it must win over the opening that
    // would follow in the same call.
    gate->OnDependencyResolved.Subscribe([](ContentGate& it) { it.Cancel(); });
    gate->ProgressGate();
    EXPECT_EQ(gate->State(), ContentGateState::Cancelled);
}

TEST(ContentGater, BumpsOnceInItsLifeAndEvenBeforeTheCatalogue) {
    PlaceWith place({"A", "B"});
    DeliveryWorld world(place);
    ContentGater gater(world);
    gater.Init("Early", Needing("A"), true);
    // The bump counts as made at once, though there is no catalogue to apply it to. The priority
    // of 1 below shows that it was not lost.
    EXPECT_TRUE(gater.Bumped());
    world.Start();
    // The comma operator updates the gate on every round and lets only Resolved decide.
    EXPECT_TRUE(world.RunUntil([&] { return gater.UpdateGate(), gater.Resolved(); }));
    EXPECT_EQ(world.PackPriorities.TryGetPackPriority(Named("A")), 1);

    // A second Init doesn't renew the bump. Nobody else asks for B, so its gate stays unresolved
    // until the time is up.
    gater.Init("Again", Needing("B"), true);
    EXPECT_FALSE(world.RunUntil([&] { return gater.UpdateGate(), gater.Resolved(); }, 1));
}

struct Moves : testing::Test {
    ContentMove Watched(bool bypassRoutes = false) {
        return {.BypassRoutes = bypassRoutes,
                .OnSuccess = [this](const std::string& path) { Told.push_back("at " + path); },
                .OnFailure = [this](const std::string& path) { Told.push_back("not at " + path); }};
    }
    // True means only that no gate is active any more, whether it opened or was cancelled; Told
    // shows which. False means the gate was still there when the time ran out.
    bool GateEnds() {
        return World.RunUntil([&] { return World.Gating.UpdateActiveGate(), !World.Gating.GateIsActive(); }, 60);
    }

    // World is built from Place, and Navigation refers into World, so these three must stay in
    // this order.
    PlaceWith Place{"TOWN", "SHOP", "ARENA"};
    DeliveryWorld World{Place};
    ContentNavigationService& Navigation = World.Navigation;
    std::vector<std::string> Told;
};

TEST_F(Moves, WaitForTheirContentAndFetchThatOfTheNeighbours) {
    World.Start();
    // The first move has to bypass the routes, because there is no current node from which one
    // could lead.
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Town", Watched(true)));
    EXPECT_FALSE(Navigation.AttemptMoveToNode("Arena", Watched(true)));
    World.ExpectError("Can't set Arena as active gate while gate Town is still active");
    // An accepted move is not yet an arrival: the current node changes only when the gate has
    // opened.
    EXPECT_EQ(Navigation.CurrentNode(), nullptr);

    ASSERT_TRUE(GateEnds());
    EXPECT_THAT(Told, ElementsAre("at Town"));
    EXPECT_TRUE(World.IsMounted("TOWN"));
    EXPECT_EQ(World.Priorities.GetDependencyPriority("Town_Entry"), 1);
    // Arena is reached by a route from Town, so its content is wanted too, but below the 1 of the
    // place itself.
    EXPECT_EQ(World.Priorities.GetDependencyPriority("Arena_Entry"), 0.8f);

    World.Settle();
    // Settle has let the neighbours' packs arrive, so the next move must pass without a bump. From
    // here on any bump fails the test.
    World.Gating.OnGateBumped.Subscribe([] { ADD_FAILURE() << "The content is there"; });
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Shop", Watched()));
    EXPECT_EQ(Navigation.CurrentNodePath(), "Town/Shop");
    EXPECT_FALSE(World.Gating.GateIsActive());
    EXPECT_EQ(World.Priorities.GetDependencyPriority("Town_Entry"), 0);
}

TEST_F(Moves, CanBeRetriedOrCancelled) {
    World.AllowAnyLog();
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Arena", Watched(true)));
    EXPECT_TRUE(World.Gating.CanCancelActiveGate());
    World.Gating.RetryGate();
    World.Gating.CancelGate();
    // The second cancelling finds no gate and must not report the failure again.
    World.Gating.CancelGate();
    EXPECT_THAT(Told, ElementsAre("not at Arena"));

    World.Start();
    // Three broken requests are enough for the download to fail, and the gate then stays in place
    // with an error that names the pack. They are used up by the time of RetryGate, so the next
    // attempt gets through.
    World.Server->Spoil("GET", "/files/*", Faults::HangUpBefore(), 3);
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Town", Watched(true)));
    ASSERT_FALSE(GateEnds());
    EXPECT_THAT(World.Gating.ActiveGate()->Status().GetErrorInformation()[ContentDownloadErrorType::DownloadFailure],
                ElementsAre(Named("TOWN")));
    World.Gating.RetryGate();
    EXPECT_TRUE(GateEnds());
    EXPECT_EQ(Navigation.CurrentNodePath(), "Town");
}

TEST_F(Moves, EndOnceWhateverTheirCallbacksDo) {
    World.Start();
    // With its pack already mounted, the move to Town succeeds inside AttemptMoveToNode, and the
    // callback cancels in the midst of it.
    World.Want("TOWN", 1);
    World.Settle();

    // As a screen would that cancels its gate whenever it closes.
    ContentMove move = Watched(true);
    const auto andCancel = [this](const MoveSuccessDelegate& tell) {
        // The old callback is captured by value. The result is assigned back to the same member,
        // so a reference would end up calling itself.
        return [this, tell](const std::string& path) {
            tell(path);
            // The limit ends the recursion if cancelling should ever call back again, so that the
            // fault shows as a wrong list and not as a stack overflow.
            if (Told.size() < 9) World.Gating.CancelGate();
        };
    };
    move.OnSuccess = andCancel(move.OnSuccess);
    move.OnFailure = andCancel(move.OnFailure);
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Town", move));
    ASSERT_TRUE(Navigation.AttemptMoveToNode("Arena", move));
    World.Gating.CancelGate();
    EXPECT_THAT(Told, ElementsAre("at Town", "not at Arena"));

    move.OnSuccess = [](const std::string&) { throw Error("A careless screen"); };
    // The exception reaches the caller, but the gate must be gone by then, or it would block every
    // later move.
    EXPECT_THROW(Navigation.AttemptMoveToNode("Town", move), Error);
    EXPECT_FALSE(World.Gating.GateIsActive());
}

TEST_F(Moves, AreRefusedWithoutWhatTheyNeed) {
    EXPECT_FALSE(Navigation.AttemptMoveToNode("Town", Watched()));
    World.ExpectError("Can't move to node at Town because it couldn't be found or a route doesn't exist");

    ContentNavigationService ungated(World.Map, nullptr, World.Priorities);
    EXPECT_FALSE(ungated.AttemptMoveToNode("Town", Watched(true)));
    World.ExpectError("because there is no gating system");
    EXPECT_TRUE(ungated.AttemptMoveToNode("Town/Shop", {.BypassRoutes = true, .BypassGating = true}));
    EXPECT_EQ(ungated.CurrentNode(), &World.Map.Shop);
    // A move that is refused at once is reported by the return value alone; OnFailure is not
    // called for it.
    EXPECT_THAT(Told, IsEmpty());
}

TEST(ContentNavigationNode, IsFoundByPathAndReachedByRoute) {
    TownMap map;
    EXPECT_EQ(NavigationUtils::GetNodeWithPath(&map.Arena, "Town/Shop"), &map.Shop);
    // A leading slash searches below the given node. Without one the path starts at the root,
    // whichever node is passed.
    EXPECT_EQ(NavigationUtils::GetNodeWithPath(&map.Town, "/Shop"), &map.Shop);
    for (const char* path : {"Shop", "Town/", "Town/X/Shop", "/Town"})
        EXPECT_EQ(NavigationUtils::GetNodeWithPath(&map.Town, path), nullptr) << path;
    // A second route to the same node is refused.
    EXPECT_FALSE(map.Town.AddRoute(&map.Shop));
    // One request is Shop's own and the other is Town's: entering a node also needs what its
    // ancestors need.
    EXPECT_EQ(map.Shop.GetEntryDependencies().RequestCount(), 2);

    ContentNavigationIterator place;
    EXPECT_FALSE(place.MoveToNode(&map.Arena, nullptr, false));
    EXPECT_TRUE(place.MoveToNode(&map.Town, nullptr, false));
    // The iterator stands at Town, so /Shop is found below it. From Shop no route leads on to
    // Arena.
    EXPECT_TRUE(place.MoveToNode("/Shop", nullptr, false));
    EXPECT_FALSE(place.MoveToNode("Arena", nullptr, false));
}

}  // namespace
}  // namespace Veskar::Framework::Content
