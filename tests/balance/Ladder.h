#pragma once

#include "tests/balance/Trial.h"

namespace Veskar::Mirel::Game::Balance {

struct Rung {
    const char* Arena;
    float Seconds;
    Outfit Par;  // what a player is expected to have when he first wins it
};

inline const Rung k_ladder[] = {
    {"Slipway", 120, {}},
    {"SeaFloor", 180, {Outfit::Gear::WithOilskin}},
    {"MudPit", 210, {Outfit::Gear::Full, GearQualityType::Grey, 3, 0, 0}},
    {"Channel", 210, {Outfit::Gear::Full, GearQualityType::Green, 4, 1, 2}},
    {"Marsh", 240, {Outfit::Gear::Full, GearQualityType::Green, 10, 2, 3}},
    {"RayShoals", 300, {Outfit::Gear::Full, GearQualityType::Blue, 12, 3, 3}},
    {"KingsCourt", 300, {Outfit::Gear::Full, GearQualityType::Blue, 19, 4, 5}},
    {"Narrows", 360, {Outfit::Gear::Full, GearQualityType::Purple, 19, 4, 6}},
    {"LastReef", 420, {Outfit::Gear::Full, GearQualityType::Purple, 26, 5, 7}},
};

}  // namespace Veskar::Mirel::Game::Balance
