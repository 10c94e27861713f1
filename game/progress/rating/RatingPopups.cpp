#include "game/progress/rating/RatingPopups.h"

#include "engine/device/Device.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/progress/rating/RateAppGameService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_continueRate = "ContinueRate";
constexpr const char* k_continueFeedback = "ContinueFeedback";
constexpr const char* k_sendFeedback = "SendFeedback";
constexpr const char* k_close = "Close";

}  // namespace

FSRateUsPopup::FSRateUsPopup(RateAppGameService& rateAppService, const SettingsData& settingsData)
    : _rateAppService(rateAppService), _settingsData(settingsData) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMRateUsPopup>>();
}

FSRateUsPopup::ProcessResult FSRateUsPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() == k_close) {
        _rateAppService.RateAppDeclined();
        _stack->Pop();
    } else if (message.AsString() == k_continueRate) {
        constexpr bool force = false;
        _rateAppService.ShowInAppReviewPopup(force);
        _stack->Pop();
    } else if (message.AsString() == k_continueFeedback) {
        _rateAppService.RateAppFeedback();
        _stack->Swap(std::make_shared<FSFeedbackPopup>(_settingsData));
    }
    return ProcessResult::OK_ActionedExclusive;
}

FSFeedbackPopup::FSFeedbackPopup(const SettingsData& settingsData) : _settingsData(settingsData) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMFeedbackPopup>>();
}

FSFeedbackPopup::ProcessResult FSFeedbackPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const bool writes = message.AsString() == k_sendFeedback;
    if (writes) Device::OpenLink(_settingsData.CommunitySupportLink());
    if (writes || message.AsString() == k_close) _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
