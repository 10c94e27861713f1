#include "game/combat/weapons/modifiers/DropModifiers.h"

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "game/combat/damage/DamageReceiver.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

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
    for (int index = 0; index < drop.Count; ++index)
        _dropSpawner->Spawn(drop.Drop,
                            IDropSpawner::PlaceAround(centre, _modifierData.MinDistance, _modifierData.MaxDistance));
}

CollectablesStayDestroyModifierMode::CollectablesStayDestroyModifierMode(
    const Data::CollectablesStayDestroyModifierData& data, const ModifierHost& host)
    : _dealer(std::make_shared<CollectableStayDamageDealer>(data.Probability, data.Delay, data.Duration,
                                                            LayerMask::Named({"Player", "Enemy", "FlockEnemy"}))) {
    host.Controller.RegisterEnter(_dealer);
}

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
