#include "game/economy/saving/PlayedOn.h"

#include <algorithm>
#include <map>

#include "engine/base/Text.h"
#include "engine/json/Json.h"
#include "engine/json/JsonErrors.h"

namespace Veskar::Mirel::Game {
namespace {

/// Time only takes away from these. What is new in them was bought, or earned with an advert.
constexpr std::string_view k_counts[] = {"energy_ad_watches_today", "energy_ad_watches_cooldown",
                                         "playon_ad_watches_today", "shop_purchases"};
/// How the other keys begin of what time or a look changes, and of what only goes along with play.
constexpr std::string_view k_noPlay[] = {
    // Time.
    "Inv_Energy",
    "energy_updated",
    "playony_ad_watches_cooldown",
    // Looks.
    "Features_",
    "EOC_Reached",
    "Rate_",
    "pack_offer",
    // A run that has paid nothing yet.
    "Arena_LastPlayed",
    "Arena_CurrentAttempts",
    "Arena_CurrentMaxPlaytime",
    // What goes along with every save.
    "TOTAL_PLAY_TIME",
    "account_created_date",
    "telemetry_",
};

bool IsNoPlay(const std::string& key) {
    const auto beginsKey = [&](std::string_view start) { return key.starts_with(start); };
    return std::ranges::any_of(k_noPlay, beginsKey) || key.ends_with("_TutorialSeen");
}

/// Some texts hold JSON.
JsonValue ContentOf(const JsonValue& value) {
    try {
        return JsonValue::Parse(value.Text());
    } catch (const JsonError&) {
        return value;
    }
}

bool HasGrown(const JsonValue& before, const JsonValue& after) {
    if (after.IsObject()) {
        return std::ranges::any_of(after.Members(),
                                   [&](const auto& member) { return HasGrown(before[member.Name], member.Value); });
    }
    if (after.IsArray()) {
        return std::ranges::any_of(
            after.Elements(), [&](const auto& element) { return !std::ranges::count(before.Elements(), element); });
    }
    if (const auto count = after.AsInteger()) return *count > before.AsInteger().value_or(0);
    return after.Text() > before.Text();  // a date
}

bool IsPlay(const std::string& key, const JsonValue& before, const JsonValue& after) {
    if (before == after) return false;
    if (key == "gear_inventory") {
        const auto allSeen = [](const JsonValue& gear) {
            return Replace(gear.Text(), R"("displayed":false)", R"("displayed":true)");
        };
        return allSeen(before) != allSeen(after);
    }
    if (std::ranges::count(k_counts, key) == 0) return !IsNoPlay(key);
    return HasGrown(ContentOf(before), ContentOf(after));
}

/// Each under its key; the tags under the name of their section.
std::map<std::string, JsonValue> ValuesOf(const JsonValue& save) {
    std::map<std::string, JsonValue> values;
    for (const auto& [section, content] : save["AccountData"].Members()) {
        for (const auto& [key, value] : content["m_data"].Members()) values[key] = value;
        values[section] = content["m_set"];
    }
    return values;
}

}  // namespace

bool HasPlayedOn(const JsonValue& before, const JsonValue& after) {
    std::map<std::string, JsonValue> held = ValuesOf(before);
    return std::ranges::any_of(ValuesOf(after),
                               [&](const auto& value) { return IsPlay(value.first, held[value.first], value.second); });
}

}  // namespace Veskar::Mirel::Game
