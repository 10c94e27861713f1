#pragma once

// The table of a game's settings models. The file that makes one includes "engine/reflect/TypeOf.h".

#include <vector>

#include "engine/reflect/TypeRules.h"
#include "gmsdk/remotesettings/GameSettingsDataModel.h"

namespace Orvane {
class JsonValue;
}

namespace Veskar::Core::RemoteSettingsService {

using SettingsList = std::vector<std::unique_ptr<GameSettingsDataModel>>;

struct SettingsType {
    /// Null for the null value; a text is taken to hold JSON. Throws what the reader or the model throws.
    std::unique_ptr<GameSettingsDataModel> Read(const JsonValue& json, const JsonSettings& settings) const;

    const TypeInfo* Info;  // its `FullName` names the model in the built-in file
    std::unique_ptr<GameSettingsDataModel> (*Create)();
};

using SettingsTypes = std::vector<SettingsType>;

template <std::derived_from<GameSettingsDataModel>... Models>
SettingsTypes SettingsTypesOf() {
    return {SettingsType{&TypeOf<Models>(),
                         []() -> std::unique_ptr<GameSettingsDataModel> { return std::make_unique<Models>(); }}...};
}

}  // namespace Veskar::Core::RemoteSettingsService
