/*
 * Puts the HUD prefab into a test world with a flow stack that is updated once a frame. The
 * constructor sets the screen size and health, starts the stack's routine, makes the prefab, and
 * pushes the listening state last, when there is a screen to be found. Tests then set variables,
 * send toasts or start an objective, let frames pass, and read widgets by path or the texts kept
 * in State.
 */
#pragma once

#include "app/AllTypes.h"
#include "engine/base/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/FSBase.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/screens/hud/FMGame.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game {

/// Shows the screen of that class, and notes what it sends.
template <class Mono>
struct FSListening : Framework::Flow::FSBase {
    FSListening() { _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<Mono>>(); }

    // Keeps the text and answers that the message is dealt with. Nothing else happens, so repeats
    // stay countable, such as two PauseArena in a row.
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override {
        Messages.push_back(message.AsString());
        return ProcessResult::OK_ActionedExclusive;
    }

    std::vector<std::string> Messages;
};

/// The shipped HUD on a flow stack.
class HudWorld : public UiWorld {
public:
    explicit HudWorld(Vector2Int screen = {720, 1280}, float winTime = 0)
        : UiWorld({.Registrations = {RegisterAllTypes}}) {
        Screen::SetSize(screen);
        // Set before the prefab exists, so that the HUD does not take it for a change in health.
        Health().Set(100);
        Add<StackTurner>("Stack").StartRoutine(Turn());
        _root = Assets::Load<Template>("Prefabs/UI/Hud")->Instantiate();
        View().SetWinTime(winTime);
        Stack.Push(State);
        Run(0.5);
    }

    FMGame& Mono() { return At<FMGame>("Screen"); }
    // The cast is to a reference, so a view of another class throws instead of giving null.
    FVGame& View() { return dynamic_cast<FVGame&>(*Mono().GetFlowView()); }
    template <class T>
    T& At(std::string_view path) {
        return *Ref(Ref(_root->FindChild(path))->GetComponent<T>());
    }
    template <class T>
    T& InColumn(const std::string& path) {
        return At<T>("Screen/Safe/Column/" + path);
    }

    static Variables::FloatVariable& Float(const char* path) { return *Assets::Load<Variables::FloatVariable>(path); }
    static Variables::FloatVariable& Health() { return Float(Variables::PlayerHealthPath); }
    static Variables::UIntVariable& Level() {
        return *Assets::Load<Variables::UIntVariable>(Variables::PlayerLevelPath);
    }

    void Toast(ToastFormatType format, std::string text, float duration = 3, bool warns = false) {
        SequenceToastData toast;
        toast.FormatType = format;
        toast.ToastText = std::move(text);
        toast.Duration = duration;
        toast.ShowFullScreenWarning = warns;
        // The toast tests divide the tint's alpha by this 0.15 to get the fade from 0 to 1, so the
        // two must change together.
        toast.FullScreenWarningColour = {1, 0.35f, 0.4f, 0.15f};
        View().TriggerToast(toast);
    }
    /// Gives its number on the panel.
    int StartObjective(const std::string& name) {
        // The number from Initialise is needed for the update, and the view is refreshed last,
        // when the panel already has its objective.
        const int objective = Mono().ObjectiveUI->Initialise(name);
        Mono().ObjectiveUI->DoUpdate(objective, {.Time = 10, .Duration = 40, .Current = 150, .Total = 700});
        View().RefreshArenaUI();
        return objective;
    }

    Framework::Flow::FlowStack Stack;
    std::shared_ptr<FSListening<FMGame>> State = std::make_shared<FSListening<FMGame>>();

private:
    struct StackTurner : Component {};

    // Push is followed by nothing but frames, so this routine is what moves the stack on.
    Routine Turn() {
        for (;;) {
            Stack.Update();
            co_yield Wait::NextFrame();
        }
    }

    Ref<SceneObject> _root;
};

}  // namespace Veskar::Mirel::Game
