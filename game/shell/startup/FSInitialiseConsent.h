#pragma once

#include "framework/flow/FSBase.h"

namespace Veskar::Framework::Consent {
struct IConsentService;
}

namespace Veskar::Mirel::Game {

/// Reads the stored consent, and gives way to the consent flow if there is anything to ask.
class FSInitialiseConsent final : public Framework::Flow::FSBase {
public:
    explicit FSInitialiseConsent(Framework::Consent::IConsentService& consentService)
        : _consentService(consentService) {}

protected:
    void StateEntry_Active() override;

private:
    void AskWhatIsDue();

    Framework::Consent::IConsentService& _consentService;
};

}  // namespace Veskar::Mirel::Game
