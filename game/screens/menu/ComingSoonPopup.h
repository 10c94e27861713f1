#pragma once

// Tells a player who has won the last arena that more are to come.

#include "framework/flow/FSBase.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

class FMComingSoonPopup final : public Framework::Flow::FMBaseUI {
    ORVANE_MEMBERS(FMComingSoonPopup, (FMBaseUI))
};

class FSComingSoonPopup final : public Framework::Flow::FSBase {
public:
    FSComingSoonPopup();

protected:
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;
};

}  // namespace Veskar::Mirel::Game
