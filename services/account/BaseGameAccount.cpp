/*
 * Turns the record into JSON and back, and passes save requests on to the account service between
 * two events. Both directions reach the record through its reflected class, which the derived
 * template supplies. What the JSON code throws is logged and comes back as false.
 */
#include "services/account/BaseGameAccount.h"

#include "engine/base/Clock.h"
#include "engine/base/ScopeExit.h"
#include "engine/json/Json.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Account {

bool GameAccountCore::TrySerialize(std::string& json) {
    json.clear();
    _serializing = true;
    const ScopeExit done([this] { _serializing = false; });

    _data->PrepareForSave();
    try {
        const AnyObject record = AnyObject::Of(_data.get());
        json = ToJson(RealTypeOf(record, RecordClass()), record.Address);
    } catch (...) {
        Logging::LogUtils::ExceptionLog();
    }
    // The text was emptied at the start, so it is still empty if the writing threw.
    return !json.empty();
}

bool GameAccountCore::TryDeserialize(std::string_view json) {
    // While the record is being written a read is refused, since the swap would replace the record
    // under the writer.
    if (_serializing) return false;
    try {
        std::shared_ptr<BaseData> record = NewRecord();
        if (!PopulateFromJson(json, RecordClass(), AnyObject::Of(record.get()).Address)) return false;

        // The old record lives until the views have let go of it.
        _data.swap(record);
        LinkAccess();
        return true;
    } catch (...) {
        Logging::LogUtils::ExceptionLog();
        return false;
    }
}

Task<bool> GameAccountCore::RequestSave(bool local, bool remote) {
    const Ref self(this);
    StartingSave.Raise(*this);

    const Stopwatch stopwatch = Stopwatch::StartNew();
    const bool isSaved = co_await _accountService.RequestSave(*this, local, remote);
    // The account may be gone after the wait, so its event is raised only if it still exists. A
    // save that ended with false raises it too.
    if (self) SaveCompleted.Raise(TimeSpan::FromSeconds(stopwatch.Seconds()));
    co_return isSaved;
}

}  // namespace Veskar::Framework::Account
