#pragma once

// The question, and the popup that follows the answer "Feedback". Nothing below either hears any input.

#include "framework/flow/FSBase.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

class RateAppGameService;
class SettingsData;

class FMRateUsPopup : public Framework::Flow::FMBaseUI {
    ORVANE_MEMBERS(FMRateUsPopup, (FMBaseUI))
};

class FSRateUsPopup final : public Framework::Flow::FSBase {
public:
    FSRateUsPopup(RateAppGameService& rateAppService, const SettingsData& settingsData);

protected:
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    RateAppGameService& _rateAppService;
    const SettingsData& _settingsData;
};

class FMFeedbackPopup : public Framework::Flow::FMBaseUI {
    ORVANE_MEMBERS(FMFeedbackPopup, (FMBaseUI))
};

class FSFeedbackPopup final : public Framework::Flow::FSBase {
public:
    explicit FSFeedbackPopup(const SettingsData& settingsData);

protected:
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    const SettingsData& _settingsData;
};

}  // namespace Veskar::Mirel::Game
