/*
 * Takes the place of the consent platform: requests are noted in `Calls` in the order they come,
 * and questions get fixed answers or that of `ShowsNotice`. Initialise completes at once but only
 * keeps the callback, so the test decides when the platform is ready.
 */
#pragma once

#include "engine/base/Tasks.h"
#include "player/consent/ConsentManagementService.h"

namespace Veskar::Core::ConsentManagement {

/// A consent-management platform that notes its calls. Only the vendor "v-1" has consent.
struct NotingPlatform final : IConsentProvider {
    // Empty until Initialise has run, and calling it before then throws.
    std::function<void()> BecomeReady;
    std::vector<std::string> Calls;
    bool ShowsNotice = false;

    Task<> Initialise(std::string, std::function<void()> onReady) override {
        BecomeReady = std::move(onReady);
        return CompletedTask();
    }
    void Update() override {}
    // Leaves `ShowsNotice` as it is: the test sets that itself.
    void ShowNoticeIfNeeded() override { Calls.push_back("notice"); }
    void ShowPreferences() override { Calls.push_back("preferences"); }
    void Reset() override { Calls.push_back("reset"); }
    bool HasConsent() override { return true; }
    bool ConsentRequired() override { return true; }
    bool IsConsentNoticeVisible() override { return ShowsNotice; }
    bool IsPreferencesVisible() override { return false; }
    bool IsAnyConsentDialogVisible() override { return ShowsNotice; }
    void SetUserId(const std::string& userId) override { Calls.push_back("set " + userId); }
    void ClearUserId() override { Calls.push_back("clear"); }
    std::string GetUserId() override { return ""; }
    // Only the first id counts, so "v-2", "v-1" is refused. An empty list throws.
    bool IsConsentGivenForVendorSet(const std::vector<std::string>& ids) override { return ids.at(0) == "v-1"; }
    bool ShouldConsentBeCollected() override { return true; }
};

}  // namespace Veskar::Core::ConsentManagement
