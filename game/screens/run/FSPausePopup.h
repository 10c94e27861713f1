#pragma once

#include "framework/flow/FSBase.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Mirel::Game {

/// Holds the run still until the player goes on. Nothing below it hears any input.
class FSPausePopup final : public Framework::Flow::FSBase {
public:
    explicit FSPausePopup(Services::TimeScaleService& timeScaleService);

protected:
    void OnViewProvided() override;
    void StateExit_Detaching() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    Services::TimeScaleService& _timeScaleService;
};

}  // namespace Veskar::Mirel::Game
