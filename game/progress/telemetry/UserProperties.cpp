#include "game/progress/telemetry/UserProperties.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Hardware.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/economy/account/SessionTelemetry.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::Game::Services::Analytics {
namespace {

constexpr const char* k_gmId = "gm_id";
constexpr const char* k_store = "store";
constexpr int k_userSamplingAssignment = 99;

}  // namespace

UserProperties::UserProperties(const std::string& userId) : _properties(PropertyTable::Object({{k_gmId, userId}})) {}

bool UserProperties::CheckGMUser(const std::string& userId) const {
    return _properties[k_gmId].Text() == userId;
}

bool UserProperties::TryAdd(std::string_view key, JsonValue value) {
    if (_properties.Find(key)) return false;
    AddOrUpdate(key, std::move(value));
    return true;
}

void UserProperties::AddOrUpdate(std::string_view key, JsonValue value) {
    _properties.Set(key, std::move(value));
}

void UserProperties::TryAddBaseInfo() {
    if (!_properties.Find(k_store)) AddDeviceInfo();  // measuring reads files: not before every event

    AddOrUpdate("notif_allowed", false);
    AddOrUpdate("client_timestamp", Clock::UtcNow().ToString("yyyy-MM-dd'T'HH:mm:ss"));
    AddOrUpdate("coppa_segment", false);
    AddOrUpdate("user_experiments", "");
    AddOrUpdate("experiment_name", "");
    AddOrUpdate("experiment_groups", false);
}

void UserProperties::AddDeviceInfo() {
    const Hardware hardware = Hardware::Measure();
    TryAdd("vram", hardware.GraphicsMemoryMegabytes);
    TryAdd("ram", hardware.MemoryMegabytes);
    TryAdd("cpu_clock", hardware.ProcessorMegahertz);
    TryAdd("cpu_cores", hardware.ProcessorCount);
    TryAdd("screen_density", hardware.ScreenDotsPerInch);
    TryAdd("user_sampling_assignment", k_userSamplingAssignment);
    TryAdd(k_store, ToText(BuildManager::Build::Data().StoreVendor));
}

void UserProperties::UpdateSessionInfo(const SessionTelemetry& session) {
    AddOrUpdate("session_time", session.SessionDuration);
}

void UserProperties::UpdatePlayerStats(const Mirel::Game::PlayerData& playerData) {
    playerData.BaseDamage.Initialise();
    const PropertyTable stats = PropertyTable::Object({
        {"MovementSpeed", playerData.MovementSpeed.GetValue()},
        {"SlowModifier", playerData.SlowModifier.GetValue()},
        {"MaxHealth", playerData.MaxHealth.GetValue()},
        {"CollectRadius", playerData.CollectRadius.GetValue()},
        {"HealthRegen", playerData.HealthRegen.GetValue()},
        {"HealthRegenTickSeconds", playerData.HealthRegenTickSeconds.GetValue()},
        {"ExperienceMultiplier", playerData.ExperienceMultiplier.GetValue()},
        {"GoldMultiplier", playerData.GoldMultiplier.GetValue()},
        {"BaseDamage", playerData.BaseDamage.GetValue()},
        {"DefaultWeapon", playerData.DefaultWeapon ? playerData.DefaultWeapon->Name : ""},
    });
    AddOrUpdate("current_player_stats", stats);
}

}  // namespace Veskar::Game::Services::Analytics
