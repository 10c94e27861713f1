/*
 * Tests a junction state that picks the next feature from a service and pushes its screen. Each
 * time that screen is popped the junction is on top again, and the next Update chooses anew, until
 * the exit feature takes the junction itself away.
 */
#include "framework/flow/FlowStack.h"
#include "framework/flow/features/FlowFeatures.h"
#include "tests/framework/flow/ProbeScreen.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow::FlowFeatures {
namespace {

struct Prompt : FlowStateFeatureBase {
    Prompt(std::string title, int rank) : Title(std::move(title)), Rank(rank) {}

    int Priority() const override { return Rank; }
    FlowStackOperationType OperationType() const override { return FlowStackOperationType::Push; }
    std::shared_ptr<FlowState> GetOrCreateFeatureFlowState() override { return std::make_shared<ProbeScreen>(Title); }

    std::string Title;
    int Rank;
};

struct Prompts : FlowFeatureServiceBase {
    void RebuildFeatures() override {
        // Clearing first keeps a second rebuild from doubling the prompts, and adding them out of
        // order leaves the sorting to the queue: 3, 2, 1.
        _featureQueue->Clear();
        _featureQueue->Add(std::make_shared<Prompt>("Notifications", 1));
        _featureQueue->Add(std::make_shared<Prompt>("Terms", 3));
        _featureQueue->Add(std::make_shared<Prompt>("Tracking", 2));
        // Kept apart from the queue, and used once nothing is left there: its pop empties the
        // stack.
        _exitFeature = std::make_shared<PopFlowFeature>(0);
    }
};

TEST(FeatureJunction, ShowsFeaturesByPriorityAndThenLeaves) {
    TestWorld world;
    FlowStack stack;
    const auto prompts = std::make_shared<Prompts>();
    prompts->RebuildFeatures();
    stack.Push(std::make_shared<FSFeatureJunction>(prompts));
    EXPECT_EQ(stack.Top()->Name(), "FSFeatureJunction");

    for (const char* title : {"Terms", "Tracking", "Notifications"}) {
        stack.Update();
        EXPECT_EQ(stack.Top()->Name(), title);
        stack.Pop();
    }
    stack.Update();
    EXPECT_EQ(stack.Top(), nullptr);
}

TEST(FeatureJunction, ComplainsOnceWhenThereIsNowhereToGo) {
    TestWorld world;
    FlowStack stack;
    // RebuildFeatures is not called here, so the junction finds neither a feature nor an exit;
    // five frames must still give one complaint, not five.
    stack.Push(std::make_shared<FSFeatureJunction>(std::make_shared<Prompts>()));
    for (int frame = 0; frame < 5; ++frame) stack.Update();
    world.ExpectError("Stuck in active state");
    EXPECT_EQ(world.CountLogged("Stuck in active state"), 1);
}

}  // namespace
}  // namespace Veskar::Framework::Flow::FlowFeatures
