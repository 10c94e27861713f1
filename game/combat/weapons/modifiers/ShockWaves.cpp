#include "game/combat/weapons/modifiers/ShockWaves.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {
namespace {

constexpr float k_minDelay = 0.01f;

Vector3 MirroredAlong(Vector3 offset, Vector3 direction) {
    for (int axis = 0; axis < 3; ++axis)
        if (direction[axis] < -NegligibleLength) offset[axis] = -offset[axis];
    return offset;
}

}  // namespace

void ShockWaveController::Initialise(const Data::ShockWaveData& data, Vector3 startScale, Vector3 direction) {
    _data = &data;
    _direction = direction.Normalised();
    _timer = 0;
    _startScale = startScale;
    _targetScale = startScale * data.Scale.GetValue();
    _diffScale = _targetScale - _startScale;
    GetTransform().SetLocalScale(startScale);
}

void ShockWaveController::OnPhysicsStep() {
    Transient::OnPhysicsStep();
    Transform& transform = GetTransform();
    transform.Move(_direction * _data->MoveSpeed.GetValue());

    _timer += Clock::StepLength;
    const float share = _timer / std::max(_data->Delay.GetValue(), k_minDelay);
    transform.SetLocalScale(Lerp(_startScale, _targetScale, share));
    if (!Clock::HasReached(share, 1)) return;

    _timer = 0;
    _startScale = _targetScale;
    _targetScale += _diffScale;
}

ShockWaveModifierMode::ShockWaveModifierMode(const Data::ShockWaveModifierData& data, const ModifierHost& host)
    : _shot(host.Shot.GetTransform()), _shotDealer(host.Dealer) {
    for (const Data::ShockWaveData& wave : data.ShockWaves)
        if (const Template* model = Assets::Load<Template>(wave.PrefabPath))
            _waves.push_back({wave, *model, General::TransientShelf::For(&wave)});
    host.Dealer.OnHit.Subscribe(this, &ShockWaveModifierMode::OnHit);
}

ShockWaveController& ShockWaveModifierMode::Build(const Wave& wave) {
    const Data::ShockWaveData& data = wave.Settings;
    SceneObject& object = wave.Model.Instantiate({.Active = false});
    const DamageSource source{data.Damage.get(), data.Category, object.GetTransform(), data.Layer};
    const auto dealer = std::make_shared<StandaloneDamageDealer>(source);
    object.AddComponent<Interactions::InteractionDefaultController>().RegisterEnter(dealer);
    auto& controller = object.AddComponent<ShockWaveController>();
    controller.Dealer = dealer;
    return controller;
}

void ShockWaveModifierMode::OnHit(const HitParams& hit) {
    const Vector3 direction = _shot.Forward().Flat();
    for (const Wave& wave : _waves) {
        auto& controller = wave.Spares->TakeOrBuild<ShockWaveController>([&]() -> auto& { return Build(wave); });

        const Data::ShockWaveData& data = wave.Settings;
        const Vector3 offset = data.PreserveProjectilePath ? MirroredAlong(data.Offset, direction) : data.Offset;
        controller.GetTransform().SetPosition(hit.Contact + offset);
        controller.Initialise(data, wave.Model.Root().GetTransform().LocalScale(), direction);
        controller.Dealer->Credit = _shotDealer.Credit;
        controller.Show(data.LifeTime, *wave.Spares);
    }
}

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
