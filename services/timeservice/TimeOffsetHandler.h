#pragma once

#include <memory>
#include <string_view>

#include "services/datastore/IDataStoreManager.h"
#include "services/timeservice/TimeDataStore.h"

namespace Veskar::Core::TimeService::Debug {

enum class OffsetSaveMode { None, Datastore, Editor };
ORVANE_ENUM(OffsetSaveMode, None, Datastore, Editor)

/// Lets a tester shift the trusted clock and make it run faster. The reading itself is never touched.
class TimeOffsetHandler : public Referable {
public:
    /// Takes up the offsets that the last session saved, and saves its own whenever the focus is lost.
    TimeOffsetHandler(std::shared_ptr<TimeDataStore> timeDataStore, DataStore::IDataStoreManager& dataStoreManager);

    /// By the name of an `OffsetSaveMode`. Only with "Datastore" do the offsets outlast the session.
    void SetSaveMode(std::string_view mode);
    std::string GetSaveMode() const;

    void HandleUpdate(float deltaTime);
    /// In seconds, as are the two that it is made of.
    std::int64_t TotalOffset() const { return UptimeDebugOffset + TimeMultiplierOffset; }

    std::int64_t UptimeDebugOffset = 0;
    std::int64_t TimeMultiplierOffset = 0;
    /// Seconds that `TimeMultiplierOffset` gains each second: 1 doubles the pace of the clock.
    int TimeMultiplierFactor = 0;

private:
    void Load();
    void OnApplicationFocusChanged(bool hasFocus);

    std::shared_ptr<TimeDataStore> _timeDataStore;
    DataStore::IDataStoreManager& _dataStoreManager;
    float _timeMultiplierPartialSecondStorage = 0;
};

}  // namespace Veskar::Core::TimeService::Debug
