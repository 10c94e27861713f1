#pragma once

// Rolls gear: a slot by weight, one of the table's kinds for that slot, a level, and a quality by weight. Neither the
// kind's best quality nor the quality's level cap holds a roll back. A provider is made for the moment:
//
//     gear.AddGear({RandomGearPieceProvider(dropTable, odds).GetRandomGearPiece()});

#include "game/economy/gear/GearPiece.h"
#include "game/economy/gear/RandomGearDataModel.h"

namespace Veskar::Mirel::Game {

class RandomGearPieceProvider {
public:
    /// Both outlive it.
    RandomGearPieceProvider(const GearPieceGroupData& dropTable, const RandomGearDataModel& randomData)
        : _dropTable(dropTable), _randomData(randomData) {}

    /// Throws when the table has nothing for the slot that was drawn.
    GearPiece GetRandomGearPiece() const;

private:
    const GearPieceGroupData& _dropTable;
    const RandomGearDataModel& _randomData;
};

class RandomGearPieceProviderWithBias : public RandomGearPieceProvider {
public:
    using RandomGearPieceProvider::RandomGearPieceProvider;

    /// A lower quality is raised to the assured one.
    GearPiece GetRandomGearPieceWithBias(GearQualityType assuredQuality) const;
};

}  // namespace Veskar::Mirel::Game
