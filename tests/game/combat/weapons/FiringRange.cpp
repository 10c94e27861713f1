#include "tests/game/combat/weapons/FiringRange.h"

#include "app/AllTypes.h"
#include "game/common/actors/Unit.h"
#include "tests/support/game/Dummy.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr std::pair<std::string_view, std::string_view> k_plainWeapon[] = {
    {"Resources", R"({"ProjectileModelPath": "Prefabs/Shots/Bullet"})"},
    {"TargetLayer", R"("Enemy")"},
    {"MoveType", R"({"$type": "TransformData"})"},
    {"Behaviour", R"({"$type": "InstantData", "Capacity": 1})"},
    {"Spawn", R"({"$type": "DefaultSpawnData"})"},
    {"Direction", R"({"$type": "ForwardData", "Target": {"$type": "NoTargetData"}})"},
    {"Speed", "1"},
    {"Damage", R"({"$type": "StaticDamageData", "Interaction": {"$type": "ColliderInteractionData", "Size": 0.5}})"},
    {"Durability", R"({"Durability": [{"$type": "IndestructibleData"}]})"},
};

}  // namespace

FiringRange::FiringRange()
    : TestWorld({.Registrations = {RegisterAllTypes}}),
      Targets(*Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath)),
      Actor(SceneObject::Create("Actor")),
      Arms(Actor.AddComponent<ActorWeaponsController>()) {
    Arms.Initialise(nullptr, {Pools, View});
}

WeaponData& FiringRange::Design(const std::string& members, const std::string& name) {
    std::string text = R"({"$type": "WeaponData")";
    for (const auto& [member, value] : k_plainWeapon) {
        const std::string key = '"' + std::string(member) + "\": ";
        if (members.find(key) == members.npos) text += ", " + key + std::string(value);
    }
    const std::string path = "Designs/" + (name.empty() ? "Weapon" + std::to_string(++_designs) : name);
    Assets::AddFile(path + ".json", text + (members.empty() ? "" : ", ") + members + "}");
    return *Assets::Load<WeaponData>(path);
}

Target& FiringRange::AddDummy(Vector3 position, TargetTag tag, std::string_view layer) {
    const Dummy dummy(Targets, position, layer);
    dummy.Ball.SetCentre({0, 0.5f, 0});
    dummy.Mark.Tag = tag;
    dummy.Receiver.SetMaxHealth(DummyHealth);
    Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath)->Add(dummy.Object.AddComponent<Unit>());
    return dummy.Mark;
}

}  // namespace Veskar::Mirel::Game
