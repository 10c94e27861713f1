/*
 * Runs the autoplay controller frame by frame and checks how it starts, times out, skips, clears
 * and reports tasks. The first fixture queues tasks and notes each start and result, in order, in
 * one list that the tests compare. The second builds on it: it writes a task list, starts an
 * automated run with it and reads the report once the run is over. Tasks begin only when the world
 * runs, so a test can still fill in a task it has already queued.
 */
#include <filesystem>
#include <fstream>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/JsonValue.h"
#include "qa/autoplay/AutoplayControllerBase.h"
#include "qa/autoplay/GeneralTasks.h"
#include "qa/autoplay/TaskPlayerDebugView.h"
#include "qa/autoplay/Types.h"
#include "tests/support/Files.h"
#include "tests/support/UiWorld.h"

namespace Veskar::AutoplayFramework {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

struct EndlessTask : AutoplayTask {
    // Grows each time the routine is resumed, so a count that stands still shows that the routine
    // was stopped.
    int Steps = 0;

    Routine Execute() override {
        for (;; ++Steps) co_yield Wait::EndOfFrame();
    }
    std::string GetDescription() const override { return "Never ends"; }
};

class Autoplay : public testing::Test {
protected:
    Autoplay() {
        controller.OnAutoplayTaskStart.Subscribe([this] { told.push_back("Start"); });
        // A result is noted by its name, so one list shows both the order of events and how each
        // task ended.
        controller.OnAutoplayTaskComplete.Subscribe(
            [this](IAutoplayTask&, AutoplayTaskResult result) { told.push_back(ToText(result)); });
    }

    template <class T>
    std::shared_ptr<T> Queue(float timeout = 0) {
        const auto task = std::make_shared<T>();
        task->SetTimeout(timeout);
        controller.AddTask(task);
        return task;
    }

