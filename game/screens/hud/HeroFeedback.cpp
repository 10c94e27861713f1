#include "game/screens/hud/HeroFeedback.h"

#include <utility>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/Player.h"
#include "game/common/effects/VfxTrigger.h"
#include "player/audio/AudioData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void HurtEdge::OnEnabled() {
    _lastHealth = _health->Value;
    _edge->SetAlpha(0);
    _health->OnChanged.Subscribe(this, &HurtEdge::OnHealthChanged);
}

void HurtEdge::OnDisabled() {
    _health->OnChanged.UnsubscribeAll(this);
}

void HurtEdge::OnHealthChanged() {
    // Being filled up to a lower maximum does not hurt.
    const bool isHurt = _health->Value < std::exchange(_lastHealth, _health->Value) && _health->Value < _health->Max;
    if (isHurt && !_swelling.IsRunning()) _swelling = StartRoutine(Swell());
}

// No clip, since what a clip writes asks for a layout in every frame. Unscaled, so that no pause holds the tint.
Routine HurtEdge::Swell() {
    for (float time = 0; time < _duration; time += Clock::UnscaledFrameTime()) {
        _edge->SetAlpha(Sin(Pi * time / _duration));
        co_yield Wait::NextFrame();
    }
    _edge->SetAlpha(0);
    co_yield Wait::UnscaledSeconds(_rest);
}

void LevelUpFanfare::OnEnabled() {
    _lastLevel = _playerLevel->Value;
    _playerLevel->OnChanged.Subscribe(this, &LevelUpFanfare::OnLevelChanged);
}

void LevelUpFanfare::OnDisabled() {
    _playerLevel->OnChanged.UnsubscribeAll(this);
}

void LevelUpFanfare::OnLevelChanged() {
    if (_playerLevel->Value <= std::exchange(_lastLevel, _playerLevel->Value)) return;
    if (std::exchange(_playedInFrame, Clock::FrameNumber()) == Clock::FrameNumber()) return;

    for (const Ref<Player>& player : _players->Find())
        VfxTrigger::Play(*_ring, {.Position = player->GetTransform().Position()});
    _sound->PlaySfx();
    _badge->Play();
}

void SteeringHint::OnEnabled() {
    _inputVariable->OnChanged().Subscribe(this, &SteeringHint::OnInputChanged);
}

void SteeringHint::OnDisabled() {
    _inputVariable->OnChanged().UnsubscribeAll(this);
}

void SteeringHint::OnInputChanged() {
    if (_inputVariable->Value() == Vector3::Zero()) return;
    _inputVariable->OnChanged().UnsubscribeAll(this);
    StartRoutine(FadeAway());
}

Routine SteeringHint::FadeAway() {
    for (float time = 0; time < _fadeDuration; time += Clock::UnscaledFrameTime()) {
        _group->Alpha = 1 - time / _fadeDuration;
        co_yield Wait::NextFrame();
    }
    GetObject().SetActive(false);
}

}  // namespace Veskar::Mirel::Game
