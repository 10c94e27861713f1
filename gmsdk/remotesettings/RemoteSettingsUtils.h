#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "framework/debug/IDebug.h"
#include "gmsdk/remotesettings/SettingsTypes.h"

namespace Veskar::Core::RemoteSettingsService {

/// The file of built-in settings.
struct GameSettingsGroupDataModel {
    std::string UserId;
    OrderedMap<std::string, JsonValue> DataModels;  // by the full names of their types

    static void Describe(RulesOf<GameSettingsGroupDataModel>& rules);
    ORVANE_MEMBERS(GameSettingsGroupDataModel, (), UserId, DataModels)
};

/// What cannot be read is logged and left out.
struct RemoteSettingsUtils {
    static SettingsList LoadFromFileInResources(const std::string& path, const SettingsTypes& types);
    static SettingsList DeserialiseGameSettingsDataModels(const OrderedMap<std::string, JsonValue>& raw,
                                                          const SettingsTypes& types);
};

/// The logger of `RemoteSettingsService`, which its provider shares.
const Debug::IDebug& SettingsLog();

}  // namespace Veskar::Core::RemoteSettingsService
