#pragma once

// Before the game loads: the popups that are due, one after another in the order of their steps. Which are due is
// decided once, when the flow is made.

#include <vector>

#include "framework/flow/features/FlowFeatures.h"

namespace Veskar::Framework::Consent {

struct IAttProvider;
struct IConsentService;
struct IRemainingDownload;

enum class ConsentFlowStep { Gdpr, NativeAtt, BenefitsAttBeforeNative };

class ConsentFlowJunction final : public Flow::FlowFeatures::FlowFeatureServiceBase {
public:
    /// The downloader may be null.
    ConsentFlowJunction(IConsentService& consentService, IRemainingDownload* contentDownloader,
                        std::shared_ptr<IAttProvider> attProvider, std::vector<ConsentFlowStep> steps);

    void RebuildFeatures() override;

private:
    IConsentService& _consentService;
    IRemainingDownload* _contentDownloader;
    std::shared_ptr<IAttProvider> _attProvider;
    std::vector<ConsentFlowStep> _steps;
};

/// Pushes the next popup whenever it is the top, and pops itself after the last.
class FSConsentFlow final : public Flow::FSBase {
public:
    FSConsentFlow(IConsentService& consentService, std::shared_ptr<IAttProvider> attProvider,
                  IRemainingDownload* contentDownloader, std::vector<ConsentFlowStep> steps);

protected:
    void StateEntry_Active() override;

private:
    ConsentFlowJunction _consentFlowJunction;
};

}  // namespace Veskar::Framework::Consent
