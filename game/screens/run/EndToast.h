#pragma once

// A plain end of a run: one sentence, the way to the menu, and the way into the same arena again. It keeps no books.

#include <string>

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

class FMEndToast final : public Framework::Flow::FMBaseUI {
public:
    void Set(std::string_view text);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _infoText;

    ORVANE_MEMBERS(FMEndToast, (FMBaseUI), _infoText)
};

using FVEndToast = FVPopup<FMEndToast>;

struct FSEndToastParams {
    std::string Message;  // shown as it stands: translate it first
};

class FSEndToast final : public Framework::Flow::FSBase {
public:
    explicit FSEndToast(FSEndToastParams stateParams);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    FSEndToastParams _params;
};

}  // namespace Veskar::Mirel::Game
