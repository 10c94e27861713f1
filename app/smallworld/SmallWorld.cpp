/*
 * Plays the toy through a few components that call each other. `Application` outlives the scenes:
 * each load brings it a new screen, whose buttons it subscribes to. `Tide` makes its crabs once
 * and steers them in every physics step. `Hero` asks it for the nearest active crab and sends a
 * shot that way; the shot's contact finds the `Tide` above the crab and calls `WashAway`. The same
 * crab returns later, so the horde never grows.
 */
#include "app/smallworld/SmallWorld.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"

namespace Veskar::SmallWorld {
namespace {

constexpr float k_heroSpeed = 4;
constexpr float k_shotSpeed = 20;
constexpr float k_crabsKeepOff = 3.5f;
constexpr float k_farthestCrab = 20;

// The popup is searched for among inactive objects too, since it is inactive whenever the game is
// not paused.
void SetPaused(bool isPaused) {
    Scenes::FindObject("Screen/Popup", Include::Inactive)->SetActive(isPaused);
    Clock::SetTimeScale(isPaused ? 0 : 1);
}

}  // namespace

void Application::OnWake() {
    GetObject().SurviveSceneLoads();
    Scenes::OnLoaded().Subscribe(this, &Application::ShowScreen);
}

void Application::OnQuit() {
    Log::Info(Format("Goodbye after {0} steps.", Clock::StepNumber()));
}

void Application::ShowScreen(const std::string& scene) {
    Log::Info(Format("Welcome to {0}.", scene));
    SceneObject& screen = Scenes::FindComponent<Canvas>(Include::Inactive)->GetObject();
    // The screen is still hidden here, so its buttons are found only with the inactive ones
    // included.
    for (Button* button : screen.GetComponentsInChildren<Button>(Include::Inactive))
        button->OnClick().Subscribe(this, [this, button] { Answer(button->Name()); });
    screen.SetActive(true);
}

void Application::Answer(const std::string& button) {
    Log::Info(Format("{0} was pressed at {1:F2} s of game time.", button, Clock::GameTime()));
    if (button == "Quit") return Lifecycle::Quit();

    // Every button but "Pause" and "Quit" sets the time scale back to 1. "Leave" does so too,
    // before it loads, so the next scene does not begin with its time stopped.
    SetPaused(button == "Pause");
    if (button == "Leave") Scenes::Load("SmallWorldShore");
}

void Tide::OnStart() {
    for (int index = 0; index < _count; ++index)
        _crabs.emplace_back(_crab->Instantiate({.Parent = &GetObject(), .Position = PlaceAround(k_crabsKeepOff)}));
}

void Tide::OnPhysicsStep() {
    for (const Ref<SceneObject>& crab : _crabs) {
        const Vector3 way = _hero->Position() - crab->GetTransform().Position();
        // Crabs hover about a ring round the hero: with a speed of 1, one at distance 5 comes
        // closer at 1, and one at distance 3 backs away at 1.
        crab->GetComponent<Body>()->SetVelocity(way.Normalised() * (way.Length() > k_crabsKeepOff ? _speed : -_speed));
    }
}

// Skips inactive crabs, so one that was just hit is no target until it returns. Of two at the same
// distance, the earlier in the list wins.
Transform* Tide::Nearest(Vector3 point) const {
    Transform* nearest = nullptr;
    for (const Ref<SceneObject>& crab : _crabs) {
        Transform& place = crab->GetTransform();
        if (crab->IsActive() && (!nearest || Distance(place.Position(), point) < Distance(nearest->Position(), point)))
            nearest = &place;
    }
    return nearest;
}

void Tide::WashAway(SceneObject& crab) {
    crab.SetActive(false);
    _score->SetText(ToText(++_washedAway));
    if (_washedAway % 25 == 0)
        Log::Info(Format("Crab {0} was hit at {1}.", _washedAway, crab.GetTransform().Position()));
    StartRoutine(ComeBack(crab));
}

// Takes the `Ref` by value: the coroutine keeps its own copy across the wait, when the caller's
// argument is long gone.
Routine Tide::ComeBack(Ref<SceneObject> crab) {
    co_yield Wait::Seconds(0.5f);
    // Moved while still inactive, to a distance between 18 and 20, whereas the first crabs start
    // anywhere from 3.5 to 20.
    crab->GetTransform().SetPosition(PlaceAround(k_farthestCrab - 2));
    crab->SetActive(true);
}

Vector3 Tide::PlaceAround(float nearest) const {
    return _hero->Position() + Vector3::FromXZ(Random::OnUnitCircle()) * Random::Range(nearest, k_farthestCrab);
}

void Hero::OnFrame() {
    const Vector2 keys{Input::AxisValue(Axis::Horizontal), Input::AxisValue(Axis::Vertical)};
    const Vector2 stroll = Rotated({0.2f, 0}, 20 * static_cast<float>(Clock::GameTime()));
    // The stroll has length 0.2 and so goes at 0.8 a second, against 4 with keys. Normalising
    // keeps diagonal steps from being faster.
    GetTransform().Move(Vector3::FromXZ(keys.IsZero() ? stroll : keys.Normalised()) * k_heroSpeed * Clock::FrameTime());
}

Routine Hero::KeepFiring() {
    for (;;) {
        // The wait comes first in the loop, so that the `continue` below also passes through it
        // and an empty shore does not spin forever within one frame.
        co_yield Wait::Seconds(0.15f);
        const Transform* crab = _tide->Nearest(GetTransform().Position());
        if (!crab) continue;

        _figure->LookAt(crab->Position());
        const Vector3 muzzle = _figure->PointToWorld({0, 0.6f, 1});
        // At a speed of 20, a shot that hits nothing gets about 20 units far, which is also the
        // greatest distance at which crabs are placed.
        _shot->Instantiate({.Position = muzzle, .Rotation = _figure->Rotation()}).DestroyAfter(1);
    }
}

void Shot::OnPhysicsStep() {
    GetTransform().Move(GetTransform().Forward() * k_shotSpeed * Clock::FrameTime());
}

void Shot::OnContactEntered(Collider& other) {
    GetObject().Destroy();
    // Relies on the collider sitting on the crab's own object, which `Tide::OnStart` made a child
    // of the tide.
    other.GetObject().GetComponentInParents<Tide>()->WashAway(other.GetObject());
}

}  // namespace Veskar::SmallWorld
