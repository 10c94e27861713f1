#include "game/common/toasts/ToastTrigger.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(ToastTrigger, RaisesTheEventOfEachKindAndNoneForOthers) {
    TestWorld world;
    ToastTrigger trigger;
    std::vector<const ToastData*> sequence, objective;
    trigger.OnSequenceToastTriggered.Subscribe(&trigger, [&](const ToastData& it) { sequence.push_back(&it); });
    trigger.OnObjectiveToastTriggered.Subscribe(&trigger, [&](const ToastData& it) { objective.push_back(&it); });

    SequenceToastData wave, fallen;
    ObjectiveToastData reward;
    ToastData other;
    for (const ToastData* toast : std::vector<const ToastData*>{&wave, &reward, &other, nullptr})
        trigger.ShowToast(toast);
    ToastDestroyObserver(trigger, &fallen).OnNext({});
    ToastDestroyObserver(trigger, nullptr).OnNext({});

    EXPECT_THAT(sequence, testing::ElementsAre(&wave, &fallen));
    EXPECT_THAT(objective, testing::ElementsAre(&reward));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