    UiWorld world{{.Registrations = {RegisterTypes}}};
    AutoplayControllerBase& controller = AutoplayControllerBase::Create<AutoplayControllerBase>();
    std::vector<std::string> told;
};

TEST_F(Autoplay, StartsOneTaskAFrameAndNeverTwoAtOnce) {
    Queue<LogAutoplayTask>()->Message = "First";
    Queue<DelayTask>()->Delay = 1;
    Queue<LogAutoplayTask>()->Message = "Last";

    world.RunFrames();
    // A task that finishes in its very first step reports its result before its start, hence the
    // order. The delay has to wait for the next frame.
    EXPECT_THAT(told, ElementsAre("Complete", "Start"));
    world.Run(0.9);
    EXPECT_THAT(told, ElementsAre("Complete", "Start", "Start"));
    EXPECT_EQ(world.CountLogged("Last"), 0);
    // About 1.1 seconds in all, which is past the delay of 1, so the last task gets its turn.
    world.Run(0.2);
    EXPECT_EQ(world.CountLogged("Last"), 1);
}

TEST_F(Autoplay, TimesOutInScaledTimeAndStopsTheRoutine) {
    const auto task = Queue<EndlessTask>(2);
    Clock::SetTimeScale(0);
    // Five seconds at time scale 0 use up nothing of the timeout of 2. The 1.9 that follow stay
    // below it and the next 0.2 go past it.
    world.Run(5);
    Clock::SetTimeScale(1);
    world.Run(1.9);
    EXPECT_THAT(told, ElementsAre("Start"));

    world.Run(0.2);
    const int steps = task->Steps;
    world.Run(1);
    EXPECT_THAT(told, ElementsAre("Start", "Timeout"));
    EXPECT_EQ(task->Steps, steps);
}

TEST_F(Autoplay, ATaskThatHasEndedOrWasClearedCannotEndTheNext) {
    const auto cleared = Queue<EndlessTask>(1);
    Queue<LogAutoplayTask>()->Message = "Dropped";
    world.RunFrames(2);
    controller.ClearTasks();
    // There is no current task after clearing, so this must neither report a result nor harm the
    // task queued next.
    controller.SkipCurrentTask();

    const auto ended = Queue<DelayTask>(1);
    Queue<EndlessTask>();
    world.Run(3);
    // Both tasks are over by now while an endless one runs. A late result from either must not be
    // taken for the result of that one.
    cleared->CompleteTask(AutoplayTaskResult::Failed);
    ended->CompleteTask(AutoplayTaskResult::Failed);
    // The cleared task has a start but no result, because clearing reports none.
    EXPECT_THAT(told, ElementsAre("Start", "Start", "Complete", "Start"));
    EXPECT_EQ(world.CountLogged("Dropped"), 0);
}

TEST_F(Autoplay, ThePanelShowsSkipsClearsAndHides) {
    // The panel is hidden until it is asked for, so the search has to include inactive objects.
    auto& panel = *controller.GetObject().GetComponentInChildren<TaskPlayerDebugView>(Include::Inactive);
    // Taps the middle of the button on the screen, so a button that is covered or out of place
    // would fail too.
    const auto tap = [&](Ref<Button> button) { world.Tap(Rectangle::Of(button->GetObject()).ScreenArea().Centre()); };
    EXPECT_FALSE(panel.IsInPlay());
    controller.SetDebugUI(true);
    Queue<DelayTask>()->Delay = 9;
    Queue<WaitForSceneActiveAutoplayTask>()->SceneID = "Never";
    Queue<LogAutoplayTask>();
    world.RunFrames(2);

    tap(panel.SkipTaskButton);
    world.RunFrames();
    EXPECT_EQ(panel.CurrentTaskText->Text(), "WaitForSceneActiveAutoplayTask");
    EXPECT_EQ(panel.LastTaskText->Text(), "DelayTask");
    EXPECT_EQ(panel.LastTaskStatusText->Text(), "Skipped");
    LeavePicture("autoplay");

    tap(panel.ClearTasksButton);
    tap(panel.HideButton);
    // Clearing has ended the waiting task without a result, so this skip finds nothing and adds no
    // second "Skipped".
    controller.SkipCurrentTask();
    EXPECT_FALSE(panel.IsInPlay());
    EXPECT_THAT(told, ElementsAre("Start", "Skipped", "Start"));
}

TEST_F(Autoplay, GoesOnAcrossScenes) {
    for (const char* name : {"Yard", "Hall"}) Scenes::Define(name, [](SceneObject&) {});
    Queue<LoadSceneAutoplayTask>()->SceneID = "Yard";
    Queue<WaitForSceneActiveAutoplayTask>()->SceneID = "Hall";
    world.Run(1);
    EXPECT_EQ(Scenes::ActiveName(), "Yard");
    EXPECT_THAT(told, ElementsAre("Start", "Complete", "Start"));

    // The waiting task was started in the first scene and must still be running after this second
    // load to notice it.
    Scenes::Load("Hall");
    world.RunFrames(2);
    EXPECT_EQ(told.back(), "Complete");
}

TEST_F(Autoplay, WipesThePlayersDataButNotTheLogNorWhatLinksLeadTo) {
    const fs::path saves = Device::SaveFolder();
    const TemporaryFolder elsewhere;
    fs::create_directories(saves / "Account");
    fs::create_directory_symlink(elsewhere.Path(), saves / "Link");
    // "Link/Kept" is written through the link and so lands in the other folder. Only the log at
    // the top is spared; the one under "Account" goes with its folder.
    for (const char* name : {"Player.log", "Save.ds", "Account/Player.log", "Link/Kept"}) std::ofstream(saves / name);
    Preferences::SetInt("Music", 1);
    Device::SetClipboardText("An id");

    Queue<DeleteAllPlayerDataTask>();
    Queue<ClearClipboardTask>();
    world.RunFrames(2);
    EXPECT_THAT(std::vector<fs::path>(fs::directory_iterator(saves), {}), ElementsAre(saves / "Player.log"));
    EXPECT_TRUE(fs::exists(elsewhere / "Kept"));
    EXPECT_FALSE(Preferences::Has("Music"));
    EXPECT_EQ(Device::ClipboardText(), "");
}

class RecordedRun : public Autoplay {
protected:
    /// Of a list with one task that waits a second and a half.
    void Record(float timeout = 0) {
        // The doubled braces are literal ones for Format; only {0} is replaced, by the timeout.
        Assets::AddFile("Autoplay/Tests/Smoke.json", Format(R"({{"$type": "List", "$values": [{{
            "$type": "Veskar.AutoplayFramework.DelayTask, Veskar.AutoplayFramework", "Delay": 1.5, "Timeout": {0}}}]}})",
                                                            timeout));
        data.ErrorsToIgnore = {"harmless"};
        // A failed assertion here leaves only this helper, not the test that called it.
        ASSERT_TRUE(controller.StartAutomatedTestingWithArguments(arguments, &data));
    }

    JsonValue Report() {
        // Two seconds outlast the wait of 1.5, so the report has been written by the time it is
        // read.
        world.Run(2);
        return JsonValue::Parse(ContentOf(arguments.OutputFilePath));
    }

    TemporaryFolder folder;
    AutoplayData data;
    // The path is built from the folder, which must therefore be declared above it.
    AutoplayArguments arguments{"Autoplay/Tests/Smoke", folder / "report.json", true};
};

