/*
 * Stands between the game and a consent platform, translating vendor names and holding calls back
 * until the platform is ready. Initialise starts the platform, whose callback leads to OnReady,
 * which replays the cached user event and then tells the registered receivers. Consent changes
 * come back by platform id and are passed to the receiver of that vendor. The shared _isReady flag
 * also guards the provider pointer, since it turns true only through a provider's callback.
 */
#include "player/consent/ConsentManagementService.h"

#include "engine/base/Tasks.h"

namespace Veskar::Core::ConsentManagement {

using GameManager::UserIdEventType;

ConsentManagementService::ConsentManagementService(std::shared_ptr<IConsentProvider> consentProvider,
                                                   const ConsentManagementSettings& settings)
    : _consentProvider(std::move(consentProvider)), _providerApiKey(settings.ProviderApiKey) {
    for (const VendorMapping& row : settings.VendorMap)
        _consentMappingToHumanReadable[row.NonHumanReadable] = row.HumanReadable;
    // Built from the finished first map, so overwritten rows leave no trace: rows A=1 and B=1 map
    // 1 to B and B to 1, and A has no id. If two ids share a name, the one that sorts last wins
    // here.
    for (const auto& [id, name] : _consentMappingToHumanReadable) _consentMappingToNonHumanReadable[name] = id;
    if (_consentProvider)
        _consentProvider->OnConsentChanged.Subscribe(this, &ConsentManagementService::OnProviderConsentChanged);
}

Task<> ConsentManagementService::Initialise() {
    if (!_consentProvider) return CompletedTask();

    // The callback may come after the service is gone, hence the Ref that is tested before use.
    return _consentProvider->Initialise(_providerApiKey, [self = Ref(this)] {
        if (self) self->OnReady();
    });
}

void ConsentManagementService::OnReady() {
    // Set first, because OnUserIdChanged would otherwise cache the event again and TellReady would
    // report no consent.
    _isReady = true;
    OnUserIdChanged(std::exchange(_cachedUserId, {}), std::exchange(_cachedUserIdEventType, UserIdEventType::None));

    // A receiver may remove itself, or another, while it is told.
    for (const auto& [name, receiver] : std::map(_receiverMap)) {
        // The copy may be out of date: a receiver removed or replaced meanwhile is skipped, and
        // its replacement was already told by RegisterReceiver.
        const auto current = _receiverMap.find(name);
        if (current != _receiverMap.end() && current->second == receiver) TellReady(*receiver);
    }
}

void ConsentManagementService::TellReady(IConsentReceiver& receiver) const {
    receiver.OnConsentManagementReady(IsConsentGivenForVendorSet({receiver.ConsentReceiverVendorId()}));
}

void ConsentManagementService::RegisterReceiver(IConsentReceiver& receiver) {
    _receiverMap[receiver.ConsentReceiverVendorId()] = &receiver;
    if (_isReady) TellReady(receiver);
}

void ConsentManagementService::RemoveReceiver(const IConsentReceiver& receiver) {
    _receiverMap.erase(receiver.ConsentReceiverVendorId());
}

void ConsentManagementService::OnProviderConsentChanged(const std::string& platformId, bool hasConsent) {
    const auto name = _consentMappingToHumanReadable.find(platformId);
    if (name == _consentMappingToHumanReadable.end()) return;

    const auto receiver = _receiverMap.find(name->second);
    if (receiver != _receiverMap.end()) receiver->second->OnConsentChanged(hasConsent);
}

void ConsentManagementService::ShowNoticeIfNeeded() {
    if (_isReady) _consentProvider->ShowNoticeIfNeeded();
}

void ConsentManagementService::ShowPreferences() {
    if (_isReady) _consentProvider->ShowPreferences();
}

Task<> ConsentManagementService::ShowNoticeIfNeededAsync() {
    // If nothing is to be collected, no dialog may appear, and the wait below would not end.
    if (!_isReady || !_consentProvider->ShouldConsentBeCollected()) return CompletedTask();

    ShowNoticeIfNeeded();
    return WaitForDialog(&ConsentManagementService::IsConsentNoticeVisible);
}

Task<> ConsentManagementService::ShowPreferencesAsync() {
    if (!_isReady) return CompletedTask();

    ShowPreferences();
    return WaitForDialog(&ConsentManagementService::IsPreferencesVisible);
}

Task<> ConsentManagementService::WaitForDialog(bool (ConsentManagementService::*isVisible)() const) {
    // Waits first for the dialog to show, which may take some frames, and then for it to close.
    // Each check tests self before touching the service, so its destruction ends the wait.
    const Ref self(this);
    while (self && !(this->*isVisible)()) co_await NextFrame();
    while (self && (this->*isVisible)()) co_await NextFrame();
}

ConsentManagementService::ConsentStatus ConsentManagementService::HasConsent() const {
    if (!_isReady) return ConsentStatus::Unknown;
    return _consentProvider->HasConsent() ? ConsentStatus::Granted : ConsentStatus::Declined;
}

ConsentManagementService::ConsentRequirement ConsentManagementService::ConsentRequired() const {
    if (!_isReady) return ConsentRequirement::Unknown;
    return _consentProvider->ConsentRequired() ? ConsentRequirement::Required : ConsentRequirement::NotRequired;
}

bool ConsentManagementService::IsConsentGivenForVendorSet(const std::vector<std::string>& vendorNames) const {
    if (!_isReady) return false;

    std::vector<std::string> platformIds;
    for (const std::string& name : vendorNames) {
        const auto id = _consentMappingToNonHumanReadable.find(name);
        // A name without a mapping still fills its place, with an empty id.
        platformIds.push_back(id == _consentMappingToNonHumanReadable.end() ? "" : id->second);
    }
    return _consentProvider->IsConsentGivenForVendorSet(platformIds);
}

void ConsentManagementService::Reset() {
    if (_isReady) _consentProvider->Reset();
}

void ConsentManagementService::SetUserId(const std::string& userId) {
    if (_isReady) _consentProvider->SetUserId(userId);
}

void ConsentManagementService::ClearUserId() {
    if (_isReady) _consentProvider->ClearUserId();
}

void ConsentManagementService::SwitchUserId(const std::string& userId) {
    // The new id goes in last, since clearing after it would take it away again.
    ClearUserId();
    Reset();
    SetUserId(userId);
}

void ConsentManagementService::OnUserIdChanged(const std::string& playerId, UserIdEventType type) {
    if (!_isReady) {
        _cachedUserId = playerId;
        _cachedUserIdEventType = type;
    } else if (type == UserIdEventType::UserIdCreated || type == UserIdEventType::UserIdUpdated) {
        SetUserId(playerId);
    } else if (type == UserIdEventType::UserIdSwitched) {
        SwitchUserId(playerId);
    }
}

void ConsentManagementService::HandleUpdate(float) {
    if (_consentProvider) _consentProvider->Update();
}

}  // namespace Veskar::Core::ConsentManagement
