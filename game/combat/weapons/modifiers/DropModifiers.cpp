#include "game/combat/weapons/modifiers/DropModifiers.h"

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/common/utils/VectorUtils.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {
namespace {

constexpr float k_minAngle = 0;
constexpr float k_maxAngle = 360;
constexpr float k_dropHeight = 0.5f;

}  // namespace

BonusDropModifierMode::BonusDropModifierMode(const Data::BonusDropModifierData& data, const ModifierHost& host)
    : _modifierData(data),
      _dropSpawner(host.Services.Drops),
      _skillsProvider(host.Services.Skills),
      _playerLevel(Assets::Load<Variables::UIntVariable>(Variables::PlayerLevelPath)) {
    if (_dropSpawner) host.Dealer.OnDestroyed.Subscribe(this, &BonusDropModifierMode::OnKill);
}

void BonusDropModifierMode::OnKill(const DestroyParams& kill) {
    if (!IsExactly<DamageReceiver>(kill.Receiver)) return;

    const auto& victim = static_cast<const DamageReceiver&>(*kill.Receiver);
    const auto* enemy = victim.GetComponent<Data::IBonusDropSource>();
    const std::vector<StaticDrop>* drops = enemy ? _modifierData.DropsOf(enemy->BonusDropKey()) : nullptr;
    if (!drops || !_modifierData.AreConditionsMet(_playerLevel ? _playerLevel->Value : 0, _skillsProvider)) return;

    const Vector3 centre = victim.GetTransform().Position();
    _dropPicker.GetRandomDrop(*drops, [&](const StaticDrop& drop) { Scatter(drop, centre); });
}

void BonusDropModifierMode::Scatter(const StaticDrop& drop, Vector3 centre) {
    for (int index = 0; index < drop.Count; ++index) {
        const Vector3 point = Mirel::Utils::VectorUtils::GetRandomPointOnConeFromCenter(
            centre, k_minAngle, k_maxAngle, _modifierData.MinDistance, _modifierData.MaxDistance);
        _dropSpawner->Spawn(drop.Drop, point.WithY(k_dropHeight));
    }
}

CollectablesStayDestroyModifierMode::CollectablesStayDestroyModifierMode(
    const Data::CollectablesStayDestroyModifierData& data, const ModifierHost& host)
    : _dealer(std::make_shared<CollectableStayDamageDealer>(data.Probability, data.Delay, data.Duration,
                                                            LayerMask::Named({"Player", "Enemy", "FlockEnemy"}))) {
    host.Controller.RegisterEnter(_dealer);
}

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
