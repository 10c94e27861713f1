#pragma once

// Holds the flow until some content is installed; then it swaps itself for the next state or, without one, pops. It
// never bumps its gate, so it waits for the background to fetch the packs. With the content there, no view is shown.

#include "content/delivery/ContentGater.h"
#include "framework/flow/FSBase.h"
#include "framework/flow/views/FVAnimated.h"

namespace Veskar::Game {

class FSContentGateWait : public Framework::Flow::FSBase {
public:
    using FlowStateCreationDelegate = std::function<std::shared_ptr<Framework::Flow::IFlowState>()>;

    FSContentGateWait(const Framework::Content::IContentDLCService& contentDlcService,
                      Framework::Content::VirtualContentDependency virtualContentDependency,
                      FlowStateCreationDelegate createDelegate, const std::string& name);

protected:
    void StateEntry_Attaching() override;
    void StateEntry_Active() override;
    void StateUpdate_Active() override;
    void StateEntry_Deactivated() override;
    void StateEntry_Detaching() override;

private:
    bool TryContinueToNextState();

    std::string _gateName;
    Framework::Content::VirtualContentDependency _dependency;
    FlowStateCreationDelegate _createDelegate;
    Framework::Content::ContentGater _contentGater;
    bool _gateImmediateCompletes = false;
    bool _isGateCancelled = false;
};

class FMContentGateWaitPopup final : public Framework::Flow::FMAnimated {
public:
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override {
        return GetOrMakeView<Framework::Flow::FVAnimated>(this);
    }

    ORVANE_MEMBERS(FMContentGateWaitPopup, (FMAnimated))
};

/// Shows the scene's `FMContentGateWaitPopup` meanwhile. With "Close" the player gives up waiting.
class FSContentGateWaitPopup final : public FSContentGateWait {
public:
    FSContentGateWaitPopup(const Framework::Content::IContentDLCService& contentDlcService,
                           Framework::Content::VirtualContentDependency virtualContentDependency,
                           FlowStateCreationDelegate createDelegate, const std::string& name);

protected:
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;
};

}  // namespace Veskar::Game
