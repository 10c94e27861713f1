#pragma once

// Places that hold one tile or none: where a piece is worn, and where one waits to be merged.

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "game/economy/gear/GearPiece.h"

namespace Veskar::Mirel::Game {

class GearItemDisplay;
class GearService;

class GearSlotDisplay : public Component {
public:
    void SetEmpty();

protected:
    void ShowTile(const GearPiece& piece, std::string inputName);

    GearService* _gearService = nullptr;

private:
    Ref<GearItemDisplay> _gearItemDisplay;

    ORVANE_MEMBERS(GearSlotDisplay, (), _gearItemDisplay)
};

/// Follows what is worn, from `Initialise` until it is hidden. Its tile sends "unequipWeapon", "unequipBelt" and so on.
class GearEquipmentSlotDisplay final : public GearSlotDisplay {
public:
    static constexpr std::string_view k_unequip = "unequip";

    void Initialise(GearService& gearService);
    /// For what the service does not announce: that a piece has been seen, or that its next level has become too dear.
    void Refresh();
    void SetGearItem(const GearPiece& piece);

    void OnDisabled() override { _listener.reset(); }

private:
    struct Listener : Referable {};

    GearPieceType _gearPieceType = GearPieceType::Weapon;
    std::optional<Listener> _listener;

    ORVANE_MEMBERS(GearEquipmentSlotDisplay, (GearSlotDisplay), _gearPieceType)
};

/// Its tile sends "deselectGear0", "deselectGear1" and so on.
class GearMergeSlotDisplay final : public GearSlotDisplay {
public:
    static constexpr std::string_view k_deselectGear = "deselectGear";

    void Initialise(GearService& gearService) { _gearService = &gearService; }
    void SetGearItem(const GearPiece& piece, std::size_t index);

    ORVANE_MEMBERS(GearMergeSlotDisplay, (GearSlotDisplay))
};

}  // namespace Veskar::Mirel::Game
