/*
 * Keeps one table of properties that describe the player and refreshes it group by group. The
 * constructor enters the id; after that each update reads one source and overwrites its own keys,
 * so groups can be refreshed separately. Gear, blueprints, squad levels and the like are built as
 * tables of their own and set whole under a single key. Device facts go through TryAdd and are
 * kept, while changing values go through AddOrUpdate.
 */
#include "game/progress/telemetry/UserProperties.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Hardware.h"
#include "engine/json/Json.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GameAccount.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/account/PlayTimeTracker.h"
#include "game/economy/account/SessionTelemetry.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "player/consent/ConsentService.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::Game::Services::Analytics {
namespace {

constexpr const char* k_gmId = "gm_id";
constexpr const char* k_store = "store";
constexpr int k_userSamplingAssignment = 99;

}  // namespace

UserProperties::UserProperties(const std::string& userId) : _properties(PropertyTable::Object({{k_gmId, userId}})) {}

bool UserProperties::CheckGMUser(const std::string& userId) const {
    // The id is held only in the table, so an AddOrUpdate of the same key would change the answer
    // here.
    return _properties[k_gmId].Text() == userId;
}

bool UserProperties::TryAdd(std::string_view key, JsonValue value) {
    // An existing key counts even if its value is empty or false.
    if (_properties.Find(key)) return false;
    AddOrUpdate(key, std::move(value));
    return true;
}

void UserProperties::AddOrUpdate(std::string_view key, JsonValue value) {
    _properties.Set(key, std::move(value));
}

void UserProperties::TryAddBaseInfo() {
    // The store is the last key that AddDeviceInfo enters, so once it is there the whole group is.
    if (!_properties.Find(k_store)) AddDeviceInfo();  // measuring reads files: not before every event

    AddOrUpdate("notif_allowed", false);
    // Taken anew at each call, in UTC and to the whole second.
    AddOrUpdate("client_timestamp", Clock::UtcNow().ToString("yyyy-MM-dd'T'HH:mm:ss"));
    AddOrUpdate("coppa_segment", false);
    AddOrUpdate("user_experiments", "");
    AddOrUpdate("experiment_name", "");
    AddOrUpdate("experiment_groups", false);
}

void UserProperties::AddDeviceInfo() {
    const Hardware hardware = Hardware::Measure();
    // TryAdd lets a value win that was entered under the same key before the first measurement.
    TryAdd("vram", hardware.GraphicsMemoryMegabytes);
    TryAdd("ram", hardware.MemoryMegabytes);
    TryAdd("cpu_clock", hardware.ProcessorMegahertz);
    TryAdd("cpu_cores", hardware.ProcessorCount);
    TryAdd("screen_density", hardware.ScreenDotsPerInch);
    TryAdd("user_sampling_assignment", k_userSamplingAssignment);
    // TryAddBaseInfo looks for this key; without it the hardware would be measured again at every
    // call.
    TryAdd(k_store, ToText(BuildManager::Build::Data().StoreVendor));
}

void UserProperties::UpdateSessionInfo(const SessionTelemetry& session) {
    AddOrUpdate("session_time", session.SessionDuration());
}

void UserProperties::UpdatePlayerStats(const Mirel::Game::PlayerData& playerData) {
    playerData.BaseDamage.Initialise();
    // A player without a default weapon gets an empty name, so the set of keys is the same for
    // everyone.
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
    // Replaces the former stats as a whole; nothing is merged.
    AddOrUpdate("current_player_stats", stats);
}

void UserProperties::UpdateGameAccountInfo(Mirel::Game::GameAccount& account,
                                           const Mirel::Game::GearGlobalData& gearGlobalData, bool isFlaggedQA) {
    // Without a created date, the age is counted from the fallback that the lookup returns.
    const DateTime created = account.Dates().GetValueOrDefault(Mirel::Game::GameAccount::CreatedDateKey);
    AddOrUpdate("day", (Clock::UtcNow() - created).TotalDays());
    AddOrUpdate("in_app_time", account.PlayTimeTracker.GetTotalPlayTimeInSeconds());
    AddOrUpdate("flagged_qa", isFlaggedQA);

    const auto& arenas = account.ArenaAccountProgression;
    // Arenas are told one higher than they are stored: 0 becomes 1.
    AddOrUpdate("max_arena", arenas.GetMaxUnlockedArena() + 1);
    AddOrUpdate("furthest_arena", arenas.GetFurthestArena() + 1);
    AddOrUpdate("furthest_arena_time", arenas.GetArenaProgressionTime());
    AddOrUpdate("eoc_reached", arenas.ReachedEOC());

    // Both write to the same table under keys of their own, so their order does not matter.
    ProcessGear(account, gearGlobalData);
    UpdateCurrencies(account);
}

