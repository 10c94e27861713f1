/*
 * Moves the terms-of-service answer between the game's status and the server SDK's consent type.
 * GMConsentProvider loads it after initialising the SDK's service, keeps it in _status for
 * reading, and hands changes to the SDK to save.
 */
#include "player/consent/ConsentService.h"

#include "engine/base/Log.h"
#include "gmsdk/playerdata/GMConsentService.h"

namespace Veskar::Framework::Consent {
namespace {

using GameManager::PlayerConsent::ConsentType;
using GameManager::PlayerConsent::ConsentCategory::TERMS_OF_SERVICE;

ConsentStatus ConsentTypeToConsentStatus(ConsentType type) {
    switch (type) {
        case ConsentType::Given: return ConsentStatus::Accepted;
        case ConsentType::Denied: return ConsentStatus::Denied;
        case ConsentType::Expired: return ConsentStatus::Expired;
        // Unset and types not named here count as no answer, so the player is asked.
        default: return ConsentStatus::Undefined;
    }
}

ConsentType ConsentStatusToConsentType(ConsentStatus status) {
    switch (status) {
        case ConsentStatus::Accepted: return ConsentType::Given;
        case ConsentStatus::Denied: return ConsentType::Denied;
        case ConsentStatus::Expired: return ConsentType::Expired;
        default: return ConsentType::Unset;
    }
}

}  // namespace

Task<> GMConsentProvider::InitialiseAsync() {
    if (_consentService->Initialised()) co_return;

    co_await _consentService->Initialise();
    const auto stored = _consentService->LoadLocal(TERMS_OF_SERVICE);
    // A failed load is treated like an answer never given, which makes the popup due.
    _status = ConsentTypeToConsentStatus(stored.Error ? ConsentType::Unset : stored.ConsentType);
}

void GMConsentProvider::SetStatus(ConsentStatus status) {
    // Set before saving, so the answer holds for this session even if the save fails.
    _status = status;
    constexpr bool invokeOnSaved = true;
    // A full disk keeps nobody from playing: the next start asks again.
    Guarded([&] { _consentService->Save(TERMS_OF_SERVICE, ConsentStatusToConsentType(status), invokeOnSaved); });
}

}  // namespace Veskar::Framework::Consent
