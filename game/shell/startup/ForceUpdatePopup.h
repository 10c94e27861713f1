#pragma once

// Tells the player of a build that is too old. Its one button leads to the store, and nothing closes it.

#include <functional>

#include "framework/flow/FSBase.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

class FMForceUpdatePopup final : public Framework::Flow::FMBaseUI {
    ORVANE_MEMBERS(FMForceUpdatePopup, (FMBaseUI))
};

class FSForceUpdatePopup final : public Framework::Flow::FSBase {
public:
    explicit FSForceUpdatePopup(std::function<void()> openStorePage);

protected:
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    std::function<void()> _openStorePage;
};

}  // namespace Veskar::Mirel::Game
