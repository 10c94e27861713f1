#pragma once

// Telemetry that outlives the program. Each record is one JSON text among the account's strings, so it travels with the
// save, and reaches the file when the account is saved next.

#include <string>

#include "analytics/manager/PropertyTable.h"

namespace Veskar::Framework::Account {
template <class T>
class BufferedDictionary;
}

namespace Veskar::Game::Services::Analytics {

using Core::Analytics::CountTable;
using Core::Analytics::PropertyTable;

struct ITelemetryPersistentData {
    virtual ~ITelemetryPersistentData() = default;

    virtual std::string EntryName() const = 0;
    virtual PropertyTable GetPersistentKeys() const = 0;
    /// `data` is an object, but any of its values may be missing or of another kind: see `StoredInteger`.
    virtual void LoadPersistentKeys(const PropertyTable& data) = 0;
};

/// Halves go to the even neighbour. What is no number, or does not fit, reads as 0.
int StoredInteger(const JsonValue& value);

class PersistentTelemetry {
public:
    explicit PersistentTelemetry(Framework::Account::BufferedDictionary<std::string>& gameAccountStrings)
        : _gameAccountStrings(&gameAccountStrings) {}

    /// Leaves the record as it is when nothing is stored, and with a warning when what is stored cannot be read.
    void LoadEntry(ITelemetryPersistentData& telemetryData) const;
    void SaveEntry(const ITelemetryPersistentData& telemetryData);

private:
    Framework::Account::BufferedDictionary<std::string>* _gameAccountStrings;
};

}  // namespace Veskar::Game::Services::Analytics
