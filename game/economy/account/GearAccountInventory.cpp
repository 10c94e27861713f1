#include "game/economy/account/GearAccountInventory.h"

#include "game/economy/account/StoredJson.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_gearInventoryKey = "gear_inventory";

}  // namespace

GearPieceStates GearAccountInventory::LoadAccountGear() const {
    auto gear = ReadStoredJson<GearPieceStates>(_account, k_gearInventoryKey);
    std::erase(gear, nullptr);
    return gear;
}

void GearAccountInventory::ModifyAccountGear(const GearPieceStates& gear) {
    WriteStoredJson(_account, k_gearInventoryKey, gear);
}

}  // namespace Veskar::Mirel::Game
