/*
 * Checks a loaded weapon for choices left unset and logs each gap under the asset's name, without
 * throwing or filling anything in.
 */
#include "game/combat/weapons/data/WeaponData.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

template <class Entry>
void CheckEntries(const std::vector<Entry>& entries, std::string_view kind, const std::string& weapon) {
    for (std::size_t index = 0; index < entries.size(); ++index)
        if (!entries[index]) Log::Error(Format("{0} with index: {1} not set on weapon: {2}", kind, index, weapon));
}

}  // namespace

void WeaponData::OnLoaded() {
    const std::string& weapon = Asset::Name();
    const auto require = [&](bool isSet, std::string_view choice) {
        if (!isSet) Log::Error(Format("{0} not set on weapon: {1}", choice, weapon));
    };

    // This comes before the check below, so unset limiter entries of an orbiting weapon are
    // dropped without an error.
    if (As<OrbitData>(Direction)) Limiters.clear();
    CheckEntries(Limiters, "Limiter", weapon);
    // An empty list gives the entry check nothing to report, hence the separate test of its
    // length.
    require(DurabilityLength() > 0, "Durability");
    CheckEntries(Durability.Durability, "Durability", weapon);
    require(Spawn != nullptr, "Spawn");
    require(Damage != nullptr, "Damage");
    require(Behaviour != nullptr, "Behaviour");
    require(Direction != nullptr, "Direction");
}

}  // namespace Veskar::Mirel::Game::Weapon
