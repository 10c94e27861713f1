#pragma once

// All about one member: his abilities, whom he is strong against, and the track of his levels. Nothing is bought here.

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"

namespace Veskar::Mirel::Game::Squads {

class SquadMemberPopupDisplay;
struct SquadMemberUpgradeData;
class SquadUpgradeTrackDisplay;
namespace Upgrades {
class SquadUpgradeService;
}

class FMSquadMemberPopup final : public Framework::Flow::FMBaseUI {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    Ref<Squads::SquadMemberPopupDisplay> SquadMemberPopupDisplay;
    Ref<Squads::SquadUpgradeTrackDisplay> SquadUpgradeTrackDisplay;

    ORVANE_MEMBERS(FMSquadMemberPopup, (FMBaseUI), SquadMemberPopupDisplay, SquadUpgradeTrackDisplay)
};

using FVSquadMemberPopup = FVPopup<FMSquadMemberPopup>;

class FSSquadMemberPopup final : public Framework::Flow::FSBase {
public:
    /// `level` counts the levels bought.
    FSSquadMemberPopup(const Upgrades::SquadUpgradeService& service, const SquadMemberUpgradeData& data, int level);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    const Upgrades::SquadUpgradeService& _service;
    const SquadMemberUpgradeData& _data;
    int _level;
};

}  // namespace Veskar::Mirel::Game::Squads
