#pragma once

// A question with two answers. It does not close itself: that is for the actions to do.

#include <functional>
#include <string>

#include "engine/assets/Asset.h"
#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

/// In English; translated where it is shown.
struct ConfirmationPopupData : Asset {
    std::string ConfirmationText;
    std::string AcceptText;
    std::string DeclineText;

    ORVANE_MEMBERS(ConfirmationPopupData, (Asset), ConfirmationText, AcceptText, DeclineText)
};

class FMConfirmationPopup final : public Framework::Flow::FMBaseUI {
public:
    void UpdateConfirmationText(const ConfirmationPopupData& data);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _confirmationText;
    Ref<Label> _acceptText;
    Ref<Label> _decilineText;

    ORVANE_MEMBERS(FMConfirmationPopup, (FMBaseUI), _confirmationText, _acceptText, _decilineText)
};

using FVConfirmationPopup = FVPopup<FMConfirmationPopup>;

class FSConfirmationPopup final : public Framework::Flow::FSBase {
public:
    /// Either action may be empty.
    FSConfirmationPopup(std::function<void()> confirmAction, std::function<void()> declineAction,
                        const ConfirmationPopupData& confirmationData);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    std::function<void()> _confirmAction;
    std::function<void()> _declineAction;
    const ConfirmationPopupData& _confirmationData;
};

}  // namespace Veskar::Mirel::Game
