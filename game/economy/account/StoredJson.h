#pragma once

// Records that are kept as one JSON text among the account's strings. Include it in .cpp files.

#include "engine/base/Format.h"
#include "engine/json/Json.h"
#include "engine/json/JsonErrors.h"
#include "framework/logging/LogUtils.h"
#include "services/account/BaseData.h"

namespace Veskar::Mirel::Game {

/// A new `T` where nothing is stored, and with a warning where the text cannot be read.
template <class T>
T ReadStoredJson(Framework::Account::IBufferedDataProvider& account, const std::string& key) {
    try {
        return FromJson<T>(account.Strings().GetValueOrDefault(key)).value_or(T());
    } catch (const JsonError& error) {
        Framework::Logging::LogUtils::WarningLog(
            Format("The stored \"{0}\" cannot be read, and counts as empty: {1}", key, error.what()));
        return T();
    }
}

template <class T>
void WriteStoredJson(Framework::Account::IBufferedDataProvider& account, const std::string& key, const T& record) {
    account.Strings().Set(key, ToJson(record));
}

}  // namespace Veskar::Mirel::Game
