#include "game/combat/pickups/PickupProviders.h"

#include "engine/assets/Assets.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "game/combat/damage/Blast.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerCollectController.h"
#include "game/combat/hero/PlayerData.h"

namespace Veskar::Mirel::Game {

void CurrencyProvider::Collect() {
    const CurrencyData* currency = _currencyCollectData.GetData();
    const int amount = _currencyCollectData.GetValue();
    if (currency && _services.Rewards) _services.Rewards->AddCurrencyReward(currency->CurrencyType, amount);
    _services.Count(PickupCounter::GoldChestsOpened);
}

ExperienceProvider::ExperienceProvider(Enemies::ExperienceDrop& data, const PickupServices& services)
    : PickupProvider(data, services),
      _experienceVariable(Assets::Load<Variables::FloatVariable>(Variables::PlayerXpPath)),
      _levelVariable(Assets::Load<Variables::UIntVariable>(Variables::PlayerLevelPath)),
      _experienceFormula(Assets::Load<ExperienceFormulaData>(ExperienceFormulaData::ResourcePath)) {}

CollectableController* ExperienceProvider::Spawn(Vector3 position) {
    CollectableController* drop = PickupProvider::Spawn(position);
    if (auto* experience = drop ? drop->GetComponent<Experience>() : nullptr) experience->Initialise(_data.Points);
    return drop;
}

void ExperienceProvider::Collect() {
    if (!_services.Player) return;
    _experienceVariable->Add(_services.Player->GetPlayerData().ExperienceMultiplier.GetValue() * _data.Points);
    while (_experienceVariable->Value >= RequiredForNextLevel()) {
        const float reached = RequiredForNextLevel();
        _levelVariable->Add(1);
        if (RequiredForNextLevel() <= reached) return Log::Error("The experience formula does not rise.");
    }
}

float ExperienceProvider::RequiredForNextLevel() const {
    return _experienceFormula->GetRequiredExperience(_levelVariable->Value + 1);
}

void GearCollectableProvider::Collect() {
    if (_data.Table && _services.GearRewards) _services.GearRewards->AddRandomGearReward(*_data.Table);
}

void HealthProvider::Collect() {
    const Player* player = _services.Player.Get();
    if (!player) return;

    player->HealthController().IncrementHealthWithinBounds(_data.HealthPercentage *
                                                           player->GetPlayerData().MaxHealth.GetValue());
    if (_services.Squad) {
        const auto* category = Assets::Load<DamageCategory>(DamageCategory::DefaultPath);
        for (DamageReceiver* trooper : _services.Squad->ReceiversOfLiveTroopers())
            trooper->Increment(trooper->MaxHealth() * _data.TroopersHealthPercentage, category);
    }
    _services.Count(PickupCounter::HealthPacksUsed);
}

void KillAllProvider::Collect() {
    if (!_services.Player) return;
    Blast(_services.Player->GetTransform().Position(), _data.Radius, _data.Damage(), _data.Category);
    _services.Count(PickupCounter::BombsUsed);
}

void MagnetProvider::Collect() {
    if (!_services.Player) return;
    _services.Player->GetPlayerCollectController().Cast(_data.GetRange(), _data.AttractSpeedModifier);
    _services.Count(PickupCounter::MagnetsUsed);
}

Event<const Drops::Data::SkillLotteryData&>& SkillChestCollectableProvider::OnSkillChestCollect() {
    struct ChestEvent : Event<const Drops::Data::SkillLotteryData&> {};
    return Global<ChestEvent>();
}

void SkillChestCollectableProvider::Collect() {
    for (const OperationCall& call : _data.OnPickup) call.Invoke();
    OnSkillChestCollect().Raise(_data);
}

}  // namespace Veskar::Mirel::Game
