#include "game/economy/account/PersistentTelemetry.h"

#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/json/JsonErrors.h"
#include "services/account/BufferedContainers.h"

namespace Veskar::Game::Services::Analytics {
namespace {

constexpr const char* k_telemetryPrefix = "telemetry_";

std::optional<PropertyTable> ParseTable(const std::string& json) {
    try {
        if (JsonValue value = JsonValue::Parse(json); value.IsObject()) return value;
        return std::nullopt;
    } catch (const JsonSyntaxError&) {
        return std::nullopt;
    }
}

}  // namespace

int StoredInteger(const JsonValue& value) {
    const double whole = std::nearbyint(value.AsDouble().value_or(0));
    const bool fits = whole >= std::numeric_limits<int>::min() && whole <= std::numeric_limits<int>::max();
    return fits ? static_cast<int>(whole) : 0;
}

void PersistentTelemetry::LoadEntry(ITelemetryPersistentData& telemetryData) const {
    const std::string key = k_telemetryPrefix + telemetryData.EntryName();
    const std::optional<std::string> json = _gameAccountStrings->TryGetValue(key);
    if (!json) return;

    if (const std::optional<PropertyTable> table = ParseTable(*json)) {
        telemetryData.LoadPersistentKeys(*table);
    } else {
        Log::Warning(Format("The stored \"{0}\" cannot be read: its counts begin anew.", key));
    }
}

void PersistentTelemetry::SaveEntry(const ITelemetryPersistentData& telemetryData) {
    _gameAccountStrings->Set(k_telemetryPrefix + telemetryData.EntryName(), telemetryData.GetPersistentKeys().ToJson());
}

}  // namespace Veskar::Game::Services::Analytics