TEST_F(RecordedRun, PassesInSpiteOfWarningsSkipsAndIgnoredErrors) {
    world.AllowAnyLog();
    // Queued before the run begins, yet it is part of the report and comes first in it.
    Queue<EndlessTask>();
    Record();
    world.RunFrames();
    controller.SkipCurrentTask();
    Log::Warning("Only a warning");
    Log::Error("A harmless slip");

    JsonValue report = Report();
    EXPECT_NEAR(report["Time"].AsDouble().value_or(0), 1.55, 0.05);
    EXPECT_THAT(report["IgnoredErrors"].ToJson(), testing::HasSubstr("A harmless slip"));
    // The time varies a little and the ignored errors hold more than the message, so both are
    // checked on their own and removed before the exact comparison.
    report.Remove("Time");
    report.Remove("IgnoredErrors");
    EXPECT_EQ(report, JsonValue::Parse(R"({"Name": "Smoke", "Passed": true, "Tasks": [
        {"name": "EndlessTask", "description": "Never ends", "result": "Skipped"},
        {"name": "DelayTask", "description": "Waits for 1.5 seconds.", "result": "Complete"}], "Errors": []})"));
    EXPECT_TRUE(Lifecycle::IsQuitRequested());
    EXPECT_EQ(Lifecycle::ExitCode(), 0);
}

TEST_F(RecordedRun, FailsOnOneError) {
    world.ExpectError("Broken");
    Record();
    // Thrown outside any task: one logged error fails the run even though its task completes.
    Guarded([] { throw Error("Broken"); });
    EXPECT_THAT(Report()["Errors"].ToJson(), testing::HasSubstr("Broken"));
    EXPECT_EQ(Lifecycle::ExitCode(), 1);
}

TEST_F(RecordedRun, FailsOnATimeoutAndStaysUnlessAskedToLeave) {
    arguments.ExitOnComplete = false;
    // The timeout of 1 cuts off the wait of 1.5, and that alone makes the run fail.
    Record(1);
    EXPECT_EQ(Report()["Passed"].AsBool(), false);
    EXPECT_FALSE(Lifecycle::IsQuitRequested());

    Queue<LogAutoplayTask>();
    // A task added after the end gets the report written again, with the earlier task still in it.
    EXPECT_EQ(Report()["Tasks"].Elements().size(), 2u);
}

TEST_F(RecordedRun, DoesNotBeginWithAListThatHoldsNoTask) {
    Assets::AddFile("Autoplay/Tests/Smoke.json", R"({"$type": "List", "$values": []})");
    EXPECT_FALSE(controller.StartAutomatedTestingWithArguments(arguments, &data));
    world.ExpectError("The task list \"Autoplay/Tests/Smoke\" holds no task");
}

TEST_F(RecordedRun, QuitsWhenItsReportCannotBeWritten) {
    world.ExpectError("Failed to write report to");
    // Without an output path the report cannot be written, which gives exit code 1 although the
    // task itself completes.
    arguments = {.InputPathInResources = "Autoplay/Tests/Smoke"};
    Record();
    world.Run(2);
    EXPECT_EQ(Lifecycle::ExitCode(), 1);
}

}  // namespace
}  // namespace Veskar::AutoplayFramework
