#pragma once

// Gives the player gear: a piece as chosen, one of every kind, or a loadout. It gives nothing until the start-up has
// settled the account.

#include "engine/ui/controls/Dropdown.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/gear/GearPiece.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/overlays/DebugWidgets.h"

namespace Veskar::Mirel::Game::QA {

struct GearDebugLoadoutItem {
    Game::GearPieceData* GearPieceData = nullptr;
    GearQualityDisplayData* QualityType = nullptr;
    int GearLevel = 1;
    bool IsEquipped = false;  // it is put on when the menu next loads

    ORVANE_MEMBERS(GearDebugLoadoutItem, (), GearPieceData, QualityType, GearLevel, IsEquipped)
};

struct GearDebugLoadout : Asset {
    /// New pieces at each call.
    std::vector<GearPiece> GetGearList() const;

    std::string LoadoutName;
    std::vector<GearDebugLoadoutItem> GearList;

    ORVANE_MEMBERS(GearDebugLoadout, (Asset), LoadoutName, GearList)
};

class GearDebugPage final : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void OnWake() override;

    void ModifyLevelValue(int delta);
    void ModifyQualityValue(int delta);
    void ModifyQuantity(int delta);
    void AddGear();
    void AddOneOfAllGear();

private:
    GearPieceGroupData* _gearPieceGroup = nullptr;
    Ref<Dropdown> _gearDropdown;
    Ref<Label> _levelTextBox;
    Ref<Label> _qualityTextBox;
    Ref<Label> _quantityTextBox;
    std::vector<GearDebugLoadout*> _loadoutList;
    Ref<SceneObject> _loadoutContent;
    Veskar::Game::Debug::DebugButtonWithCallback* _loadoutButtonPrefab = nullptr;

    std::vector<GearQualityType> _qualityList;  // the worst first
    int _qualityIndex = 0;
    int _levelChangeValue = 1;
    int _quantityValue = 1;

    ORVANE_MEMBERS(GearDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _gearPieceGroup, _gearDropdown,
                   _levelTextBox, _qualityTextBox, _quantityTextBox, _loadoutList, _loadoutContent,
                   _loadoutButtonPrefab)
};

}  // namespace Veskar::Mirel::Game::QA
