#pragma once

// Pools, a marksman who stands at the origin and faces north, and dummies to shoot at.

#include <deque>
#include <map>

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/combat/weapons/spawning/ProjectileSpawner.h"
#include "game/common/actors/Unit.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/Dummy.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {

/// Members of a shot's data, as JSON.
using Members = std::map<std::string, std::string>;

inline constexpr const char* TenDamage = R"("Damage": { "$type": "Stat", "DefaultValue": 10 }, "Layer": "Enemy")";

inline std::string Typed(const std::string& type, const std::string& members = "") {
    return R"({ "$type": ")" + type + (members.empty() ? "\"" : "\", ") + members + " }";
}

inline std::string Lasting(const std::string& entries, const std::string& effect = "") {
    return R"({ "Durability": [)" + entries + "]" + (effect.empty() ? "" : ", ") + effect + " }";
}

inline std::string Seconds(float duration) {
    return Typed("LifetimeData", "\"Duration\": " + std::to_string(duration));
}

inline std::string Hits(int amount) {
    return Typed("HitData", "\"Amount\": " + std::to_string(amount));
}

inline std::string Hurting(const std::string& type, const std::string& members = "") {
    const std::string ball = Typed("ColliderInteractionData", R"("Type": "Sphere", "Size": 0.5)");
    return Typed(type, members + TenDamage + ", \"Interaction\": " + ball);
}

inline std::string AtNearest(const std::string& type, const std::string& members = "") {
    return Typed(type, members + "\"Target\": " + Typed("NearestTargetData"));
}

/// Unless `members` say otherwise: due north at 10 m/s, for ever, dealing 10 to each enemy on the way.
inline std::string ShotJson(Members members) {
    members.insert({{"TargetLayer", R"("Enemy")"},
                    {"MoveType", Typed("TransformData")},
                    {"Direction", Typed("ForwardData", "\"Target\": " + Typed("NoTargetData"))},
                    {"Speed", "10"},
                    {"Damage", Hurting("StaticDamageData")},
                    {"Spawn", Typed("DefaultSpawnData")},
                    {"Durability", Lasting(Typed("IndestructibleData"))}});
    std::string json;
    for (const auto& [name, value] : members) json += (json.empty() ? "\"" : ", \"") + name + "\": " + value;
    return json;
}

struct RecordedDrops : IDropSpawner {
    DroppableController* Spawn(DropData*, Vector3 position) override {
        Places.push_back(position);
        return nullptr;
    }

    std::vector<Vector3> Places;
};

class ShotWorld : public testing::Test {
protected:
    struct Gun {
        Gun(ShotWorld& world, WeaponData& data)
            : Data(data),
              Finders(data, world._marksman, world._view),
              Spawner(world._pools, data, Finders, world._marksman, world._marksman) {}

        Projectile& Fire() {
            Finders.Nearest().Find();
            return *Spawner.Spawn();
        }

        WeaponData& Data;
        Weapon::UtilsController Finders;
        ProjectileSpawner Spawner;
    };

    Gun& Arm(Members members = {}, const std::string& model = "Bullet") {
        members["Behaviour"] = Typed("InstantData");
        members["Resources"] = R"({ "ProjectileModelPath": "Prefabs/Shots/)" + model + "\" }";
        const std::string path = Format("Data/Gun{0}", _guns.size());
        Assets::AddFile(path + ".json", Typed("WeaponData", ShotJson(std::move(members))));
        return _guns.emplace_back(*this, *Assets::Load<WeaponData>(path));
    }

    /// A metre across.
    DamageReceiver& AddDummy(Vector3 position, float health = 100) {
        const Dummy dummy(_targets, position);
        _units.Add(dummy.Object.AddComponent<Unit>());
        dummy.Receiver.SetMaxHealth(health);
        return dummy.Receiver;
    }

    /// The objects made from that template which are shown now, or with `Include::Inactive` all there are.
    static std::vector<SceneObject*> Copies(std::string_view model, Include include = Include::Active) {
        std::vector<SceneObject*> copies = Scenes::Roots();
        std::erase_if(copies, [&](const SceneObject* object) {
            return !object->Name().starts_with(model) || (include == Include::Active && !object->IsActive());
        });
        return copies;
    }

    static testing::AssertionResult IsAt(const Component& thing, Vector3 place, float tolerance = 0.01f) {
        const Vector3 at = thing.GetTransform().Position();
        if (Distance(at, place) <= tolerance) return testing::AssertionSuccess();
        return testing::AssertionFailure() << Format("it is at {0}, {1}, {2}", at.x, at.y, at.z);
    }

    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    TargetContainerData& _targets = *Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath);
    UnitsContainerData& _units = *Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath);
    Transform& _marksman = SceneObject::Create("Marksman").GetTransform();
    FixedView _view{{20, 10, 12}};
    RecordedDrops _drops;
    PoolsOnDemand _pools{_view, &_drops};
    std::deque<Gun> _guns;
};

inline std::string Modifier(const std::string& type, const std::string& members) {
    return "[" + Typed(type, members) + "]";
}

inline std::string Releasing(const std::string& behaviour, Members spark = {{"Speed", "0"}}) {
    spark["PrefabPath"] = R"("Prefabs/Shots/Spark")";
    return Modifier("SubProjectileModifierData", R"("SubProjectiles": [{ "Behaviour": )" + behaviour +
                                                     R"(, "Projectile": { )" + ShotJson(spark) + " } }]");
}

inline std::string Burning(const std::string& members) {
    return Modifier("AreaOnHitDamageOverTimeModiferData",
                    R"("PrefabPath": "Prefabs/Shots/BurningGround", "Damage": { "$type": "Stat", "DefaultValue": 1 },
                       "Size": 1.5, "Delay": 0.5, "Layer": ["Enemy", "Area"], )" +
                        members);
}

inline std::string Shaking(const std::string& members) {
    return Modifier("ShockWaveModifierData", R"("ShockWaves": [{ "PrefabPath": "Prefabs/Shots/ShockWave", )" + members +
                                                 ", " + TenDamage + " }]");
}

}  // namespace Veskar::Mirel::Game
