#pragma once

// The shipped gear and the shipped hero's data, with an account that owns nothing.

#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/gear/GearService.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {

struct GearWorld : AccountWorld {
    using enum GearQualityType;

    GearWorld() : AccountWorld({.Registrations = {RegisterAllTypes}}) {
        HeroData.BaseDamage.Initialise();
        StartGear();
    }

    /// From what the account holds now.
    void StartGear() {
        auto& modifiers = Stats::StatModifierSystem::GetInstance();
        modifiers.ClearAllStatModifiers();
        Gear.emplace(Rules, Account().Inventory, modifiers, Account().GearAccountInventory, HeroData);
    }

    GearPiece Give(const std::string& id, GearQualityType quality = Grey, int level = 1) {
        GearPiece piece = GearPiece::Create(*Gear->GetGearPieceDataById(id), quality, level);
        Gear->AddGear({piece});
        return piece;
    }
    GearPiece Wear(const std::string& id, GearQualityType quality = Grey, int level = 1) {
        GearPiece piece = Give(id, quality, level);
        Gear->EquipGear(*piece.State, true);
        return piece;
    }

    /// The account's list in short: "oilskin Grey 2 worn".
    std::vector<std::string> Stored() {
        std::vector<std::string> lines;
        for (const auto& it : Account().GearAccountInventory.LoadAccountGear())
            lines.push_back(
                Format("{0} {1} {2}{3}", it->GearId, it->Quality, it->Level, it->IsEquipped ? " worn" : ""));
        return lines;
    }

    GearGlobalData& Rules = Assets::Require<GearGlobalData>(GearGlobalData::DefaultPath);
    PlayerData& HeroData = Assets::Require<PlayerData>(PlayerData::DefaultPath);
    std::optional<GearService> Gear;
};

}  // namespace Veskar::Mirel::Game
