/*
 * Tests message filters, first alone and combined, then on the filter list of a state in a running
 * stack.
 */
#include "framework/flow/FlowStack.h"
#include "tests/framework/flow/ProbeScreen.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow {
namespace {

using std::make_shared;

auto Matching(const char* pattern) {
    return make_shared<RegexFlowMessageFilter>(pattern);
}

TEST(FlowMessageFilters, Combine) {
    // Tried on "OpenShop", the bare word is found in the middle, while the anchored one fails
    // because the text starts with Open.
    const auto yes = Matching("Shop"), no = Matching("^Shop");
    const std::pair<std::shared_ptr<IFlowMessageFilter>, bool> cases[] = {
        {yes, true},
        {no, false},
        {make_shared<InputFlowMessageFilter>(), false},
        {make_shared<InputFlowMessageFilter>(yes, true), true},
        {make_shared<InputFlowMessageFilter>(no, true), false},
        {make_shared<ORLogicFlowMessageFilter>(no, yes), true},
        {make_shared<ANDLogicFlowMessageFilter>(yes, no), false},
        {make_shared<ANDLogicFlowMessageFilter>(yes, no, true), true},
        {make_shared<XORLogicFlowMessageFilter>(yes, yes), false},
        {make_shared<XORLogicFlowMessageFilter>(yes, yes, true), true},
        {make_shared<FlowMessageFilterList>(true), true},
    };
    for (const auto& entry : cases) {
        // The pointer difference is the row's index.
        EXPECT_EQ(entry.first->Filter(StringFlowMessage("OpenShop")), entry.second) << "case " << &entry - cases;
    }
    EXPECT_TRUE(InputFlowMessageFilter().Filter(InputFlowMessage(nullptr)));
}

TEST(FlowMessageFilters, KeepMessagesOutOfAState) {
    TestWorld world;
    FlowStack stack;
    const auto menu = make_shared<ProbeScreen>("Menu");
    stack.Push(menu);
    EXPECT_TRUE(menu->MessageFilterList().AddFilter("Tutorial", Matching("Play"), 0));
    // A taken key is refused and the first filter stays in force; were it replaced, "Shop" would
    // get through and "Play" would not.
    EXPECT_FALSE(menu->MessageFilterList().AddFilter("Tutorial", Matching("Shop"), 1));
    world.ExpectError("Filter with key Tutorial already exists");

    menu->Send("Shop");
    menu->Send("Play");
    // Removing the filter before Update does not bring "Shop" back, which shows that messages are
    // filtered as they are sent, not as they are processed.
    menu->MessageFilterList().RemoveFilter("Tutorial");
    menu->Send("Gear");
    stack.Update();
    EXPECT_THAT(menu->Processed, testing::ElementsAre("Play", "Gear"));
}

}  // namespace
}  // namespace Veskar::Framework::Flow
