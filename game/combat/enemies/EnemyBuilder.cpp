#include "game/combat/enemies/EnemyBuilder.h"

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/scene/Copy.h"
#include "game/combat/enemies/DamageModes.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyDropController.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/IEnemyTelemetry.h"
#include "game/combat/enemies/ModifierModes.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/enemies/fsm/EnemyStateFactory.h"
#include "game/combat/feedback/AudioObservers.h"
#include "game/combat/feedback/DamageObservers.h"
#include "game/common/actors/ContainerEntity.h"
#include "game/common/actors/Unit.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

Body& AddBody(SceneObject& root, const RigidbodyData& data) {
    auto& body = root.AddComponent<Body>();
    body.SetMass(data.Mass);
    body.SetDrag(data.Drag);
    body.SetUsesGravity(data.UseGravity);
    body.SetKinematic(data.IsKinematic);
    body.SetFrozenPosition(data.FreezePosition ? Axes::All() : Axes{.Y = true});
    return body;
}

DamageReceiver& AddReceiver(SceneObject& root, const VulnerabilityDictionary& vulnerability) {
    auto& receiver = root.AddComponent<DamageReceiver>();
    if (!vulnerability.empty()) receiver.SetResolver(std::make_unique<VulnerabilityDamageResolver>(vulnerability));
    return receiver;
}

}  // namespace

EnemyBuilder::EnemyBuilder(const EnemyServices& services)
    : _services(services),
      _dropSpawner(services.Pooling, services.Indicators, &services.ViewBounds),
      _units(Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath)),
      _targets(Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath)),
      _enemies(Assets::Load<EnemiesContainerData>(EnemiesContainerData::ResourcePath)) {}

Enemy* EnemyBuilder::Build(EnemyData& data) const {
    const auto* original = Assets::Load<EnemyView>(data.ArtPath);
    if (!original) {
        Log::Error("Error loading CharacterView from path: " + data.ArtPath);
        return nullptr;
    }

    EnemyView& view = Instantiate(*original, {.Position = Vector3::Zero()});
    try {
        return &Assemble(data, view);
    } catch (...) {
        view.GetObject().Destroy();
        throw;
    }
}

Enemy& EnemyBuilder::Assemble(EnemyData& data, EnemyView& view) const {
    SceneObject& root = view.GetObject();
    if (view.RequiresTimeScaleService()) view.AttachTimeScaleService(_services.TimeScale);
    view.AttachVfxData(data.HitVfxData, data.DeathVfxData, _services.Pooling);

    EnemyParts parts{.Data = &data, .View = &view};
    parts.Body = &AddBody(root, data.Rigidbody);
    auto& interactions = root.AddComponent<Interactions::InteractionDefaultController>();
    parts.Receiver = &AddReceiver(root, data.Vulnerability);
    auto& enemy = root.AddComponent<Enemy>();
    parts.Target = &JoinRegistries(root, data.Tag);
    parts.Entity = root.GetComponent<ContainerEntity>();
    parts.DropController = std::make_shared<EnemyDropController>(root.GetTransform(), _dropSpawner);

    if (data.HasStateSequence) {
        parts.StateMachine = &BuildStateMachine(data, view);
        parts.Dealer = std::make_shared<NoDamageDealer>(root.GetTransform());
    } else {
        parts.Dealer = DamageModes::Prepare(data.DamageData.get(), root, interactions, *parts.Receiver, ForWeapons());
    }
    parts.Collider = root.GetComponent<Collider>();
    enemy.Initialise(parts);

    SubscribeObservers(enemy, parts.DropController);
    SubscribeKillCounts(enemy);
    for (const auto& modifier : data.Modifiers) ModifierModes::Attach(modifier.get(), *parts.Receiver);
    return enemy;
}

Target& EnemyBuilder::JoinRegistries(SceneObject& root, TargetTag tag) const {
    auto& entity = root.AddComponent<ContainerEntity>();
    const Ref<Unit> unit = root.AddComponent<Unit>();
    const Ref<Target> target = root.AddComponent<Target>([&](Target& it) { it.Tag = tag; });
    entity.Initialise(
        [=, units = _units, targets = _targets] {
            units->Add(unit);
            targets->Add(target);
        },
        [=, units = _units, targets = _targets] {
            units->Remove(unit);
            targets->Remove(target);
        });
    return *target;
}

FSM::EnemyStateMachine& EnemyBuilder::BuildStateMachine(const EnemyData& data, EnemyView& view) const {
    auto& machine = view.GetObject().AddComponent<FSM::EnemyStateMachine>();
    std::vector<std::unique_ptr<FSM::IEnemyState>> states;
    for (const auto& state : data.States)
        states.push_back(
            FSM::EnemyStateFactory::GetProvider(state.get(), view.GetAnimator(), view.GetObject(), ForWeapons()));
    machine.Initialise(std::move(states));
    return machine;
}

void EnemyBuilder::SubscribeObservers(Enemy& enemy, const std::shared_ptr<EnemyDropController>& dropController) const {
    const EnemyData& data = enemy.Data();

    Observable<DamageObserverParams>& hits = enemy.GetDamageReceiver().DamageObservers();
    hits.Subscribe(std::make_shared<AudioDamageHitObserver>(_services.Audio, data.HitSfx));
    hits.Subscribe(
        std::make_shared<DamageTextObserver>(enemy.GetTransform(), _services.DamageIndicators, &_services.Pooling));
    hits.Subscribe(Ref(enemy.View()));

    Observable<DestroyObserverParams>& death = enemy.GetDamageReceiver().DestroyObservers();
    death.Subscribe(std::make_shared<AudioDestroyObserver>(_services.Audio, data.DeathSfx));
    if (data.HasDeathVoiceLineSfx)
        death.Subscribe(std::make_shared<AudioDestroyObserver>(_services.Audio, data.DeathVoiceLineSfx));
    death.Subscribe(Ref(enemy.View()));
    death.Subscribe(Ref(enemy));
    death.Subscribe(dropController);
}

void EnemyBuilder::SubscribeKillCounts(Enemy& enemy) const {
    Event<IDamageReceiver&>& killed = enemy.GetDamageReceiver().OnKilled();
    killed.Subscribe(&enemy, [&enemy, enemies = _enemies] { enemies->Remove(enemy); });
    if (_services.Telemetry && enemy.Data().Tag == TargetTag::EliteEnemy)
        killed.Subscribe(&enemy, [telemetry = _services.Telemetry] { telemetry->TrackEliteEnemyDeath(); });
}

}  // namespace Veskar::Mirel::Game::Enemies
