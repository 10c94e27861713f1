/*
 * Builds a world in which enemies can be defined, pooled and spawned in a few calls. The
 * constructor tells the pools how to build enemies, effects and projectiles, and adds the hero as
 * prey. Define then writes an asset and Shipped loads it and opens the pools it needs; Spawn
 * relies on those, so data must go through one of the two first.
 */
#include "tests/game/combat/enemies/EnemyField.h"

#include "app/AllTypes.h"
#include "engine/base/Format.h"
#include "engine/physics/Collider.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/combat/weapons/projectile/ProjectileBuilder.h"

namespace Veskar::Mirel::Game::Enemies {

EnemyField::EnemyField()
    : TestWorld({.Registrations = {RegisterAllTypes}}),
      FixedView({40, 20, 40}),
      Items(std::make_shared<Mirel::Services::Pooling::PoolItemBuilder>()),
      Targets(*Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath)),
      Registry(*Assets::Load<EnemiesContainerData>(EnemiesContainerData::ResourcePath)),
      Builder({.Pooling = Pools, .ViewBounds = *this, .TimeScale = &TimeScale, .Telemetry = this}),
      Spawner(Pools, Targets, HeroSpeed, Registry, this),
      _config(std::make_shared<Mirel::Services::Config::ListedPoolingConfig>()) {
    Items->ForExactly<EnemyData>([this](EnemyData& data) { return Builder.Build(data); });
    Items->ForExactly<VfxData>(VfxPoolItem::Build);
    Items->For<IProjectileData>([this](IProjectileData& data) {
        return ProjectileBuilder({Pools, *this}).Build(data);
    });
    // The configuration has no behaviours yet; AddPool adds them later through the same shared
    // pointer.
    Pools.Set(_config, Items, TimeScale);
    Hero = AddPrey("Player", {});

    Assets::AddFile("Ball.json", R"({ "Name": "Ball", "Components": [ { "$type": "EnemyView" },
                                      { "$type": "SphereCollider", "IsTrigger": true } ] })");
}

// Null and known data are passed over, so callers may hand in optional fields and repeat
// themselves. Frames run until the pools are ready, so the data can be spawned on return.
void EnemyField::AddPool(IPoolData* data) {
    if (!data || _config->GetPoolBehaviour(data)) return;

    _config->Behaviours[data] = {.StartSize = 0};
    Pools.Initialise();
    while (!Pools.IsReady()) {
        RunFrames();
        Pools.Update();
    }
}

// The members are bare JSON text placed between a comma and the closing brace, so they must not be
// empty. Each call takes a new name, Kind1, then Kind2, and thus gets its own asset and pool. Ball
// is the art unless the members mention ArtPath.
EnemyData& EnemyField::Define(const std::string& members) {
    std::string text = R"({ "$type": "EnemyData", "Layer": "Enemy", "Health": 10, "Rigidbody": { "Mass": 1 }, )";
    if (members.find("ArtPath") == members.npos) text += R"("ArtPath": "Ball", )";
    const std::string name = Format("Kind{0}", ++_kinds);
    Assets::AddFile("Data/Enemy/" + name + ".json", text + members + "}");
    return Shipped(name);
}

EnemyData& EnemyField::Shipped(const std::string& name) {
    auto& data = *Assets::Load<EnemyData>("Data/Enemy/" + name);
    AddPool(&data);
    AddPool(data.HitVfxData);
    AddPool(data.DeathVfxData);
    // An enemy's weapons may have been loaded along with it, so every loaded asset is tried; As
    // gives null for other kinds, which AddPool skips.
    for (Asset* asset : Assets::Loaded()) AddPool(As<WeaponData>(asset));
    return data;
}

Enemy& EnemyField::Spawn(EnemyData& data, Vector3 position, const std::vector<StaticDrop>* drops) {
    return *Ref(Spawner.Spawn(data, nullptr, drops, position, data.Layer));
}

DamageReceiver& EnemyField::AddPrey(const std::string& name, Vector3 position) {
    SceneObject& prey = SceneObject::Create(name);
    prey.SetLayer(Layers::Find("Player"));
    prey.GetTransform().SetPosition(position);
    prey.AddComponent<Body>().SetKinematic(true);
    auto& collider = prey.AddComponent<CapsuleCollider>();
    collider.SetCentre({0, 0.5f, 0});
    collider.SetTrigger(true);
    // The spawner was given this same container, which is how its enemies can come to know of the
    // prey.
    Targets.Add(prey.AddComponent<Target>());
    auto& receiver = prey.AddComponent<DamageReceiver>();
    receiver.SetMaxHealth(_preyHealth);
    return receiver;
}

}  // namespace Veskar::Mirel::Game::Enemies
