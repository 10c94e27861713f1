#pragma once

// What is told of the player with every event. Keys stay in the order in which they first came, and none ever leaves:
// a group whose source has gone keeps its last values.

#include <string>

#include "analytics/manager/PropertyTable.h"

namespace Veskar::Framework::Consent {
class ConsentService;
}
namespace Veskar::Mirel::Game {
class GameAccount;
class PlayerData;
struct GearGlobalData;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::Squads {
class SquadService;
}
namespace Veskar::Mirel::Game::Squads::Upgrades {
class SquadUpgradeService;
}

namespace Veskar::Game::Services::Analytics {

using Mirel::Game::Squads::SquadService;
using Mirel::Game::Squads::Upgrades::SquadUpgradeService;

class SessionTelemetry;

class UserProperties {
public:
    explicit UserProperties(const std::string& userId);

    const Core::Analytics::PropertyTable& Properties() const { return _properties; }
    bool CheckGMUser(const std::string& userId) const;

    /// False, and the first value stays, when the key is there already.
    bool TryAdd(std::string_view key, JsonValue value);
    void AddOrUpdate(std::string_view key, JsonValue value);

    /// Device and store as they are at the first call, and the time.
    void TryAddBaseInfo();
    void UpdateSessionInfo(const SessionTelemetry& session);
    void UpdatePlayerStats(const Mirel::Game::PlayerData& playerData);
    /// Age, progress, gear and currencies.
    void UpdateGameAccountInfo(Mirel::Game::GameAccount& account, const Mirel::Game::GearGlobalData& gearGlobalData,
                               bool isFlaggedQA);
    /// Levels are told as the player reads them: one more than he has bought.
    void SetSquadUpgradeInfo(const SquadUpgradeService& squadUpgradeService);
    void UpdateSquadInfo(const SquadService& squadService);
    void UpdateConsent(const Framework::Consent::ConsentService& consentService);

private:
    void AddDeviceInfo();
    void ProcessGear(const Mirel::Game::GameAccount& account, const Mirel::Game::GearGlobalData& gearGlobalData);
    void UpdateCurrencies(const Mirel::Game::GameAccount& account);

    Core::Analytics::PropertyTable _properties;
};

}  // namespace Veskar::Game::Services::Analytics
