#pragma once

// Things that stand on the ground until one kind of trooper comes to work them. Each asset has a pool of its own.

#include <string>
#include <vector>

#include "game/arena/troopers/TrooperData.h"
#include "game/common/pooling/PoolItem.h"
#include "services/items/WeightedItemsSO.h"

namespace Veskar::Mirel::Game::Drops::Data {
struct DropData;
}

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game::Interactables::Data {

struct ActionData : Asset, IPoolData {
    std::string PrefabPath;
    float ActivationDistance = 0;  // metres within which its trooper sets to work
    TrooperData* SupportedTrooper = nullptr;
    Sprite* TrooperIcon = nullptr;
    float UIActivationDistance = 0;  // metres from the hero within which its icon shows

    static void Describe(RulesOf<ActionData>& rules);

    ORVANE_MEMBERS(ActionData, (Asset), PrefabPath, ActivationDistance, SupportedTrooper, TrooperIcon,
                   UIActivationDistance)
};

/// Takes a while, then scatters drops.
struct ProgressableData : ActionData {
    struct Drop {
        std::vector<Game::Drops::Data::DropData*> Drops;
        float MinDistance = 0;  // the ring in which each of them lands
        float MaxDistance = 0;

        ORVANE_MEMBERS(Drop, (), Drops, MinDistance, MaxDistance)
    };

    Drop DropData;
    float Duration = 0;  // seconds of work

    ORVANE_MEMBERS(ProgressableData, (ActionData), DropData, Duration)
};

struct QuarryData : ProgressableData {
    ORVANE_MEMBERS(QuarryData, (ProgressableData))
};

struct VinesFlameData : ProgressableData {
    ORVANE_MEMBERS(VinesFlameData, (ProgressableData))
};

struct TurretData : ActionData {
    int Capacity = 0;  // shots until it is used up
    Game::Weapon::WeaponData* Weapon = nullptr;

    ORVANE_MEMBERS(TurretData, (ActionData), Capacity, Weapon)
};

struct InteractableItem : Framework::Items::ItemBase {
    std::string ItemName() const override { return Action ? Action->Name() : ""; }

    ActionData* Action = nullptr;

    ORVANE_MEMBERS(InteractableItem, (ItemBase), Action)
};

/// What an arena offers at its slots:
///
///     { "m_items": [{ "Item": { "Action": "@Data/Actions/Turret" }, "Weight": 2 }] }
using WeightedActions = Framework::WeightedCollections::WeightedItemCollection<
    Framework::WeightedCollections::BaseWeightedItem<InteractableItem>>;

}  // namespace Veskar::Mirel::Game::Interactables::Data

namespace Veskar::Mirel::Game {
using Interactables::Data::ActionData;
using Interactables::Data::InteractableItem;
using Interactables::Data::ProgressableData;
using Interactables::Data::QuarryData;
using Interactables::Data::TurretData;
using Interactables::Data::VinesFlameData;
using Interactables::Data::WeightedActions;
}  // namespace Veskar::Mirel::Game
