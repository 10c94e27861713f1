#include "game/combat/weapons/projectile/ProjectileBuilder.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "game/combat/weapons/modifiers/ModifierFactory.h"
#include "game/combat/weapons/projectile/DamageModes.h"

namespace Veskar::Mirel::Game::Weapons {

Projectile* ProjectileBuilder::Build(IProjectileData& data) const {
    const Template* model = Assets::Load<Template>(data.GetPrefabPath());
    if (!model) {
        Log::Error("Prefab does not exist for path: " + data.GetPrefabPath());
        return nullptr;
    }

    SceneObject& shot =
        model->Instantiate({.Position = Vector3::Zero(), .Rotation = Quaternion::Identity(), .Active = false});
    try {
        return &Equip(shot, data);
    } catch (...) {
        shot.Destroy();
        throw;
    }
}

Projectile& ProjectileBuilder::Equip(SceneObject& shot, IProjectileData& data) const {
    auto& projectile = shot.AddComponent<Projectile>();
    const Weapon::IInteractionData* interaction = data.Damage ? data.Damage->Interaction.get() : nullptr;
    IInteractionController& controller = Factories::InteractionFactory::Equip(shot, interaction, _services.ViewBounds);

    Projectiles::ProjectileParts parts;
    parts.Ignorer = &controller;
    parts.Mover = Projectiles::Mover::Create(data.MoveType.get(), shot);
    parts.Dealer = &Factories::DamageFactory::Equip(shot, data.Damage.get(), controller);
    parts.Durability = Factories::DurabilityFactory::GetProviders(data.Durability);
    parts.Modifiers =
        Factories::ModifierFactory::GetProviders(data.Modifiers, {projectile, *parts.Dealer, controller, _services});
    projectile.Initialise(data, std::move(parts));
    return projectile;
}

}  // namespace Veskar::Mirel::Game::Weapons
