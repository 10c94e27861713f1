#pragma once

// A thin layer over a consent-management platform: an outside party with dialogs of its own, which records consent
// vendor by vendor. The game ships without one; a build that has one adds this service to the static locator.
// Until the platform is ready nothing is asked of it, and every question has its neutral answer.

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Event.h"
#include "engine/base/Task.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/transport/UserIdEvents.h"

namespace Veskar::Core::ConsentManagement {

/// The platform. It knows vendors by ids of its own.
struct IConsentProvider {
    virtual ~IConsentProvider() = default;

    Event<const std::string&, bool> OnConsentChanged;  // the vendor's id, and whether it has consent

    virtual Task<> Initialise(std::string apiKey, std::function<void()> onReady) = 0;
    virtual void Update() = 0;
    virtual void ShowNoticeIfNeeded() = 0;
    virtual void ShowPreferences() = 0;
    virtual void Reset() = 0;
    virtual bool HasConsent() = 0;
    virtual bool ConsentRequired() = 0;
    virtual bool IsConsentNoticeVisible() = 0;
    virtual bool IsPreferencesVisible() = 0;
    virtual bool IsAnyConsentDialogVisible() = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void ClearUserId() = 0;
    virtual std::string GetUserId() = 0;
    virtual bool IsConsentGivenForVendorSet(const std::vector<std::string>& platformIds) = 0;
    virtual bool ShouldConsentBeCollected() = 0;
};

struct IConsentReceiver {
    virtual ~IConsentReceiver() = default;

    /// The vendor's readable name.
    virtual std::string ConsentReceiverVendorId() const = 0;
    virtual void OnConsentChanged(bool hasConsent) = 0;
    virtual void OnConsentManagementReady(bool hasConsent) = 0;
};

struct VendorMapping {
    std::string HumanReadable;
    std::string NonHumanReadable;

    ORVANE_MEMBERS(VendorMapping, (), HumanReadable, NonHumanReadable)
};

struct ConsentManagementSettings : Asset {
    static constexpr const char* ResourcePath = "VeskarPlugins/ConsentManagementConfig";

    std::vector<VendorMapping> VendorMap;  // of two rows with one platform id, the later holds
    std::string ProviderApiKey;

    ORVANE_MEMBERS(ConsentManagementSettings, (Asset), VendorMap, ProviderApiKey)
};

class ConsentManagementService final : public Services::IService,
                                       public GameManager::IUserIdEventConsumer,
                                       public Referable {
public:
    enum class ConsentStatus { Unknown, Granted, Declined };
    ORVANE_NESTED_ENUM(ConsentStatus, Unknown, Granted, Declined)
    enum class ConsentRequirement { Unknown, Required, NotRequired };
    ORVANE_NESTED_ENUM(ConsentRequirement, Unknown, Required, NotRequired)

    /// Without a platform it never becomes ready.
    ConsentManagementService(std::shared_ptr<IConsentProvider> consentProvider,
                             const ConsentManagementSettings& settings);

    Task<> Initialise();
    bool IsReady() const { return _isReady; }

    /// One a vendor. It must be removed before it goes.
    void RegisterReceiver(IConsentReceiver& receiver);
    void RemoveReceiver(const IConsentReceiver& receiver);

    void ShowNoticeIfNeeded();
    void ShowPreferences();
    /// These end when the dialog has come and gone.
    Task<> ShowNoticeIfNeededAsync();
    Task<> ShowPreferencesAsync();
    bool IsConsentNoticeVisible() const { return _isReady && _consentProvider->IsConsentNoticeVisible(); }
    bool IsPreferencesVisible() const { return _isReady && _consentProvider->IsPreferencesVisible(); }
    bool IsAnyConsentDialogVisible() const { return _isReady && _consentProvider->IsAnyConsentDialogVisible(); }

    ConsentStatus HasConsent() const;
    ConsentRequirement ConsentRequired() const;
    bool IsConsentGivenForVendorSet(const std::vector<std::string>& vendorNames) const;
    void Reset();

    void SetUserId(const std::string& userId);
    void ClearUserId();
    void SwitchUserId(const std::string& userId);
    std::string GetUserId() const { return _isReady ? _consentProvider->GetUserId() : ""; }

    /// Before the platform is ready, the last one is kept for then.
    void OnUserIdChanged(const std::string& playerId, GameManager::UserIdEventType type) override;
    void HandleUpdate(float deltaTime) override;

private:
    void OnReady();
    void TellReady(IConsentReceiver& receiver) const;
    void OnProviderConsentChanged(const std::string& platformId, bool hasConsent);
    Task<> WaitForDialog(bool (ConsentManagementService::*isVisible)() const);

    std::shared_ptr<IConsentProvider> _consentProvider;
    std::string _providerApiKey;
    bool _isReady = false;
    std::map<std::string, std::string> _consentMappingToHumanReadable;
    std::map<std::string, std::string> _consentMappingToNonHumanReadable;
    std::map<std::string, IConsentReceiver*> _receiverMap;
    std::string _cachedUserId;
    GameManager::UserIdEventType _cachedUserIdEventType = GameManager::UserIdEventType::None;
};

}  // namespace Veskar::Core::ConsentManagement
