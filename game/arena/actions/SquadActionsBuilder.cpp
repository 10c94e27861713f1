/*
 * Builds a pool's action item from its data. Build picks the maker by the class of the data; the
 * maker instantiates the template, adds the action component, then a controller that refers to it,
 * and last initialises the action with that controller. A missing template or weapon gives null
 * before any component is added.
 */
#include "game/arena/actions/SquadActionsBuilder.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "game/arena/actions/ActionDisplays.h"
#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/Turret.h"

namespace Veskar::Mirel::Game::Interactables::Builder {
namespace {

/// Undoes the turn with which a turret is placed.
constexpr Vector3 k_UI_FaceCamera_Rotation{50, 210, 0};

// The object starts at the origin; the item's Setup moves it to its slot on each use.
SceneObject* InstantiateTemplateOf(const ActionData& data) {
    if (const auto* original = Assets::Load<Template>(data.PrefabPath))
        return &original->Instantiate({.Position = Vector3{}});

    Log::Error("Error loading prefab from path: " + data.PrefabPath);
    return nullptr;
}

}  // namespace

ActionItem* SquadActionsBuilder::Build(const ActionData& data) const {
    // The exact class is what entitles each branch to its static cast. A new kind of data needs a
    // branch here and another in NewStateOf of the actions service, which throws for unknown kinds
    // too.
    if (IsExactly<TurretData>(&data)) return BuildTurret(static_cast<const TurretData&>(data));
    if (IsExactly<QuarryData>(&data)) return BuildProgressable<Quarry>(static_cast<const QuarryData&>(data));
    if (IsExactly<VinesFlameData>(&data))
        return BuildProgressable<VinesFlame>(static_cast<const VinesFlameData&>(data));
    throw ArgumentOutOfRangeError("data");
}

ActionItem* SquadActionsBuilder::BuildTurret(const TurretData& data) const {
    // Tested before the template is instantiated, so that a failure leaves no object behind.
    // Turret::Initialise dereferences the weapon without a check.
    if (!data.Weapon) {
        Log::Error("A turret has no weapon: " + data.Name());
        return nullptr;
    }
    SceneObject* object = InstantiateTemplateOf(data);
    if (!object) return nullptr;

    // The ring may be inactive in the template, hence the wider search.
    if (auto* display = object->GetComponentInChildren<ActionDisplay>(Include::Inactive))
        display->GetTransform().SetLocalRotation(Quaternion::Euler(k_UI_FaceCamera_Rotation));
    auto& turret = object->AddComponent<Turret>();
    // The turret must already be on the object, since AddController reaches the object through it.
    turret.Initialise(data, AddController(turret, data), _services.ViewBounds);
    return &turret;
}

template <class Kind>
ActionItem* SquadActionsBuilder::BuildProgressable(const ProgressableData& data) const {
    SceneObject* object = InstantiateTemplateOf(data);
    if (!object) return nullptr;

    auto& action = object->AddComponent<Kind>();
    action.Initialise(data, AddController(action, data), _services.DropSpawner);
    return &action;
}

ActionUIController& SquadActionsBuilder::AddController(ActionItem& action, const ActionData& data) const {
    auto& controller = action.GetObject().AddComponent<ActionUIController>();
    controller.Initialise(action, data.UIActivationDistance, _services.Squad, _services.Indicators);
    return controller;
}

}  // namespace Veskar::Mirel::Game::Interactables::Builder
