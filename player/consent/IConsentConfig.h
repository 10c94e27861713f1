#pragma once

#include <string>

namespace Veskar::Framework::Consent {

/// The pages that a player is asked to agree to.
struct IConsentConfig {
    virtual ~IConsentConfig() = default;

    virtual const std::string& TosUrl() const = 0;
    virtual const std::string& PrivacyUrl() const = 0;
};

}  // namespace Veskar::Framework::Consent
