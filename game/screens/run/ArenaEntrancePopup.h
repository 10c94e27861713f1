#pragma once

// The keeper's word before an arena begins. The player can go on once he has had the time to read it.

#include <functional>

#include "framework/flow/FSBase.h"
#include "game/arena/timeline/data/ArenaEntrancePopupData.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
}
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game {

class FMArenaEntrancePopup final : public Framework::Flow::FMBaseUI {
public:
    void Setup(const ArenaEntrancePopupData& data);
    /// Its words come and go with it.
    void SetButtonEnabled(bool enabled);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Framework::Flow::FIButton> _enterButton;
    Ref<SceneObject> _enterButtonTextObject;
    Ref<Label> _enterButtonText;
    Ref<Label> _commanderText;

    ORVANE_MEMBERS(FMArenaEntrancePopup, (FMBaseUI), _enterButton, _enterButtonTextObject, _enterButtonText,
                   _commanderText)
};

using FVArenaEntrancePopup = FVPopup<FMArenaEntrancePopup>;

class FSArenaEntrancePopup final : public Framework::Flow::FSBase {
public:
    /// The action, which may be empty, runs as the popup begins to leave.
    FSArenaEntrancePopup(const ArenaEntrancePopupData& arenaEntryData, std::function<void()> enterAction);

protected:
    void OnViewProvided() override;
    void StateUpdate_Active() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    FMArenaEntrancePopup& Popup() const { return *ViewAs<FVArenaEntrancePopup>()->Popup; }

    const ArenaEntrancePopupData& _arenaEntrancePopupData;
    std::function<void()> _enterAction;
    float _timer = 0;  // unscaled seconds
};

}  // namespace Veskar::Mirel::Game
