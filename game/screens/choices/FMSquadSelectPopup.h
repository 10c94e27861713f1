#pragma once

// The widgets and the view of a choice of troopers.

#include <vector>

#include "game/screens/choices/OfferCards.h"
#include "game/screens/choices/OfferDisplays.h"
#include "game/screens/choices/SquadLoadoutDisplay.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game::Squads {

struct SquadClassTypePreset {
    Ref<SquadButtonDisplay> Preset;  // hidden; the cards of that class are copies of it
    SquadClassType SquadType = SquadClassType::SharpShooter;

    ORVANE_MEMBERS(SquadClassTypePreset, (), Preset, SquadType)
};

class FMSquadSelectPopup final : public Framework::Flow::FMBaseUI {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    Ref<OfferCards> Cards;
    std::vector<SquadClassTypePreset> SquadPresets;
    std::vector<Ref<SquadLoadoutDisplay>> SquadLoadoutDisplays;

    ORVANE_MEMBERS(FMSquadSelectPopup, (FMBaseUI), Cards, SquadPresets, SquadLoadoutDisplays)
};

class FVSquadSelectPopup final : public Framework::Flow::FVBaseUI {
public:
    explicit FVSquadSelectPopup(FMSquadSelectPopup& popup) : FVBaseUI(popup), _popup(&popup) {}

    /// Throws `ArgumentOutOfRangeError` for a class without a preset.
    void SetupSquadSelection(const std::vector<TrooperData*>& offer);
    void SetupSquadLoadout(const SquadService& squad);
    void ShowChosen(std::size_t chosen) { _popup->Cards->ShowChosen(chosen); }

private:
    const SquadButtonDisplay& PresetFor(SquadClassType squadType) const;

    Ref<FMSquadSelectPopup> _popup;
};

}  // namespace Veskar::Mirel::Game::Squads
