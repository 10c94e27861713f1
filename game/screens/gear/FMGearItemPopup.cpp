/*
 * Shows one piece of gear with its stat, level, quality, upgrade costs and effects. Setup stores
 * the piece and its sources, and Refresh redraws from them, so Setup must come first. Refresh also
 * settles the merge buttons, but the upgrade, equip and unequip buttons and the price of the
 * highest level are set through their own methods. The view keeps no widgets: it writes to those
 * of the popup component.
 */
#include "game/screens/gear/FMGearItemPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/common/utils/PriceText.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/screens/gear/GearItemEffectDisplay.h"
#include "game/screens/widgets/InlineIcon.h"
#include "game/screens/widgets/InteractiveOrGrey.h"
#include "game/screens/widgets/PayoutItemViews.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

// The trailing space is part of the text handed to Translate, so trimming it would change what is
// asked for.
constexpr const char* k_damageModifierText = "ATK ";
constexpr const char* k_healthModifierText = "HP ";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMGearItemPopup::GetFlowView() {
    return GetOrMakeView<FVGearItemPopup>(*this);
}

void FVGearItemPopup::Setup(GearPiece piece, const GearGlobalData& gearGlobalData,
                            const CurrencyInventory& currencyInventory) {
    _piece = std::move(piece);
    // The global data and the inventory are kept as pointers and read again on each Refresh, so
    // both must outlive the view's use of them.
    _gearGlobalData = &gearGlobalData;
    _currencyInventory = &currencyInventory;
    Refresh();
}

void FVGearItemPopup::Refresh() {
    FMGearItemPopup& popup = *_fmGearItemPopup;
    const GearPieceState& state = *_piece.State;
    const GearPieceData& data = *_piece.Data;
    // The bonus depends on quality and level together, so a change of either calls for a Refresh.
    const float bonus = data.GetTotalStatModifierForLevel(state.Quality, state.Level).Value.GetValue();
    const int maxLevel = _gearGlobalData->GetQualityMaxLevel(state.Quality);

    popup.CurrentStatValueText->SetText(ModifierTypeString(data.ModifierType, bonus));
    // The icon is asked for by the enumerator's name; renaming a GearModifierType value changes
    // that request.
    popup.StatIcon->Show(std::string(EnumName(data.ModifierType)));
    popup.GearItemLevelText->SetText(Format(Translate("Lvl. {0}/{1}"), state.Level, maxLevel));
    popup.BlueprintItemViewDisplay->Setup(data.GetBluePrintCurrency());
    popup.GearItemNameText->SetText(Translate(data.GearName));
    popup.GearItemDescriptionText->SetText(Translate(data.GearDescription));
    popup.GearIconImage->SetSprite(data.GearIcon);

    ShowQuality();
    // The level cap follows from the quality, and is passed on so that the label and the costs
    // agree on it.
    ShowCosts(maxLevel);
    ShowEffects();
    SetMergeButtonStatus(state.DisableMerge);
}

void FVGearItemPopup::ShowQuality() {
    const GearQualityDisplayData& quality = *_gearGlobalData->GetQualityDisplayData(_piece.State->Quality);
    _fmGearItemPopup->PopupBackgroundImage->SetSprite(quality.PopupBackgroundImage);
    _fmGearItemPopup->GearIconBackgroundImage->SetSprite(quality.IconBackgroundImage);
    _fmGearItemPopup->BannerBackgroundImage->SetSprite(quality.BannerBackgroundImage);
    // The name is put in capitals before it is translated, so the capitals are what Translate
    // receives.
    _fmGearItemPopup->QualityNameText->SetText(Translate(ToUpper(quality.DisplayName)));  // as on every pennant
}

