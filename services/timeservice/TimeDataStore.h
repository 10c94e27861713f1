#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "engine/base/DateTime.h"
#include "services/datastore/DataStoreBase.h"

namespace Veskar::Core::TimeService {

/// Where a reading of the time came from: the device's clock or the server.
enum class TimeType { None, Local, Remote };
ORVANE_ENUM(TimeType, None, Local, Remote)

/// The last reading of the time. Uptimes and offsets are in seconds.
struct TimeDataStore : DataStore::Definition::DataStoreBase {
    static constexpr std::int64_t NoUptime = std::numeric_limits<std::int64_t>::min();

    Core::TimeService::TimeType TimeType = Core::TimeService::TimeType::None;
    DateTime TimeAtLastSync;
    std::int64_t UptimeAtLastSync = NoUptime;
    std::int64_t UptimeAtSessionEnd = NoUptime;  // the highest that is known: a lower one means a restart

    // A tester's offsets, which outlast the session only with `SaveOffsets`.
    std::int64_t OffsetAtAppQuit = 0;
    std::int64_t MultiplierOffsetAtAppQuit = 0;
    int MultiplierFactorAtAppQuit = 0;
    bool SaveOffsets = false;

    std::string BootIdAtLastSync;  // empty where the system tells none

    ORVANE_MEMBERS(TimeDataStore, (), TimeType, TimeAtLastSync, UptimeAtLastSync, UptimeAtSessionEnd, OffsetAtAppQuit,
                   MultiplierOffsetAtAppQuit, MultiplierFactorAtAppQuit, SaveOffsets, BootIdAtLastSync)
};

}  // namespace Veskar::Core::TimeService
