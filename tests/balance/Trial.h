#pragma once

// Plays the shipped game for its figures: one arena, one account, and the automatic player with one seed after the
// other. He picks cards and sailors at random, and never plays on.

#include <string>
#include <utility>
#include <vector>

#include "engine/base/Vector.h"
#include "game/economy/gear/GearPiece.h"
#include "tests/balance/Witness.h"

namespace Veskar::Mirel::Game::Balance {

/// What an account has bought. It wears the first piece of each slot, all alike.
struct Outfit {
    enum class Gear { Default, WithOilskin, Full };

    Gear Worn = Gear::Default;
    GearQualityType Quality = GearQualityType::Grey;
    int GearLevel = 1;
    int TrooperLevel = 0;
    int LeaderLevel = 0;
};

struct Trial {
    std::string Arena;  // its file in Data/Arena
    Outfit Account;
    std::vector<std::string> Skills;  // the only ones on offer besides loot, by their files; none: all
    std::string Withheld;             // a skill that is never offered
    bool StandsStill = false;
    bool IsWitnessed = false;  // which takes a third longer
    Vector2Int Screen{720, 1280};
};

struct RunFigures {
    bool IsWon = false;
    float Seconds = 0;  // this and the next two by the arena's clock
    float FirstCards = 0;
    float LongestWait = 0;  // for a level
    float Level = 0;        // as on the HUD
    float Gold = 0;
    float Gems = 0;
    float Blueprints = 0;
    float Gear = 0;
    float Goals = 0;
    float GoalsMet = 0;
    float Crowd = 0;                          // enemies in play, on average
    std::pair<float, std::string> LastPhase;  // of the timeline: its second, and its name
    Testimony Seen;                           // when there was a witness
};

/// Any warning or error in the log fails the test that calls it.
RunFigures Play(const Trial& trial, unsigned seed);

}  // namespace Veskar::Mirel::Game::Balance