void FVGearItemPopup::ShowCosts(int maxLevel) {
    const int level = _piece.State->Level;
    // Set on every call, so the holder returns if a later piece can still be upgraded.
    _fmGearItemPopup->UpgradeCostsHolder->SetActive(level < maxLevel);
    // At the cap there is no next level to price, and the hidden texts keep their old values.
    if (level >= maxLevel) return;

    // Costs are asked for by the level to be reached: a piece at level 3 shows the cost of level
    // 4.
    const GearLevelUpCost cost = _gearGlobalData->GetLevelUpCostForLevel(level + 1);
    _fmGearItemPopup->CurrencyRequirementImage->SetSprite(InlineIconOf(cost.CurrencyType));
    _fmGearItemPopup->CurrencyRequirementText->SetText(
        HeldOfPriceText(_currencyInventory->GetQuantity(cost.CurrencyType), cost.CurrencyAmount));
    // Blueprints are counted in the piece's own blueprint currency, while the other cost names its
    // currency itself.
    _fmGearItemPopup->GearBlueprintRequirementText->SetText(HeldOfPriceText(
        _currencyInventory->GetQuantity(_piece.Data->GetBluePrintCurrency()), cost.GearBluePrintAmount));
}

void FVGearItemPopup::ShowEffects() {
    const std::vector<GearPieceQualitySettings>& effects = _piece.Data->GearQualitySettings;
    const auto& lines = _fmGearItemPopup->GearItemEffectDisplays;
    for (std::size_t index = 0; index < lines.size(); ++index) {
        lines[index]->GetObject().SetActive(index < effects.size());
        if (index >= effects.size()) continue;

        const GearPieceQualitySettings& effect = effects[index];
        lines[index]->Initialise(effect.EffectDescription, *_gearGlobalData->GetQualityDisplayData(effect.Quality),
                                 _piece.State->Quality >= effect.Quality);
    }
}

std::string FVGearItemPopup::ModifierTypeString(GearModifierType modifierType, float value) {
    if (modifierType == GearModifierType::Unassigned) return "";
    // Every assigned type other than Health gets the attack label, so a new type needs a case
    // here. A health bonus of 12.4 is shown as +12.
    const char* label = modifierType == GearModifierType::Health ? k_healthModifierText : k_damageModifierText;
    return Format("{0} +{1}", Translate(label), RoundToInt(value));
}

void FVGearItemPopup::SetUpgradeButtonStatus(bool isInteractable) {
    // Being unavailable changes the button's state and leaves its object active, unlike the equip
    // and unequip buttons below.
    _fmGearItemPopup->UpgradeButton->SetLocalState(InteractiveOrGrey(isInteractable));
}

void FVGearItemPopup::SetMaxLevelButtonStatus(bool isInteractable) {
    _fmGearItemPopup->MaxUpgradeButton->SetLocalState(InteractiveOrGrey(isInteractable));
}

void FVGearItemPopup::SetMaxLevelPrice(const GearService::Price& price) {
    std::vector<std::string> parts;
    for (const auto& [currency, amount] : price) {
        // Currencies that cost nothing are left out: 500 of one and 0 of another give a single
        // part. If none remains, the text becomes empty.
        if (amount > 0) parts.push_back(PriceText(currency, amount));
    }
    _fmGearItemPopup->MaxUpgradePriceText->SetText(Join(parts, " "));
}

void FVGearItemPopup::SetUnEquipButtonStatus(bool isInteractable) {
    // Here false hides the button altogether instead of greying it.
    _fmGearItemPopup->UnequipButton->GetObject().SetActive(isInteractable);
}

void FVGearItemPopup::SetEquipButtonStatus(bool isInteractable) {
    _fmGearItemPopup->EquipButton->GetObject().SetActive(isInteractable);
}

void FVGearItemPopup::SetMergeButtonStatus(bool isMergeDisabled) {
    // Two separate buttons share the place, and exactly one of them is switched on.
    _fmGearItemPopup->EnabledMergeButton->GetObject().SetActive(!isMergeDisabled);
    _fmGearItemPopup->DisabledMergeButton->GetObject().SetActive(isMergeDisabled);
}

void FVGearItemPopup::PlayNewLevelAnimation() {
    // Both animations play on the same clip player, picked by the clip's name.
    _fmGearItemPopup->TileAnimation->Play("NewLevel");
}

void FVGearItemPopup::PlayWearAnimation() {
    _fmGearItemPopup->TileAnimation->Play("Wear");
}

}  // namespace Veskar::Mirel::Game
