/*
 * Sets up an arena run in which tests can call troopers, place things around them and read what
 * happened. The constructor leaves behind an account that can pay for upgrades, and BuyLevels
 * spends from it. Begin then takes the upgrades from Levels, makes the Crew and starts the run, so
 * levels have to be bought before it. Call starts the run itself when there is no Crew yet. The
 * Add methods place objects straight through the spawners and pools instead of waiting for a phase
 * of the sequence.
 */
#include "tests/game/arena/squad/abilities/CrewFight.h"

#include "game/arena/actions/SquadActionsBuilder.h"
#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "tests/support/game/Dummy.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

// The hooks do nothing, so reaching or failing this objective has no side effects in a fight. It
// just takes the position it is given, which is where the hero has to go.
struct Goal final : Objective {
    void DoComplete() override {}
    void DoFail() override {}
    void DoRemove() override {}
    void DoStart() override {}
    void OnUpdate(float) override {}
    void Initialise(ObjectiveProgressView*, Vector3 position, IPoolingService&) override {
        GetTransform().SetPosition(position);
    }
};

}  // namespace

CrewFight::CrewFight() {
    GameAccount& account = Accounts.Link();
    for (int arena = -1; arena < 8; ++arena) account.ArenaAccountProgression.CompleteArena(arena);
    for (const CurrencyType currency : EnumValues<CurrencyType>())
        account.Inventory.SetQuantity(currency, 1'000'000, {CurrencyChangeReason::Debug});
    // Made after the arenas are completed and the currency is set, so that whatever the service
    // reads while it is built is already in place.
    Levels.emplace(*Assets::Load<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath), Accounts,
                   Stats::StatModifierSystem::GetInstance(), _events);
    Hero->GetPlayerData().BaseDamage.Initialise();
    BuyLevels("Leader", 2);  // a trooper's third level asks for it
}

// Zero levels buy nothing. A refused purchase ends the method at once, and the levels after it are
// not tried.
void CrewFight::BuyLevels(const std::string& kind, int levels) {
    const auto* data = Assets::Load<SquadMemberUpgradeData>("Data/SquadUpgrades/" + kind);
    // The member is found by the address of its data, which relies on Load handing out the same
    // object that the service refers to. The kind must be one that the service lists.
    const auto member = std::ranges::find(Levels->GetAllAvailableSquads(), data, &Upgrades::SquadMember::Data);
    while (levels-- > 0) ASSERT_TRUE(Levels->TryUpgradeSquadMember(*data, *member->State));
}

void CrewFight::Begin() {
    const SquadActionsBuilder actions({*View, Combat->GetDropSpawner()});
    // The builder is captured by copy because the rows go on using it after Begin has returned.
    Combat->Items()->For<ActionData>([actions](ActionData& data) { return actions.Build(data); });
    Combat->Items()->For<ObjectiveData>([this](ObjectiveData&) { return &Add<Goal>("Goal"); });
    // The objective below names this asset as its AreaIndicatorPath, so it must exist before Play.
    Assets::AddFile("Circle.json", R"({ "Name": "Circle", "Components": [{ "$type": "ObjectiveAreaIndicator" }] })");

    Squad = Levels->GetTrooperDataUpgrades();
    Crew.emplace(SquadSetting{.Hero = Hero->GetTransform(), .Pooling = *Pools, .ViewBounds = *View, .Upgrades = Squad});
    Crew->SetTroopersCapacity(6);
    // Play starts the run from Setting, so the squad has to be in there first.
    Setting.Squad = &*Crew;
    // The objective lies 20 m from the start, well outside its activation distance of 3, and so
    // stays idle until ReachObjective goes there. The sequence itself brings no enemies.
    Play(R"("Weapons": ["@Data/Weapons/EnemyShot"],
            "Enemies": [{ "Enemy": "@Data/Enemy/Runner" }, { "Enemy": "@Data/Enemy/Shooter" }],
            "DropSequence": { "$type": "DropSequenceData",
              "Drops": ["@Data/Drops/Gems", "@Data/Drops/Health", "@Data/Drops/ExperienceMedium"],
              "Actions": { "m_items": [
                { "Item": { "Action": "@Data/Actions/Turret" } }, { "Item": { "Action": "@Data/Actions/Mortar" } },
                { "Item": { "Action": "@Data/Actions/Quarry" } }, { "Item": { "Action": "@Data/Actions/BurningVines" } }] } },
            "Objectives": [{ "$type": "ObjectiveData", "AreaIndicatorPath": "Circle", "ActivationDistance": 3,
                             "FailureDistance": 100, "ReachDuration": 1000, "Duration": 10 }],
            "Sequence": [{ "Spawns": [{ "$type": "ObjectivePhaseData", "Offset": [0, 0, -20] }] }])");
    RunSteps(1);
}

