#pragma once

// Records that are kept as one JSON text among the account's strings. Another build may have written entries that this
// one cannot read, or members that it does not know. They take no part in the game, cost none of the others, and stay
// in the text as they stand; only what it has added to an entry that does read goes with the next write. Include it in
// .cpp files.

#include "engine/json/Json.h"
#include "services/account/BaseData.h"

namespace Veskar::Mirel::Game {

/// Fills a new record, and gives what is left of the stored text, in the same shape. Null where all of it fits.
JsonValue ReadWhatFits(Framework::Account::IBufferedDataProvider& account, const std::string& key, const TypeInfo& type,
                       void* record);
void WriteWithRest(Framework::Account::IBufferedDataProvider& account, const std::string& key, std::string record,
                   const JsonValue& rest);

/// A new `T` where nothing is stored.
template <class T>
T ReadStoredJson(Framework::Account::IBufferedDataProvider& account, const std::string& key) {
    T record;
    ReadWhatFits(account, key, TypeOf<T>(), &record);
    return record;
}

template <class T>
void WriteStoredJson(Framework::Account::IBufferedDataProvider& account, const std::string& key, const T& record) {
    T former;
    WriteWithRest(account, key, ToJson(record), ReadWhatFits(account, key, TypeOf<T>(), &former));
}

}  // namespace Veskar::Mirel::Game
