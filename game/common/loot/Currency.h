#pragma once

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Game::Inventory {

/// Saves hold the names and shop settings the numbers: neither may change.
enum class CurrencyType {
    Empty,
    Gold,
    Gem,
    Energy,
    WeaponBluePrint,
    NecklaceBluePrint,
    GlovesBluePrint,
    ChestBluePrint,
    BeltBluePrint,
    ShoesBluePrint,
    LeaderToken,
    BurnerToken,
    SharpshooterToken,
    MedicToken,
    ShotgunnerToken,
    FraggerToken,
    ScavengerToken,
};
ORVANE_ENUM(CurrencyType, Empty, Gold, Gem, Energy, WeaponBluePrint, NecklaceBluePrint, GlovesBluePrint, ChestBluePrint,
            BeltBluePrint, ShoesBluePrint, LeaderToken, BurnerToken, SharpshooterToken, MedicToken, ShotgunnerToken,
            FraggerToken, ScavengerToken)

}  // namespace Veskar::Game::Inventory

namespace Veskar::Mirel::Game {

using Veskar::Game::Inventory::CurrencyType;

struct CurrencyData : Asset {
    Game::CurrencyType CurrencyType = Game::CurrencyType::Empty;
    Sprite* Icon = nullptr;

    ORVANE_MEMBERS(CurrencyData, (Asset), CurrencyType, Icon)
};

}  // namespace Veskar::Mirel::Game
