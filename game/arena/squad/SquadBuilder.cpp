#include "game/arena/squad/SquadBuilder.h"

#include "engine/assets/Require.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "game/arena/actions/CoverSlot.h"
#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/Turret.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/TrooperView.h"
#include "game/arena/squad/downing/DeathObservers.h"
#include "game/arena/squad/downing/ReviveController.h"
#include "game/arena/squad/movement/CharacterControllerCollisionDetector.h"
#include "game/arena/squad/movement/FollowTransformRotator.h"
#include "game/arena/squad/movement/ShootingAnimatorController.h"
#include "game/arena/squad/states/TrooperStates.h"
#include "game/combat/damage/Blast.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyTrap.h"
#include "game/combat/feedback/AudioObservers.h"
#include "game/combat/feedback/DamageObservers.h"
#include "game/combat/hero/TrooperHealthObserver.h"
#include "game/common/actors/TargetContainerData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

/// Null, and a warning, unless it is there and has all these parts.
template <class... Parts>
const Template* LoadTemplateWith(const std::string& path) {
    const auto* original = Assets::Load<Template>(path);
    if (original && (original->Root().GetComponentInChildren<Parts>() && ...)) return original;
    Log::Warning("Nothing spawned for path: " + path);
    return nullptr;
}

/// Those he has from the start and those he has bought, in the order of his data.
std::vector<const IAbilityData*> OwnedAbilities(const TrooperData& data, const SquadMemberUpgradeState& upgrades) {
    std::vector<const IAbilityData*> owned;
    if (!data.HasAbilities) return owned;
    for (int index = 0; index < std::ssize(data.Abilities); ++index)
        if (upgrades.UnlockedAbilities.contains(index) || std::ranges::count(data.DefaultAbilitiesIndex, index) > 0)
            owned.push_back(data.Abilities[index].get());
    return owned;
}

}  // namespace

/// A trooper in the making.
struct SquadBuilder::Recruit {
    TrooperData& Data;
    const SquadMemberUpgradeState* Upgrades;  // may be null
    FormationSlot& Slot;
    SceneObject& Root;
    TrooperView& View;
    CapsuleMover& Body;
};

SquadBuilder::SquadBuilder(const SquadSetting& setting, SquadService& squadService)
    : _setting(setting),
      _squadService(squadService),
      _abilityFactory(setting.Hero, Assets::Require<EnemiesContainerData>(), Assets::Require<TurretsContainerData>(),
                      Assets::Require<ActionsContainerData>(), Assets::Require<EnemyTrapsContainerData>()) {
    const SquadFormationController* formation = Assets::Require<SquadFormationData>().Formation;
    if (!formation) return;
    _squadFormationController = Instantiate(*formation);
    _squadFormationController->Initialise(setting.Hero, setting.ViewBounds);
}

void SquadBuilder::BindGameplaySequencer(GameplaySequencing::GameplaySequencer& sequencer) {
    _abilityFactory.BindGameplaySequencer(Assets::Require<CoverSlotsContainerData>(), sequencer);
}

TrooperController* SquadBuilder::Build(TrooperData& data, FormationSlot& slot) const {
    const Template* common = LoadTemplateWith<CapsuleMover, Canvas>(TrooperTemplatePath);
    if (!common) return nullptr;
    if (data.PrefabPath.empty()) {
        Log::Warning("Prefab path for trooper is null");
        return nullptr;
    }
    const Template* figure = LoadTemplateWith<TrooperView, TrooperAnimatorEvents>(data.PrefabPath);
    if (!figure) return nullptr;

    SceneObject& root = common->Instantiate();
    try {
        SceneObject& model = figure->Instantiate(&root);
        const Recruit recruit{data,
                              FindUpgradeState(data),
                              slot,
                              root,
                              *model.GetComponentInChildren<TrooperView>(),
                              *root.GetComponentInChildren<CapsuleMover>()};
        TrooperController& trooper = AddController(recruit, PrepareShooter(recruit));
        auto& stateMachine = root.AddComponent<TrooperStateMachine>();
        ObserveHits(trooper);
        ObserveFall(trooper, stateMachine, slot);
        SetTrooperStateMachine(recruit, trooper, stateMachine);

        model.GetComponentInChildren<TrooperAnimatorEvents>()->OnLanded.Subscribe(&trooper, [&data, &root] {
            Blast(root.GetTransform().Position(), data.LandingDamageRadius, data.LandingDamage,
                  Assets::Load<DamageCategory>(DamageCategory::DefaultPath));
        });
        trooper.Land(slot.GetTransform().Position());
        return &trooper;
    } catch (...) {
        root.Destroy();
        throw;
    }
}

const SquadMemberUpgradeState* SquadBuilder::FindUpgradeState(const TrooperData& data) const {
    const auto found = std::ranges::find(_setting.Upgrades, &data, &TrooperUpgrades::Trooper);
    return found != _setting.Upgrades.end() ? found->State.get() : nullptr;
}

ActorWeaponsController& SquadBuilder::PrepareShooter(const Recruit& recruit) const {
    auto& weapons = recruit.Root.AddComponent<ActorWeaponsController>();
    weapons.Initialise(recruit.View.WeaponHolder.Get(), {_setting.Pooling, _setting.ViewBounds, _setting.Audio});
    WeaponData* upgrade = recruit.Upgrades ? recruit.Upgrades->WeaponUpgrade : nullptr;
    for (const WeaponEquipData& entry : recruit.Data.Weapons) {
        weapons.AddListedWeapon({.Data = entry.IsPrimary && upgrade ? upgrade : entry.WeaponData,
                                 .IsPrimary = entry.IsPrimary,
                                 .TargetOverride = entry.OverrideTargetTag ? &entry : nullptr});
    }
    return weapons;
}

