#pragma once

// The scene "WeaponRange": the hero tries every weapon on a crowd that never runs out, under the rules of an arena but
// without its timeline and screens. He strolls by himself until somebody steers him, and gets up whenever he falls.

#include <memory>

#include "engine/scene/Component.h"
#include "framework/flow/mono/AppMono.h"

namespace Orvane {
class Camera;
class Label;
}  // namespace Orvane

namespace Veskar::Core::Template::Joystick {
class InputHandler;
class InputVariable;
}  // namespace Veskar::Core::Template::Joystick

namespace Veskar::Framework::Audio {
class AudioService;
}

namespace Veskar::Mirel::Game {
class Player;
}

namespace Veskar::Mirel::Game::View {
class ViewBoundsController;
}

namespace Veskar::Mirel::Game::Range {

struct RangeData;

/// The application object of the range, which has sound and nothing else.
class RangeApp final : public Framework::Flow::Mono::AppMono {
public:
    const std::shared_ptr<Framework::Audio::AudioService>& Audio() const { return _audio; }

private:
    void Create() override;

    std::shared_ptr<Framework::Audio::AudioService> _audio;

    ORVANE_MEMBERS(RangeApp, (AppMono))
};

class WeaponRange final : public Component {
public:
    static constexpr const char* SceneName = "WeaponRange";

    WeaponRange();
    ~WeaponRange() override;

    void OnStart() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    struct Fight;

    void FitCamera();
    void StartHero();
    Vector3 PlaceAtStart() const;
    Vector3 PlaceOutOfSight() const;
    void LaunchFlight();
    void PutCrateAhead();
    void KeepHeroAlive();

    RangeData* _data = nullptr;
    Ref<Player> _player;
    Ref<Camera> _camera;
    Ref<View::ViewBoundsController> _viewBounds;
    Ref<Core::Template::Joystick::InputHandler> _joystick;
    Core::Template::Joystick::InputVariable* _input = nullptr;
    Ref<Label> _title;
    Ref<Label> _shows;

    Vector3 _cameraOffset;
    std::unique_ptr<Fight> _fight;

    ORVANE_MEMBERS(WeaponRange, (), _data, _player, _camera, _viewBounds, _joystick, _input, _title, _shows)
};

}  // namespace Veskar::Mirel::Game::Range
