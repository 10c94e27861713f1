#pragma once

// The widgets and the view of a level-up.

#include <cstdint>
#include <vector>

#include "game/arena/skills/SkillEntry.h"
#include "game/screens/choices/OfferCards.h"
#include "game/screens/choices/OfferDisplays.h"
#include "game/screens/choices/SkillDisplays.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

class FMSkillUpgradePopup final : public Framework::Flow::FMBaseUI {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    Ref<Label> LevelText;
    Ref<OfferCards> Cards;
    // Hidden; the cards are copies of them.
    Ref<SkillButtonDisplay> ActiveSkillPreset;
    Ref<SkillButtonDisplay> PassiveSkillPreset;
    Ref<SkillButtonDisplay> EvolutionSkillPreset;
    Ref<SkillButtonDisplay> LootSkillPreset;
    std::vector<Ref<SkillLoadoutElement>> ActiveSkillLoadOut;
    std::vector<Ref<SkillLoadoutElement>> PassiveSkillLoadOut;
    Ref<Game::SkillRefreshDisplay> SkillRefreshDisplay;

    ORVANE_MEMBERS(FMSkillUpgradePopup, (FMBaseUI), LevelText, Cards, ActiveSkillPreset, PassiveSkillPreset,
                   EvolutionSkillPreset, LootSkillPreset, ActiveSkillLoadOut, PassiveSkillLoadOut, SkillRefreshDisplay)
};

class FVSkillUpgradePopup final : public Framework::Flow::FVBaseUI {
public:
    struct Loadout {
        SkillEntries Taken;
        int Slots = 0;  // places of a row beyond them are locked
    };

    explicit FVSkillUpgradePopup(FMSkillUpgradePopup& popup) : FVBaseUI(popup), _popup(&popup) {}

    void Setup(std::uint32_t playerLevel, const Loadout& active, const Loadout& passive);
    /// In place of the cards that are there.
    void SetupSkillSelection(const SkillEntries& offer);
    void SetupSkillRefreshDisplay(bool isShown, const SkillRefreshController& rerolls);
    /// After a re-roll: deals the new cards, which answer from the end of the frame.
    void ReInit();
    void ShowChosen(std::size_t chosen) { _popup->Cards->ShowChosen(chosen); }

private:
    const SkillButtonDisplay& PresetFor(const SkillData* skill) const;
    Routine InitializeInputsAtEndOfFrame();

    Ref<FMSkillUpgradePopup> _popup;
};

}  // namespace Veskar::Mirel::Game
