/*
 * Turns a list of consent steps into a queue of popups and works through it. The junction queues
 * requests for the steps that are due, each holding a factory rather than a finished state. The
 * flow state has that queue built in its constructor, then takes one request at each entry and
 * pushes its popup. When the popup pops, the flow state is entered again, and an empty queue makes
 * it pop itself.
 */
#include "player/consent/ConsentFlow.h"

#include "engine/base/Format.h"
#include "framework/logging/LogUtils.h"
#include "player/consent/AttProvider.h"
#include "player/consent/ConsentPopups.h"
#include "player/consent/ConsentService.h"

namespace Veskar::Framework::Consent {
namespace {

/// A popup in the queue. Its state is made when its turn comes.
class FSFConsentRequest final : public Flow::FlowFeatures::FlowStateFeatureBase {
public:
    using MakeState = std::function<std::shared_ptr<Flow::FlowState>()>;

    FSFConsentRequest(int priority, MakeState makeState) : _priority(priority), _makeState(std::move(makeState)) {}

    int Priority() const override { return _priority; }
    Flow::FlowStackOperationType OperationType() const override { return Flow::FlowStackOperationType::Push; }
    std::shared_ptr<Flow::FlowState> GetOrCreateFeatureFlowState() override { return _makeState(); }

private:
    int _priority;
    MakeState _makeState;
};

// The step passed in is the one ignored, so the names trade places when it is not NativeAtt.
void WarnOfSecondTrackingStep(ConsentFlowStep step) {
    const char* ignored = "NativeAtt";
    const char* other = "BenefitsAttBeforeNative";
    if (step != ConsentFlowStep::NativeAtt) std::swap(ignored, other);
    Logging::LogUtils::WarningLog(Format("Ignoring {0} because {1} is already registered", ignored, other));
}

}  // namespace

ConsentFlowJunction::ConsentFlowJunction(IConsentService& consentService, IRemainingDownload* contentDownloader,
                                         std::shared_ptr<IAttProvider> attProvider, std::vector<ConsentFlowStep> steps)
    : _consentService(consentService),
      _contentDownloader(contentDownloader),
      _attProvider(std::move(attProvider)),
      _steps(std::move(steps)) {}

void ConsentFlowJunction::RebuildFeatures() {
    _featureQueue->Clear();
    // Counts down with each request queued, so earlier steps get higher priorities. With Gdpr and
    // then BenefitsAttBeforeNative both due, 2 goes to the consent popup, 1 to the benefits popup
    // and 0 to the system prompt.
    int priority = static_cast<int>(_steps.size());
    const auto queueFeature = [&](FSFConsentRequest::MakeState makeState) {
        _featureQueue->Add(std::make_shared<FSFConsentRequest>(priority--, std::move(makeState)));
    };

    bool isTrackingQueued = false;
    for (const ConsentFlowStep step : _steps) {
        if (step == ConsentFlowStep::Gdpr) {
            if (_consentService.CanShowConsentPopup())
                queueFeature([this] { return std::make_shared<FSConsentPopup>(_consentService, _contentDownloader); });
        } else if (isTrackingQueued) {
            WarnOfSecondTrackingStep(step);
        } else if (_attProvider->CanShowAtt()) {
            if (step == ConsentFlowStep::BenefitsAttBeforeNative)
                queueFeature([] { return std::make_shared<FSAttBenefitsPopup>(); });
            // The factory runs later and reads members through this, so the junction must outlive
            // its requests.
            queueFeature([this] { return std::make_shared<FSAttPopup>(_attProvider); });
            // Set only when a tracking step really was queued: if the provider refuses, a later
            // tracking step asks it again and no warning is logged.
            isTrackingQueued = true;
        }
    }
}

FSConsentFlow::FSConsentFlow(IConsentService& consentService, std::shared_ptr<IAttProvider> attProvider,
                             IRemainingDownload* contentDownloader, std::vector<ConsentFlowStep> steps)
    : _consentFlowJunction(consentService, contentDownloader, std::move(attProvider), std::move(steps)) {
    _consentFlowJunction.RebuildFeatures();
}

void FSConsentFlow::StateEntry_Active() {
    FSBase::StateEntry_Active();
    if (const auto request = _consentFlowJunction.GetNextFeature()) {
        request->MoveToFeature(*_stack);
    } else {
        _stack->Pop();
    }
}

}  // namespace Veskar::Framework::Consent