TrooperController& SquadBuilder::AddController(const Recruit& recruit, ActorWeaponsController& weapons) const {
    SceneObject& root = recruit.Root;
    auto& receiver = root.AddComponent<DamageReceiver>();
    receiver.SetMaxHealth(recruit.Data.MaxHealth);

    auto& trooper = root.AddComponent<TrooperController>();
    trooper.Initialise({
        .Data = &recruit.Data,
        .View = &recruit.View,
        .Body = &recruit.Body,
        .Weapons = &weapons,
        .Receiver = &receiver,
        .Target = &root.AddComponent<Target>(),
        .Targets = &Assets::Require<TargetContainerData>(),
        .HealthBar =
            std::make_shared<TrooperHealthObserver>(*root.GetComponentInChildren<Canvas>(), recruit.Data.MaxHealth),
    });
    return trooper;
}

void SquadBuilder::ObserveHits(const TrooperController& trooper) const {
    const TrooperData& data = trooper.GetTrooperData();
    DamageReceiver& receiver = trooper.GetDamageReceiver();
    auto& hits = receiver.DamageObservers();
    hits.Subscribe(std::make_shared<AudioLowHealthObserver>(_setting.Audio, data.LowHealthSfx,
                                                            data.LowHealthSfxTreshold, &receiver));
    hits.Subscribe(trooper.Parts().HealthBar);
    hits.Subscribe(
        std::make_shared<TrooperVfxDamageObserver>(data.HitVfxData, trooper.GetTransform(), &_setting.Pooling));
}

void SquadBuilder::ObserveFall(TrooperController& trooper, TrooperStateMachine& stateMachine,
                               FormationSlot& slot) const {
    const TrooperData& data = trooper.GetTrooperData();
    const auto takeLeaveOn = [&](Observable<DestroyObserverParams>& death) {
        death.Subscribe(std::make_shared<AudioDestroyObserver>(_setting.Audio, data.DeathSfx));
        death.Subscribe(std::make_shared<ToastDestroyObserver>(_setting.Toasts, data.ToastDataDeath));
        death.Subscribe(std::make_shared<SquadSizeDestroyObserver>(_squadService, slot, _squadFormationController));
    };

    auto& fall = trooper.GetDamageReceiver().DestroyObservers();
    if (data.CanBeRevived) {
        auto revive = std::make_shared<ReviveController>(trooper, stateMachine, _setting.Toasts, _setting.Indicators);
        takeLeaveOn(revive->DeathObservers());
        fall.Subscribe(revive);
    } else {
        takeLeaveOn(fall);
        fall.Subscribe(std::make_shared<AnimationDeathObserver>(trooper, stateMachine));
    }
}

void SquadBuilder::SetTrooperStateMachine(const Recruit& recruit, TrooperController& trooper,
                                          TrooperStateMachine& stateMachine) const {
    const TrooperData& data = recruit.Data;
    if (!recruit.Upgrades) return Log::Warning("No upgrade state for: " + data.Name());

    const FollowTransformMoverData& moverData = data.FollowTransformMoverData;
    AbilityOwner owner{
        .Data = data,
        .TransformToMove = recruit.Root.GetTransform(),
        .TransformToRotate = recruit.View.GetTransform(),
        .CharacterController = recruit.Body,
        .Animator = trooper.GetAnimator(),
        .Speed = Random::Range(moverData.Speed.x, moverData.Speed.y),
        .Controller = trooper,
        .MoverData = moverData,
        .CollisionDetector = recruit.Body.GetComponent<CharacterControllerCollisionDetector>(),
        .ShouldRotateManually = !data.HasWeapons || !data.HasPrimaryWeapon(),
    };

    const auto mover = std::make_shared<FollowTransformMover>(
        moverData, recruit.Body, owner.TransformToMove, owner.Speed, Assets::Require<EnemiesContainerData>(),
        Assets::Require<EnemyTrapsContainerData>(), owner.Animator, owner.CollisionDetector);
    mover->SetTarget(&recruit.Slot.GetTransform());

    Updates updates;
    if (owner.ShouldRotateManually) {
        const auto rotator = std::make_shared<FollowTransformRotator>(moverData, owner.TransformToRotate);
        rotator->SetTarget(&recruit.Slot.GetTransform());
        updates.push_back(rotator);
    }
    owner.ShootingAnimator = std::make_shared<ShootingAnimatorController>(
        mover, owner.TransformToMove, owner.Animator, recruit.View.Tolerance, *trooper.Parts().Weapons);
    updates.push_back(owner.ShootingAnimator);

    const auto rejoin =
        std::make_shared<RejoinTrooperState>(trooper, _setting.Hero, _setting.ViewBounds, recruit.Slot.GetTransform());
    std::vector<TrooperStateTransition> transitions{{[rejoin] { return rejoin->IsDue(); }, 0, rejoin}};
    std::ranges::move(_abilityFactory.GetAbilities(OwnedAbilities(data, *recruit.Upgrades), owner),
                      std::back_inserter(transitions));
    stateMachine.Initialise(std::make_shared<UpdateTrooperState>(std::move(updates), FixedUpdates{mover}),
                            std::move(transitions));
}

}  // namespace Veskar::Mirel::Game::Squads
