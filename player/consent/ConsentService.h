/*
 * Splits the terms-of-service answer into two layers. ConsentService is what the flow and its
 * popup talk to; it adds the page addresses from the config and the rule for when to ask, and
 * passes the rest to an IConsentProvider. GMConsentProvider is the provider backed by the server
 * SDK. The IConsentProvider here is not the one in Core::ConsentManagement, which stands for a
 * platform that records consent by vendor.
 */
#pragma once

// Whether the player has accepted the terms of service. The answer is kept by the server SDK, on the device and on the
// server; until `InitialiseAsync` has ended it reads as `Undefined`.

#include <memory>
#include <string>

#include "engine/base/Task.h"
#include "engine/reflect/Members.h"
#include "framework/service/IService.h"
#include "player/consent/IConsentConfig.h"

namespace Veskar::GameManager::PlayerConsent {
// Declared only, so that includers need not pull in the SDK header; a shared_ptr member allows
// that.
class GMConsentService;
}

namespace Veskar::Framework::Consent {

// A new value also needs a case in both conversions in ConsentService.cpp, whose defaults would
// otherwise turn it into Undefined or Unset.
enum class ConsentStatus { Undefined, Accepted, Denied, Expired };
ORVANE_ENUM(ConsentStatus, Undefined, Accepted, Denied, Expired)

/// Where the answer is kept.
struct IConsentProvider {
    virtual ~IConsentProvider() = default;

    virtual ConsentStatus Status() const = 0;
    virtual Task<> InitialiseAsync() = 0;
    virtual void SetStatus(ConsentStatus status) = 0;
};

class GMConsentProvider final : public IConsentProvider {
public:
    explicit GMConsentProvider(std::shared_ptr<GameManager::PlayerConsent::GMConsentService> consentService)
        : _consentService(std::move(consentService)) {}

    // Reads the copy in memory, without a call to the SDK.
    ConsentStatus Status() const override { return _status; }
    /// Does nothing when the SDK's service is initialised already.
    Task<> InitialiseAsync() override;
    void SetStatus(ConsentStatus status) override;

private:
    std::shared_ptr<GameManager::PlayerConsent::GMConsentService> _consentService;
    ConsentStatus _status = ConsentStatus::Undefined;
};

struct IConsentService : virtual Service::IService {
    virtual ConsentStatus Status() const = 0;
    virtual const std::string& TosUrl() const = 0;
    virtual const std::string& PrivacyUrl() const = 0;
    virtual Task<> InitialiseAsync() = 0;
    virtual bool CanShowConsentPopup() const = 0;
    virtual void SetConsentStatus(ConsentStatus status) = 0;
};

class ConsentService final : public IConsentService, public Referable {
public:
    // The config is held by reference, so it must outlive the service.
    ConsentService(std::shared_ptr<IConsentProvider> consentProvider, const IConsentConfig& consentConfig)
        : _consentProvider(std::move(consentProvider)), _consentConfig(consentConfig) {}

    ConsentStatus Status() const override { return _consentProvider->Status(); }
    const std::string& TosUrl() const override { return _consentConfig.TosUrl(); }
    const std::string& PrivacyUrl() const override { return _consentConfig.PrivacyUrl(); }
    Task<> InitialiseAsync() override { return _consentProvider->InitialiseAsync(); }
    // Denied, Expired and Undefined all make the popup due, so an answer not yet loaded does too.
    bool CanShowConsentPopup() const override { return Status() != ConsentStatus::Accepted; }
    void SetConsentStatus(ConsentStatus status) override { _consentProvider->SetStatus(status); }

private:
    std::shared_ptr<IConsentProvider> _consentProvider;
    const IConsentConfig& _consentConfig;
};

}  // namespace Veskar::Framework::Consent
