#include "game/combat/setup/CombatServices.h"

#include "engine/assets/Require.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyBuilder.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/TextFadeViewTween.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/pickups/DropFactory.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/combat/weapons/projectile/ProjectileBuilder.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/effects/Vfx.h"
#include "game/common/utils/ServicesData.h"

namespace Veskar::Mirel::Game {
CombatServices::CombatServices(const CombatSetting& setting)
    : _pooling(setting.Pooling),
      _servicesData(Assets::Require<ServicesData>()),
      _targets(Assets::Require<TargetContainerData>()),
      _enemies(Assets::Require<EnemiesContainerData>()),
      _dropSpawner(*_pooling, setting.Indicators, &setting.ViewBounds),
      _enemySpawner(*_pooling, _targets,
                    setting.Player ? setting.Player->GetPlayerData().MovementSpeed : _usualHeroSpeed, _enemies,
                    setting.EnemyTelemetry) {
    _servicesData->PoolingService = _pooling;
    _servicesData->AudioService = setting.Audio;
    AddRows(setting);
}

CombatServices::~CombatServices() {
    // The next scene's fight may have been set up already.
    if (!_servicesData || _servicesData->PoolingService != _pooling) return;
    _servicesData->PoolingService = nullptr;
    _servicesData->AudioService = nullptr;
}

void CombatServices::AddRows(const CombatSetting& setting) {
    const EnemyBuilder enemies(
        {.Pooling = *_pooling,
         .ViewBounds = setting.ViewBounds,
         .Audio = setting.Audio.get(),
         .Indicators = setting.Indicators,
         .TimeScale = setting.TimeScale,
         .DamageIndicators = setting.ShowsNumbers ? &Assets::Require<DamageIndicatorData>() : nullptr,
         .Telemetry = setting.EnemyTelemetry});
    const ProjectileBuilder shots({*_pooling, setting.ViewBounds, &_dropSpawner, setting.Skills});
    const DropBuilder drops(std::make_shared<DropFactory>(PickupServices{.Player = setting.Player,
                                                                         .Audio = setting.Audio.get(),
                                                                         .Rewards = setting.Rewards,
                                                                         .GearRewards = setting.GearRewards,
                                                                         .Squad = setting.Squad,
                                                                         .Telemetry = setting.PickupTelemetry}));

    _items->ForExactly<EnemyData>([enemies](EnemyData& data) { return enemies.Build(data); });
    _items->For<IProjectileData>([shots](IProjectileData& data) { return shots.Build(data); });
    _items->For<DropData>([drops, this](DropData& data) { return drops.Build(data, _dropSpawner); });
    _items->ForExactly<TextIndicatorData>(TextFadeViewTween::Build);
    _items->ForExactly<VfxData>(VfxPoolItem::Build);
}

}  // namespace Veskar::Mirel::Game
