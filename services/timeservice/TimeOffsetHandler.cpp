/*
 * Holds a tester's shift of the clock in two parts, a fixed offset and one that grows with each
 * update by the multiplier. Both are taken from the shared `TimeDataStore` on construction and
 * written back when focus is lost, but only while `SaveOffsets` is set.
 */
#include "services/timeservice/TimeOffsetHandler.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "engine/device/Lifecycle.h"

namespace Veskar::Core::TimeService::Debug {

TimeOffsetHandler::TimeOffsetHandler(std::shared_ptr<TimeDataStore> timeDataStore,
                                     DataStore::IDataStoreManager& dataStoreManager)
    : _timeDataStore(std::move(timeDataStore)), _dataStoreManager(dataStoreManager) {
    Lifecycle::OnFocus().Subscribe(this, &TimeOffsetHandler::OnApplicationFocusChanged);
    Load();
}

void TimeOffsetHandler::SetSaveMode(std::string_view mode) {
    // Every other text, "Editor" included, turns saving off, and `GetSaveMode` then answers
    // "None".
    _timeDataStore->SaveOffsets = mode == ToText(OffsetSaveMode::Datastore);
}

std::string TimeOffsetHandler::GetSaveMode() const {
    return ToText(_timeDataStore->SaveOffsets ? OffsetSaveMode::Datastore : OffsetSaveMode::None);
}

void TimeOffsetHandler::HandleUpdate(float deltaTime) {
    float& partial = _timeMultiplierPartialSecondStorage;
    partial = TimeMultiplierFactor == 0 ? 0 : partial + TimeMultiplierFactor * deltaTime;
    if (std::abs(partial) <= 1) return;

    // Only whole seconds move on, and the rest waits for later updates: 1.25 adds 1 and keeps
    // 0.25. A negative factor rounds down too: -1.25 adds -2 and keeps 0.75, so the sum stays
    // right.
    const float whole = std::floor(partial);
    TimeMultiplierOffset += ToLong(whole);
    partial -= whole;
}

void TimeOffsetHandler::Load() {
    if (!_timeDataStore->SaveOffsets) return;
    UptimeDebugOffset = _timeDataStore->OffsetAtAppQuit;
    TimeMultiplierOffset = _timeDataStore->MultiplierOffsetAtAppQuit;
    TimeMultiplierFactor = _timeDataStore->MultiplierFactorAtAppQuit;
}

void TimeOffsetHandler::OnApplicationFocusChanged(bool hasFocus) {
    if (hasFocus) return;

    TimeDataStore& stored = *_timeDataStore;
    // Without saving, zeros replace whatever an earlier session left in the store.
    stored.OffsetAtAppQuit = stored.SaveOffsets ? UptimeDebugOffset : 0;
    stored.MultiplierOffsetAtAppQuit = stored.SaveOffsets ? TimeMultiplierOffset : 0;
    stored.MultiplierFactorAtAppQuit = stored.SaveOffsets ? TimeMultiplierFactor : 0;
    Guarded([&] { _dataStoreManager.Commit(_timeDataStore); });
}

}  // namespace Veskar::Core::TimeService::Debug
