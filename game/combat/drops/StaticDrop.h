#pragma once

// The entries from which a `DropPicker` chooses what an enemy, an objective or the timeline yields.

#include <optional>
#include <string>

#include "engine/base/Text.h"
#include "game/combat/drops/DropData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// What all entries have. Of those with one `Category`, one at most is picked at a time.
class IStaticDrop {
public:
    /// Fixed by the first call.
    int CategoryHash() const {
        if (!_categoryHash) _categoryHash = StableHash(Category);
        return *_categoryHash;
    }

    float Chance = 0;
    std::string Category;

private:
    mutable std::optional<int> _categoryHash;

    ORVANE_MEMBERS(IStaticDrop, (), Chance, Category)
};

struct StaticDrop : IStaticDrop {
    DropData* Drop = nullptr;
    int Count = 0;

    ORVANE_MEMBERS(StaticDrop, (IStaticDrop), Drop, Count)
};

struct DropWithChanceData : IStaticDrop {
    int Index = 0;  // in the timeline's list of drops
    int Count = 0;

    ORVANE_MEMBERS(DropWithChanceData, (IStaticDrop), Index, Count)
};

enum class PositionSourceType { Origin, World, Slot };
ORVANE_ENUM(PositionSourceType, Origin, World, Slot)

/// Where something goes: some way from the player (`Origin`), to `Position` (`World`), or to the slot named `ID`.
struct IPositionPhaseData {
    bool IsSourceFromOrigin() const { return PositionSourceType == PositionSourceType::Origin; }
    bool IsSourceFromWorld() const { return PositionSourceType == PositionSourceType::World; }
    bool IsSourceFromSlot() const { return PositionSourceType == PositionSourceType::Slot; }

    GameplaySequencing::PositionSourceType PositionSourceType = PositionSourceType::Origin;
    float MinDistance = 0;
    float MaxDistance = 0;
    Vector3 Position;
    std::string ID;

    ORVANE_MEMBERS(IPositionPhaseData, (), PositionSourceType, MinDistance, MaxDistance, Position, ID)
};

struct PositionDrop : StaticDrop, IPositionPhaseData {
    ORVANE_MEMBERS(PositionDrop, (StaticDrop, IPositionPhaseData))
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::IStaticDrop;
using GameplaySequencing::StaticDrop;
}  // namespace Veskar::Mirel::Game
