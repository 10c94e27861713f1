#pragma once

// When a social account turns out to be another player's, its owner: what both sides hold, for the game to show.

#include "gmsdk/inventory/GMInventoryService.h"
#include "gmsdk/playerdata/GMConsentService.h"
#include "gmsdk/playerdata/IGMPlayerStateService.h"
#include "gmsdk/playerdata/PlayerProfileModels.h"
#include "gmsdk/sessions/AuthData.h"

namespace Veskar::GameManager::Linking {

enum class ConnectWithSocialResultType { CurrentOrNewLinkCreated, SwitchedAccounts, Error };
ORVANE_ENUM(ConnectWithSocialResultType, CurrentOrNewLinkCreated, SwitchedAccounts, Error)

/// Of one kind of the owner's data: whether it could be read, and whether there is any.
struct RelinkState {
    RelinkState() = default;
    explicit RelinkState(const IRemoteState& remoteState)
        : WasServerError(remoteState.WasNon404Error()), IsRemoteNull(remoteState.IsNullData()) {}

    bool WasServerError = false;
    bool IsRemoteNull = false;
};

struct GetRelinkingPlayersResult {
    using AuthCopy = std::shared_ptr<const PersistentData::AuthData>;

    static GetRelinkingPlayersResult Offline(AuthCopy localAuth) { return Error(std::move(localAuth), "Offline"); }
    static GetRelinkingPlayersResult Error(AuthCopy localAuth, std::string message);

    /// The account cannot simply stay with this device's player.
    bool IsRelinkUnacceptable() const { return resultType == ConnectWithSocialResultType::Error || playerChanging; }
    RelinkState CreatePlayerRelinkState() const { return StateOf(remotePlayerState); }
    RelinkState CreateProfileRelinkState() const { return StateOf(remotePlayerProfile); }
    RelinkState CreateInventoryRelinkState() const { return StateOf(remoteInventoryState); }

    AuthCopy localAuth;                            // the record as it was when the look-up began
    std::optional<LoginResponseModel> remoteAuth;  // the owner's login; none after an error
    ConnectWithSocialResultType resultType = ConnectWithSocialResultType::CurrentOrNewLinkCreated;
    bool playerChanging = false;
    std::string errorMessage;

    // Filled if, and only if, `playerChanging`.
    JsonValue localPlayerState;
    std::optional<PlayerState::GetRemotePlayerStateResult> remotePlayerState;
    JsonValue localPlayerProfile;
    std::optional<ResponseTypes::PlayerProfile::GetPlayerProfileResponse> remotePlayerProfile;
    OrderedMap<std::string, PlayerConsent::ConsentTypeDataStoreResponse> localConsent;
    std::optional<PlayerConsent::GMConsentService::GetRemoteConsentListResult> remoteConsent;
    // These only in a game that has items.
    std::shared_ptr<Inventory::InventoryState> localInventoryState;
    std::optional<ServiceProviders::RemoteInventoryState> remoteInventoryState;
    std::int64_t remoteInventoryVersion = ServiceProviders::GMInventoryService::UnknownVersion;

private:
    static RelinkState StateOf(const auto& remote) { return remote ? RelinkState(*remote) : RelinkState(); }
};

}  // namespace Veskar::GameManager::Linking
