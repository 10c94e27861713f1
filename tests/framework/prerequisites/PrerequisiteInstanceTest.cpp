/*
 * Tests how instances of conditions learn that something may have changed. A service links each
 * condition to a linkup, which later calls a delegate with that condition. The instance or list
 * behind the delegate then evaluates again and reports its progress. The small types here stand in
 * for the real ones and keep their state open, so that the tests can flip a condition and fire the
 * callbacks by hand.
 */
#include "framework/prerequisites/PrerequisiteCallbackService.h"
#include "framework/prerequisites/PrerequisiteInstance.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Prerequisites {
namespace {

struct Switch : IPrerequisite {
    bool IsMet(const PrerequisitePackage*) override { return IsOn; }
    bool IsOn = false;
};

// Holds its progress as a number and is met at exactly 1. It follows its condition on Evaluate and
// not before, so a flipped switch goes unnoticed until then.
struct Goal : PrerequisiteInstanceBase {
    using PrerequisiteInstanceBase::PrerequisiteInstanceBase;
    bool Met() const override { return _progress == 1; }
    float Progress() const override { return _progress; }
    void SetMet(bool met) override { SetProgress(met); }
    void SetProgress(float progress) override { _progress = progress; }
    void Evaluate() override { SetMet(Prerequisite().IsMet()); }

    float _progress = 0;
};

// A list of two goals, each with a switch of its own that the test can reach through Levers.
struct Quest : PrerequisiteInstanceListBase {
    explicit Quest(CallbackResponseModeEnum mode) : PrerequisiteInstanceListBase("Quest", mode) {
        for (auto& lever : Levers) {
            lever = std::make_shared<Switch>();
            AddPrerequisiteInstance(std::make_shared<Goal>(lever));
        }
    }

    bool Met() const override { return _progress == 1; }
    float Progress() const override { return _progress; }
    void SetMet(bool) override {}
    void SetProgress(float progress) override { _progress = progress; }
    // Takes the mean of the goals' progress: one met out of two gives 0.5. With false the goals
    // are not asked again and their last results are used.
    void Evaluate(bool evaluatePrerequisites) override {
        float sum = 0;
        for (const auto& goal : _prerequisites) {
            if (evaluatePrerequisites) goal->Evaluate();
            sum += goal->Progress();
        }
        SetProgress(sum / _prerequisites.size());
        InvokeProgressChangedEvent();
    }

    std::shared_ptr<Switch> Levers[2];
    float _progress = 0;
};

struct Linkup : IPrerequisiteCallbackLinkup {
    explicit Linkup(std::size_t room) : Room(room) {}
    // Refuses once Room links are held, which makes the service turn to its fallback.
    bool LinkPrerequisiteCallbacks(IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) override {
        if (Links.size() == Room) return false;
        Links.push_back({&prerequisite, callback});
        return true;
    }
    bool UnlinkPrerequisiteCallbacks(IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) override {
        // Both condition and delegate must match, so other listeners to the same condition keep
        // their links.
        return std::erase(Links, PrerequisiteDelegatePair{&prerequisite, callback}) > 0;
    }
    void CallBack() const {
        // Delegates must not link or unlink here, since that would change the vector during the
        // loop.
        for (const auto& link : Links) link.Delegate(*link.Prerequisite);
    }

    std::size_t Room;
    std::vector<PrerequisiteDelegatePair> Links;
};

struct Service : PrerequisiteCallbackServiceBase {
    Service() {
        // The linkups below already exist at this point, because member initialisers run before
        // the constructor's body.
        _typeLinkups[typeid(Switch)] = ForSwitches;
        _evaluatedLinkup = Fallback;
    }

    std::shared_ptr<Linkup> ForSwitches = std::make_shared<Linkup>(1);
    std::shared_ptr<Linkup> Fallback = std::make_shared<Linkup>(9);
};

using enum Quest::CallbackResponseModeEnum;

TEST(PrerequisiteInstanceList, IsCalledBackOneConditionAtATimeUntilItIsUnregistered) {
    TestWorld world;
    Service service;
    Quest quest(EvaluateOneAndCheckAll);
    std::vector<float> heard;
    quest.ProgressChangedEvent.Subscribe([&](auto&, bool, float progress) { heard.push_back(progress); });
    PrerequisiteCallbackUtils::RegisterPrerequisiteInstanceListWithCallbackService(quest, service);

    // The linkup for switches has room for one: the second went to the fallback.
    for (const auto& lever : quest.Levers) lever->IsOn = true;
    // Both levers are on, but this call concerns the first alone. The second goal has not been
    // evaluated yet and still counts as 0, hence 0.5 before 1.
    service.ForSwitches->CallBack();
    service.Fallback->CallBack();
    EXPECT_THAT(heard, testing::ElementsAre(0.5f, 1.f));

    // A goal that follows the same condition for itself stays registered.
    Goal goal(quest.Levers[1]);
    // With the linkup for switches full, this link goes to the fallback too, next to the quest's
    // link for the same lever.
    PrerequisiteCallbackUtils::RegisterPrerequisiteInstanceWithCallbackService(goal, service);
    PrerequisiteCallbackUtils::UnregisterPrerequisiteInstanceListWithCallbackService(quest, service);
    service.ForSwitches->CallBack();
    service.Fallback->CallBack();
    // The quest is no longer told of anything, while the goal still hears from the fallback.
    EXPECT_EQ(heard.size(), 2u);
    EXPECT_TRUE(goal.Met());
}

TEST(PrerequisiteInstanceList, AStrangersCallbackCountsOnlyWhereAllAreEvaluated) {
    TestWorld world;
    Switch stranger;
    Quest one(EvaluateOneAndCheckAll), all(EvaluateAll);
    // One lever of each quest is on, so an evaluation of its goal would show in the progress.
    one.Levers[0]->IsOn = all.Levers[0]->IsOn = true;

    world.ExpectError("Got Evaluation Callback for prerequisite that doesn't have an instance in the list");
    world.ExpectError("EvaluationCallback called with non-matching prerequisite");
    one.EvaluationCallback(stranger);
    one.GetPrerequisiteInstance(0).EvaluationCallback(stranger);
    // In this mode it does not matter which condition called: both goals are evaluated, and one of
    // two is met.
    all.EvaluationCallback(stranger);
    EXPECT_FALSE(one.GetPrerequisiteInstance(0).Met());
    EXPECT_EQ(all.Progress(), 0.5f);
}

}  // namespace
}  // namespace Veskar::Framework::Prerequisites
