#include "game/economy/account/GearAccountInventory.h"

#include "game/economy/account/StoredJson.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_gearInventoryKey = "gear_inventory";

}  // namespace

GearPieceStates GearAccountInventory::LoadAccountGear() const {
    if (std::string text = _account.Strings().GetValueOrDefault(k_gearInventoryKey); text != _parsedText) {
        _parsed = ReadStoredJson<GearPieceStates>(_account, k_gearInventoryKey);
        std::erase(_parsed, nullptr);
        _parsedText = std::move(text);
    }
    GearPieceStates gear;
    for (const auto& piece : _parsed) gear.push_back(std::make_shared<GearPieceState>(*piece));
    return gear;
}

void GearAccountInventory::ModifyAccountGear(const GearPieceStates& gear) {
    WriteStoredJson(_account, k_gearInventoryKey, gear);
}

}  // namespace Veskar::Mirel::Game
