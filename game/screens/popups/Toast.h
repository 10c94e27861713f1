#pragma once

// One sentence and one button, for news that the player has to acknowledge.

#include <functional>
#include <string>

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Common {

class FMToast final : public Framework::Flow::FMBaseUI {
public:
    void Set(std::string_view text);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _infoText;

    ORVANE_MEMBERS(FMToast, (FMBaseUI), _infoText)
};

using FVToast = FVPopup<FMToast>;

class FSToast final : public Framework::Flow::FSBase {
public:
    /// The message is shown as it stands: translate it first.
    explicit FSToast(std::string message, std::function<void()> onConfirmed = {});

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    std::string _message;
    std::function<void()> _onConfirmed;
};

}  // namespace Veskar::Mirel::Common
