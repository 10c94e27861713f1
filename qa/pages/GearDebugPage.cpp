/*
 * Builds gear pieces from what the tester has picked and hands them to the gear service. On wake
 * the page fills its quality list, its dropdown and a button for each loadout; the Modify methods
 * then move level, quality and quantity, which AddGear reads. Single pieces, the full set and
 * loadouts all end in GiveGear, which does nothing while the service is absent.
 */
#include "qa/pages/GearDebugPage.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/reflect/Enums.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/gear/GearService.h"

namespace Veskar::Mirel::Game::QA {
namespace {

constexpr int k_highestGearLevel = 99;

void GiveGear(const std::vector<GearPiece>& pieces) {
    auto* gear = AppService<GearService>();
    if (!gear) return;
    for (const GearPiece& piece : pieces) Log::Info("Adding " + piece.Data->GearName);
    gear->AddGear(pieces);
}

}  // namespace

std::vector<GearPiece> GearDebugLoadout::GetGearList() const {
    std::vector<GearPiece> pieces;
    for (const GearDebugLoadoutItem& item : GearList) {
        // An entry without a piece or a quality is left out, so the result can be shorter than
        // GearList.
        if (!item.GearPieceData || !item.QualityType) continue;
        pieces.push_back(GearPiece::Create(*item.GearPieceData, item.QualityType->GearQualityType, item.GearLevel));
        pieces.back().State->IsEquipped = item.IsEquipped;
    }
    return pieces;
}

void GearDebugPage::OnWake() {
    _qualityList = EnumValues<GearQualityType>();
    for (const GearPieceData* piece : _gearPieceGroup->GearPieceData) _gearDropdown->AddOption(piece->GearName);
    for (const GearDebugLoadout* loadout : _loadoutList) {
        if (!loadout) continue;
        Instantiate(*_loadoutButtonPrefab, _loadoutContent.Get())
            .Init([loadout] { GiveGear(loadout->GetGearList()); }, loadout->LoadoutName);
    }
}

void GearDebugPage::ModifyLevelValue(int delta) {
    // The sum is clamped, so a large step stops at the limit: level 95 plus 10 gives 99.
    _levelChangeValue = std::clamp(_levelChangeValue + delta, 1, k_highestGearLevel);
    _levelTextBox->SetText(Format("Level: {0}", _levelChangeValue));
}

void GearDebugPage::ModifyQualityValue(int delta) {
    _qualityIndex = std::clamp(_qualityIndex + delta, 0, static_cast<int>(_qualityList.size()) - 1);
    _qualityTextBox->SetText(EnumName(_qualityList[_qualityIndex]));
}

void GearDebugPage::ModifyQuantity(int delta) {
    _quantityValue = std::max(_quantityValue + delta, 1);
    _quantityTextBox->SetText(Format("Quantity: {0}", _quantityValue));
}

void GearDebugPage::AddGear() {
    if (_gearPieceGroup->GearPieceData.empty()) return;
    // The options were added in the order of this list, so the dropdown's value is an index into
    // it. Changing one order without the other would give the wrong piece.
    GearPieceData& kind = *_gearPieceGroup->GearPieceData.at(_gearDropdown->Value());
    for (int given = 0; given < _quantityValue; ++given)
        GiveGear({GearPiece::Create(kind, _qualityList[_qualityIndex], _levelChangeValue)});
}

void GearDebugPage::AddOneOfAllGear() {
    std::vector<GearPiece> pieces;
    // The chosen level, quality and quantity play no part here.
    for (GearPieceData* kind : _gearPieceGroup->GearPieceData)
        pieces.push_back(GearPiece::Create(*kind, GearQualityType::Grey, 1));
    GiveGear(pieces);
}

}  // namespace Veskar::Mirel::Game::QA
