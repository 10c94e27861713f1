#include "game/shell/startup/FSInitialiseConsent.h"

#include "player/consent/AttProvider.h"
#include "player/consent/ConsentFlow.h"
#include "player/consent/ConsentService.h"

namespace Veskar::Mirel::Game {

void FSInitialiseConsent::StateEntry_Active() {
    FSBase::StateEntry_Active();
    // However it ends: a consent that cannot be read is asked for again.
    _consentService.InitialiseAsync().WhenEnded(this, [this] { AskWhatIsDue(); });
}

void FSInitialiseConsent::AskWhatIsDue() {
    namespace Consent = Framework::Consent;
    using enum Consent::ConsentFlowStep;

    const auto tracking = std::make_shared<Consent::AttProvider>(
        std::make_shared<Consent::DeviceInfoProvider>(), std::make_shared<Consent::AttAuthorisationStatusProvider>());
    if (_consentService.CanShowConsentPopup() || tracking->CanShowAtt()) {
        _stack->Swap(std::make_shared<Consent::FSConsentFlow>(_consentService, tracking, nullptr,
                                                              std::vector{Gdpr, BenefitsAttBeforeNative}));
    } else {
        _stack->Pop();
    }
}

}  // namespace Veskar::Mirel::Game
