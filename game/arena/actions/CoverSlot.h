#pragma once

#include "engine/scene/Component.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Game::Squads {

/// A place where a trooper may take cover. It stays in its registry while its chunk is hidden.
class CoverSlot final : public Component {
public:
    void OnWake() override;

    bool IsProcessed() const { return IsInPlay(); }

    bool IsOccupied = false;

    ORVANE_MEMBERS(CoverSlot, ())
};

struct CoverSlotsContainerData : ContainerData<CoverSlot> {
    static constexpr const char* ResourcePath = "Variables/CoverSlotsContainer";

    ORVANE_MEMBERS(CoverSlotsContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game::Squads
