#pragma once

// A kind of gear, as designers describe it. What the player owns of it are `GearPieceState`s that bear its id.
// Its texts are English, and are translated where they are shown.

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/common/loot/Currency.h"
#include "game/common/loot/GearQuality.h"
#include "game/economy/account/GearPieceState.h"
#include "game/economy/gear/GearEffects.h"

namespace Veskar::Mirel::Game {

/// Only chooses the label of a piece's bonus. What the bonus changes is said by the piece's tags.
enum class GearModifierType { Unassigned, Damage, Health };
ORVANE_ENUM(GearModifierType, Unassigned, Damage, Health)

struct GearPieceQualitySettings {
    GearQualityType Quality = GearQualityType::Grey;
    int BaseValue = 0;           // the bonus at level 1
    int LevelStatIncrement = 0;  // what each further level adds
    std::string EffectDescription;
    std::vector<std::shared_ptr<IGearEffectProvider>> Effects;

    ORVANE_MEMBERS(GearPieceQualitySettings, (), Quality, BaseValue, LevelStatIncrement, EffectDescription, Effects)
};

struct GearPieceData : Asset {
    /// Both throw for a quality that has no settings.
    Stats::StatModifier GetTotalStatModifierForLevel(GearQualityType gearQuality, int gearLevel) const;
    int GetQualityBaseStatValue(GearQualityType gearQuality) const;

    /// Those of the quality and of all below it. None is null.
    std::vector<const IGearEffectProvider*> GetTotalEffectsForQuality(GearQualityType gearQuality) const;

    /// `Empty` for a piece without a slot.
    CurrencyType GetBluePrintCurrency() const;

    std::string GearId;  // saves hold it: it may never change
    std::string GearName;
    std::string GearDescription;
    GearPieceType GearType = GearPieceType::Weapon;
    GearModifierType ModifierType = GearModifierType::Unassigned;
    Sprite* GearIcon = nullptr;
    Weapon::WeaponData* WeaponData = nullptr;                   // in the weapon slot, the hero's primary weapon
    std::vector<Stats::SingleTag*> TargetStatTags;              // of the stat that the bonus raises
    GearQualityType MaxGearQuality = GearQualityType::Grey;     // merging stops here; rolls do not
    std::vector<GearPieceQualitySettings> GearQualitySettings;  // one for each quality, from `Grey` up

    ORVANE_MEMBERS(GearPieceData, (Asset), GearId, GearName, GearDescription, GearType, ModifierType, GearIcon,
                   WeaponData, TargetStatTags, MaxGearQuality, GearQualitySettings)
};

/// A set of kinds: the catalogue, what a new player starts with, what a roll may give.
struct GearPieceGroupData : Asset {
    /// Leaves out what broken references left empty.
    void OnLoaded() override;

    std::vector<Game::GearPieceData*> GearPieceData;

    ORVANE_MEMBERS(GearPieceGroupData, (Asset), GearPieceData)
};

}  // namespace Veskar::Mirel::Game
