#include "game/combat/weapons/modifiers/ModifierFactory.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "game/combat/weapons/modifiers/DropModifiers.h"
#include "game/combat/weapons/modifiers/ModifierModes.h"
#include "game/combat/weapons/modifiers/ShockWaves.h"
#include "game/combat/weapons/modifiers/SubProjectiles.h"

namespace Veskar::Mirel::Game::Weapons::Factories {
namespace {

using Modifiers::IModifierProvider;
using Modifiers::ModifierHost;

struct Row {
    bool (*Fits)(const Data::IModifierData*);
    std::unique_ptr<IModifierProvider> (*Make)(Data::IModifierData*, const ModifierHost&);
};

enum class Match { Exactly, OrDerived };

template <class Kind, class Mode, Match match = Match::Exactly>
constexpr Row k_row{[](const Data::IModifierData* data) {
                        return match == Match::Exactly ? IsExactly<Kind>(data) : As<Kind>(data) != nullptr;
                    },
                    [](Data::IModifierData* data, const ModifierHost& host) -> std::unique_ptr<IModifierProvider> {
                        return std::make_unique<Mode>(*As<Kind>(data), host);
                    }};

constexpr Row k_rows[] = {
    k_row<Data::AreaOnHitDamageOverTimeModiferData, Modifiers::AreaOnHitDamageOverTimeMode>,
    k_row<Data::CollectablesStayDestroyModifierData, Modifiers::CollectablesStayDestroyModifierMode>,
    k_row<Data::KnockbackModifierData, Modifiers::KnockbackModifierMode>,
    k_row<Data::EdgeBounceModifierData, Modifiers::EdgeBounceModifierMode, Match::OrDerived>,
    k_row<Data::BonusDropModifierData, Modifiers::BonusDropModifierMode>,
    k_row<Data::ShockWaveModifierData, Modifiers::ShockWaveModifierMode>,
    k_row<Data::SubProjectileModifierData, Modifiers::SubProjectileModifierMode>,
};

std::unique_ptr<IModifierProvider> ModeFor(Data::IModifierData* data, const ModifierHost& host) {
    for (const Row& row : k_rows)
        if (row.Fits(data)) return row.Make(data, host);
    throw ArgumentOutOfRangeError("data");
}

}  // namespace

std::vector<std::unique_ptr<IModifierProvider>> ModifierFactory::GetProviders(
    std::span<const std::unique_ptr<Data::IModifierData>> data, const ModifierHost& host) {
    std::vector<std::unique_ptr<IModifierProvider>> modes;
    for (const auto& entry : data) modes.push_back(ModeFor(entry.get(), host));
    return modes;
}

}  // namespace Veskar::Mirel::Game::Weapons::Factories
