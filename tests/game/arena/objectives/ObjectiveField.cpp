#include "tests/game/arena/objectives/ObjectiveField.h"

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/Unit.h"

namespace Veskar::Mirel::Game {
namespace {

template <class T>
T& Instantiated(const char* path, SceneObject* parent = nullptr) {
    return *Assets::Load<Template>(path)->Instantiate(parent).GetComponent<T>();
}

}  // namespace

ObjectiveField::ObjectiveField()
    : TestWorld({.Registrations = {RegisterAllTypes}}),
      FixedView({16, 20, 36}),
      Pools(std::make_shared<Mirel::Services::PoolingService>()),
      Hero(Instantiated<Player>("Prefabs/Player")),
      Panel(Instantiated<ObjectiveProgressView>("Prefabs/UI/ObjectivePanel", &Add<Canvas>("Screen").GetObject())),
      Combat({.Pooling = Pools, .ViewBounds = *this, .Player = Hero, .TimeScale = &TimeScale}),
      Units(*Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath)),
      Builder({Units, Combat.Targets(), *this, Combat.GetEnemySpawner()}) {
    Combat.Items()->For<ObjectiveData>([this](ObjectiveData& data) { return Builder.Build(data); });
}

void ObjectiveField::Prepare(const std::string& path) {
    Data = Assets::Load<ObjectiveData>(path);
    auto plan = std::make_shared<PoolPlan>();
    plan->AddShot(*Assets::Load<WeaponData>("Data/Weapons/Rifle"));
    plan->AddShot(*Assets::Load<WeaponData>("Data/Weapons/EnemyShot"));
    for (const std::string enemy : {"Runner", "Flock", "Burrower", "HermitKing"})
        plan->AddEnemy(*Assets::Load<EnemyData>("Data/Enemy/" + enemy));
    for (const StaticDrop& reward : Data->Drops) plan->AddDrop(*reward.Drop);
    plan->AddNumbers(*Assets::Load<DamageIndicatorData>(DamageIndicatorData::ResourcePath));
    plan->Behaviours[Data] = {};
    Pools->Set(plan, Combat.Items(), TimeScale);
    Pools->CreateAllPools();

    Hero.Setup();
    Hero.Initialise(*this);
    Hero.Kickstart();
}

void ObjectiveField::Place(const std::string& path) {
    Prepare(path);
    Goal = Pools->Get<Objective>(Data);
    Goal->Initialise(&Panel, Spot, *Pools);
    Run(1);
}

void ObjectiveField::Start() {
    Goal->DoStart();
    Fight(1);
}

void ObjectiveField::Fight(float seconds) {
    for (const float end = Timer + seconds; Timer < end && !Goal->IsCompleted(); RunSteps())
        Goal->OnUpdate(Timer += Clock::StepLength);
}

void ObjectiveField::ArmHero() {
    Hero.GetActorWeaponsController().SetPrimaryWeapon(*Assets::Load<WeaponData>("Data/Weapons/Rifle"));
}

DamageReceiver& ObjectiveField::UnitAt(const std::string& path) const {
    return *Goal->GetObject().FindChild(path)->GetComponent<DamageReceiver>();
}

std::vector<std::string> ObjectiveField::Exposed() const {
    std::vector<std::string> names;
    for (const Ref<Target>& target : Combat.Targets().ContainerData::Find()) {
        if (target->Tag != TargetTag::Undefined && target->Tag != TargetTag::MiniBoss) continue;
        if (target.Get() == &Hero.GetTarget()) continue;
        EXPECT_TRUE(target->GetComponent<Collider>()->IsEnabled());
        EXPECT_TRUE(Units.Contains(target->GetComponent<Unit>()));
        names.push_back(target->Name());
    }
    return names;
}

std::string ObjectiveField::PanelText(const std::string& label) const {
    return Panel.GetObject().FindChild(label)->GetComponent<Label>()->Text();
}

}  // namespace Veskar::Mirel::Game
