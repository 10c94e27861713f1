#pragma once

// A popup under which the game stands still, from before its "Enter" until it has gone: no sooner, since the game's
// state does not listen meanwhile. Its clips must therefore run on unscaled time, and neither "Enter" nor "Exit" loop.
//
// No answer can lock the player in: one that fails is logged by its name, and closes the popup.

#include "framework/flow/FSBase.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Mirel::Game {

class FSPausingPopup : public Framework::Flow::FSBase {
public:
    void OnDropped() override;

protected:
    explicit FSPausingPopup(Services::TimeScaleService& timeScaleService) : _timeScaleService(timeScaleService) {}

    /// Fills the view, which is still hidden.
    virtual void Open() = 0;
    /// With the name of a pressed input. None comes after `Close`.
    virtual void Answer(const std::string& input) = 0;
    void Close();

private:
    void OnViewProvided() final;
    void StateExit_Detaching() final;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) final;

    Services::TimeScaleService& _timeScaleService;
    Services::PauseHold _pause;
    bool _isClosing = false;
};

}  // namespace Veskar::Mirel::Game