TrooperController& CrewFight::Call(const std::string& kind) {
    // Crew is filled by Begin alone, so it also tells whether the run has begun.
    if (!Crew) Begin();
    Crew->SpawnTrooper(Kind(kind));
    RunSeconds(2);
    // A new trooper is added at the end of the list, so the last one is the one just called.
    return *Crew->Troopers().at(Crew->Troopers().size() - 1);
}

const CrewFight::Post& CrewFight::AddPost(Vector3 position) {
    const Dummy dummy(Combat->Targets(), position);
    dummy.Ball.SetCentre({0, 0.6f, 0});
    dummy.Ball.SetTrigger(true);
    dummy.Receiver.SetMaxHealth(_postHealth);
    const auto post = std::make_shared<Post>();
    post->Hits.reserve(5000);  // a post must not allocate in a fight
    // The subscription shares ownership of the post, which keeps the returned reference valid
    // after the local pointer is gone.
    dummy.Receiver.DamageObservers().Subscribe(post);
    return *post;
}

Enemy& CrewFight::AddCrab(Vector3 position) {
    EnemyData& crab = *Assets::Load<EnemyData>("Data/Enemy/Runner");
    return *Combat->GetEnemySpawner().Spawn(crab, nullptr, nullptr, position, crab.Layer);
}

CoverSlot& CrewFight::AddCover(Vector3 position) {
    auto& slot = Add<CoverSlot>("Cover");
    slot.GetTransform().SetPosition(position);
    return slot;
}

Ref<ICollectable> CrewFight::AddDrop(const std::string& drop, Vector3 position) {
    DropData* data = Assets::Load<DropData>("Data/Drops/" + drop);
    return Combat->GetDropSpawner().Spawn(data, position)->GetComponent<ICollectable>()->UntilReturned();
}

// A turret gets a state with the capacity from its data; other actions get a plain progress state.
// The run must have begun, since Begin registers how actions are built.
Ref<Interactables::ActionItem> CrewFight::AddAction(const std::string& action, Vector3 position) {
    auto* data = Assets::Load<ActionData>("Data/Actions/" + action);
    auto* item = Pools->Get<Interactables::ActionItem>(data);
    if (const auto* turret = As<TurretData>(data))
        item->Setup(std::make_shared<Interactables::TurretState>(turret->Capacity), position);
    else
        item->Setup(std::make_shared<Interactables::ProgressableState>(), position);
    // The pool may hand the same item out again, so the reference is tied to this use and not just
    // to the address.
    return {item, item->ThisUse()};
}

// One step within 3 m is enough to activate the objective. Back at the start the hero is 20 m
// away, far less than the failure distance of 100, so the objective goes on without him.
void CrewFight::ReachObjective() {
    const Vector3 home = PlaceOf(*Hero);
    MoveHero({0, 0, -20});
    RunSteps(1);
    MoveHero(home);
    ASSERT_TRUE(Sequencer->IsObjectivePhaseActive());
}

int CrewFight::CountLying(const std::string& drop) {
    const auto& lying = Assets::Load<CollectablesContainerData>(CollectablesContainerData::ResourcePath)->Find();
    return static_cast<int>(std::ranges::count_if(
        lying, [&](const Ref<ICollectable>& it) { return it->GetCollectData()->Name() == drop; }));
}

}  // namespace Veskar::Mirel::Game::Squads
