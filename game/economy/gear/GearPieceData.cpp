#include "game/economy/gear/GearPieceData.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/reflect/Enums.h"

namespace Veskar::Mirel::Game {

namespace {

const GearPieceQualitySettings& SettingsOf(const GearPieceData& piece, GearQualityType quality) {
    const auto settings = std::ranges::find(piece.GearQualitySettings, quality, &GearPieceQualitySettings::Quality);
    if (settings == piece.GearQualitySettings.end())
        throw Error(Format("Gear {0} has no settings for the quality {1}", piece.GearId, quality));
    return *settings;
}

}  // namespace

Stats::StatModifier GearPieceData::GetTotalStatModifierForLevel(GearQualityType gearQuality, int gearLevel) const {
    const GearPieceQualitySettings& settings = SettingsOf(*this, gearQuality);
    const float bonus = settings.BaseValue + settings.LevelStatIncrement * (gearLevel - 1LL);
    return {.Value = {Stats::StatValue::Mode::BaseValue, bonus}, .SingleTags = TargetStatTags};
}

int GearPieceData::GetQualityBaseStatValue(GearQualityType gearQuality) const {
    return SettingsOf(*this, gearQuality).BaseValue;
}

std::vector<const IGearEffectProvider*> GearPieceData::GetTotalEffectsForQuality(GearQualityType gearQuality) const {
    std::vector<const IGearEffectProvider*> effects;
    for (const GearPieceQualitySettings& settings : GearQualitySettings) {
        if (settings.Quality > gearQuality) continue;
        for (const auto& effect : settings.Effects)
            if (effect) effects.push_back(effect.get());
    }
    return effects;
}

CurrencyType GearPieceData::GetBluePrintCurrency() const {
    switch (GearType) {
        case GearPieceType::Weapon: return CurrencyType::WeaponBluePrint;
        case GearPieceType::Necklace: return CurrencyType::NecklaceBluePrint;
        case GearPieceType::Gloves: return CurrencyType::GlovesBluePrint;
        case GearPieceType::Chest: return CurrencyType::ChestBluePrint;
        case GearPieceType::Belt: return CurrencyType::BeltBluePrint;
        case GearPieceType::Shoes: return CurrencyType::ShoesBluePrint;
        default: return CurrencyType::Empty;
    }
}

void GearPieceGroupData::OnLoaded() {
    std::erase(GearPieceData, nullptr);
}

}  // namespace Veskar::Mirel::Game