void UserProperties::ProcessGear(const Mirel::Game::GameAccount& account,
                                 const Mirel::Game::GearGlobalData& gearGlobalData) {
    // All three tables are keyed by slot. A slot in which the player owns no known piece appears
    // in none of them.
    CountTable counts;
    OrderedMap<std::string, int> levels;
    OrderedMap<std::string, std::string> rarities;
    const auto& catalogue = gearGlobalData.AllGearPieces->GearPieceData;
    for (const auto& piece : account.GearAccountInventory.LoadAccountGear()) {
        const auto kind = std::ranges::find(catalogue, piece->GearId, &Mirel::Game::GearPieceData::GearId);
        // The slot is known only from the catalogue, so a piece that is not listed there cannot be
        // counted.
        if (kind == catalogue.end()) continue;

        const std::string slot = ToText((*kind)->GearType);
        ++counts[slot];
        // Looking up the slot creates it with level 0 and an empty rarity, so a slot with pieces
        // but none equipped is still told. The two references point into different maps, so the
        // second lookup cannot disturb the first.
        int& level = levels[slot];
        std::string& rarity = rarities[slot];
        // The highest equipped piece wins and brings its own rarity along: levels 3, 7 and 5 end
        // at 7. On a tie the earlier piece stays.
        if (piece->IsEquipped && piece->Level > level) {
            level = piece->Level;
            rarity = ToText(piece->Quality);
        }
    }
    AddOrUpdate("current_inventory_gear_count", ToJsonValue(counts));
    AddOrUpdate("current_gear_level", ToJsonValue(levels));
    AddOrUpdate("current_gear_rarity", ToJsonValue(rarities));
    AddOrUpdate("current_gear_variant", "");
}

void UserProperties::UpdateCurrencies(const Mirel::Game::GameAccount& account) {
    using enum Inventory::CurrencyType;
    const auto& inventory = account.Inventory;
    AddOrUpdate("current_energy", inventory.GetQuantity(Energy));
    AddOrUpdate("current_gold", inventory.GetQuantity(Gold));
    AddOrUpdate("current_gems", inventory.GetQuantity(Gem));
    // One nested table with a key for each kind of gear, so a kind with none is told with its
    // quantity as well.
    const PropertyTable blueprints = PropertyTable::Object({
        {"Belt", inventory.GetQuantity(BeltBluePrint)},
        {"Chest", inventory.GetQuantity(ChestBluePrint)},
        {"Gloves", inventory.GetQuantity(GlovesBluePrint)},
        {"Necklace", inventory.GetQuantity(NecklaceBluePrint)},
        {"Shoes", inventory.GetQuantity(ShoesBluePrint)},
        {"Weapon", inventory.GetQuantity(WeaponBluePrint)},
    });
    AddOrUpdate("current_blueprints", blueprints);
}

void UserProperties::SetSquadUpgradeInfo(const SquadUpgradeService& squadUpgradeService) {
    PropertyTable levels = PropertyTable::Object();
    PropertyTable tokens = PropertyTable::Object();
    // Stays 0 in the properties when no leader is among the members.
    int leaderLevel = 0;
    int leaderTokens = 0;
    int unlocked = 0;
    const auto& members = squadUpgradeService.GetAllAvailableSquads();
    for (const auto& [data, state] : members) {
        // Keyed by display name, so two members of the same name would share one entry, and the
        // later one would stay.
        levels.Set(data->DisplayName, state->Level + 1);
        tokens.Set(data->DisplayName, state->TokenAmount);
        // The leader is in both tables above as well, but is not counted as unlocked. With a
        // leader and four others, two of them unlocked, the properties say 2 unlocked of at most
        // 5.
        if (data->IsLeader()) {
            leaderLevel = state->Level + 1;
            leaderTokens = state->TokenAmount;
        } else if (squadUpgradeService.HasUnlockedSquadMember(*data)) {
            ++unlocked;
        }
    }
    AddOrUpdate("current_squad_member_level", levels);
    AddOrUpdate("current_squad_member_tokens", tokens);
    AddOrUpdate("squad_leader_level", leaderLevel);
    AddOrUpdate("current_squad_leader_tokens", leaderTokens);
    AddOrUpdate("squad_members_unlocked", unlocked);
    // Counts every available member, the leader included.
    AddOrUpdate("max_squad_members_unlocked", members.size());
}

void UserProperties::UpdateSquadInfo(const SquadService& squadService) {
    AddOrUpdate("current_squad_size", squadService.GetCurrentSquadCount());
    AddOrUpdate("max_squad_size", squadService.GetMaxSquadSize());
}

void UserProperties::UpdateConsent(const Framework::Consent::ConsentService& consentService) {
    // Any status other than Accepted, such as one not decided yet, is told as false.
    AddOrUpdate("targeted_ads_allowed", consentService.Status() == Framework::Consent::ConsentStatus::Accepted);
}

}  // namespace Veskar::Game::Services::Analytics
