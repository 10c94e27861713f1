#include "engine/world/World.h"

#include "engine/animation/AnimationSystem.h"
#include "engine/animation/Types.h"
#include "engine/assets/AuthoredScenes.h"
#include "engine/audio/AudioSystem.h"
#include "engine/audio/Types.h"
#include "engine/base/Global.h"
#include "engine/base/MainThread.h"
#include "engine/base/Random.h"
#include "engine/base/Tasks.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/physics/PhysicsSettings.h"
#include "engine/physics/PhysicsSystem.h"
#include "engine/physics/Types.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Display.h"
#include "engine/render/Types.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Types.h"
#include "engine/ui/UiSystem.h"

namespace Orvane {
namespace {

void DropWaitingWork() {
    MainThread::DropPending();  // first, for a worker may be using the locals of the task that waits for it
    DropWaitingTasks();
    MainThread::DropPending();  // what those locals posted as they went
}

}  // namespace

World::World(const WorldSettings& settings) {
    Clock::Start(settings.Time);
    Random::Seed(settings.Seed);

    TypeRegistry& types = Global<TypeRegistry>();
    RegisterPhysicsTypes(types);
    RegisterAnimationTypes(types);
    RegisterAudioTypes(types);
    RegisterRenderTypes(types);
    RegisterUiTypes(types);
    for (const auto registerTypes : settings.Registrations) registerTypes(types);
    Scenes::SetSource(std::make_unique<AuthoredScenes>());
    PhysicsSettings::ApplyAuthored();

    Lifecycle::OnPause().Subscribe(this, [](bool isPaused) {
        Global<AudioSystem>().SetPaused(isPaused);
        TheStage().TellPause(isPaused);
    });
    Lifecycle::OnFocus().Subscribe(this, [](bool hasFocus) { TheStage().TellFocus(hasFocus); });
}

World::~World() {
    Quit();
    DropGlobals();
}

void World::RunFrame() {
    if (_hasQuit) return;
    if (Lifecycle::IsPaused()) {
        if (Clock::IsVirtual()) Clock::PassTime(Clock::VirtualFrameLength());
        Preferences::Save();  // a phone may end a paused application without another word
        return;
    }
    Stage& stage = TheStage();

    // News from outside.
    if (Clock::IsVirtual()) MainThread::AwaitOutsideWorld(Clock::VirtualFrameLength());
    Clock::BeginFrame();
    Input::BeginFrame(Canvas::PixelsPerUnit(), [](Vector2 point) { return Global<UiSystem>().HasControlAt(point); });
    MainThread::RunPosted();
    ResumeDueTasks();
    Global<UiSystem>().SendPointerEvents();

    // The steps that scaled time allows.
    ThePhysics().BeforeSteps();
    while (Clock::BeginStep()) {
        RunStep();
        Clock::EndStep();
    }
    ThePhysics().AfterSteps();

    // The frame's own work.
    stage.StartDue();
    stage.RunFrame();
    ResumeRoutinesInFrame();

    // What is seen.
    Global<AnimationSystem>().Update();
    stage.RunLateFrame();
    Global<AudioSystem>().Update();
    Global<UiSystem>().UpdateLayout();
    Display::Present();

    // The end of the frame.
    ResumeRoutinesAtEndOfFrame();
    stage.RemoveDestroyed();
    Scenes::BringRequested();
    Preferences::Save();
}

void World::RunStep() {
    OnStepBegins.Raise();
    TheStage().StartDue();
    TheStage().RunStep();
    ThePhysics().Step();
    OnStepEnded.Raise();
}

void World::Quit() {
    if (std::exchange(_hasQuit, true)) return;

    TheStage().TellQuit();
    DropWaitingWork();
    TheStage().ClearAll();

    // Closing callbacks may have begun more.
    DropWaitingWork();
    Preferences::Save();
}

}  // namespace Orvane
