#pragma once

// How the screen answers what the hero does and suffers. All three rest between their moments, at no cost.

#include "engine/scene/Component.h"
#include "game/common/variables/Variables.h"

namespace Orvane {
class ClipPlayer;
class Picture;
class Template;
class WidgetGroup;
}  // namespace Orvane
namespace Veskar::Core::Template::Joystick {
class InputVariable;
}
namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game {

struct PlayerContainerData;

/// Tints the edge of the screen once when health is lost. Under a hail of hits it swells slowly and never blinks.
class HurtEdge final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnHealthChanged();
    Routine Swell();

    Variables::FloatVariable* _health = nullptr;
    Ref<Picture> _edge;
    float _duration = 0.3f;  // seconds, in and out
    float _rest = 0.3f;      // seconds after that in which hits show nothing
    float _lastHealth = 0;
    RoutineHandle _swelling;

    ORVANE_MEMBERS(HurtEdge, (), _health, _edge, _duration, _rest)
};

/// A ring around the hero, a sound and a hop of the badge. Levels that come in one frame share them.
class LevelUpFanfare final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnLevelChanged();

    Variables::UIntVariable* _playerLevel = nullptr;
    PlayerContainerData* _players = nullptr;
    Template* _ring = nullptr;
    Framework::Audio::AudioData* _sound = nullptr;
    Ref<ClipPlayer> _badge;
    std::uint32_t _lastLevel = 0;
    std::int64_t _playedInFrame = -1;

    ORVANE_MEMBERS(LevelUpFanfare, (), _playerLevel, _players, _ring, _sound, _badge)
};

/// Tells how to steer until the player first does; then it fades, and hides its object.
class SteeringHint final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnInputChanged();
    Routine FadeAway();

    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    Ref<WidgetGroup> _group;
    float _fadeDuration = 0.3f;

    ORVANE_MEMBERS(SteeringHint, (), _inputVariable, _group, _fadeDuration)
};

}  // namespace Veskar::Mirel::Game
