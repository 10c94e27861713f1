#include "gmsdk/remotesettings/RemoteSettingsUtils.h"

#include <algorithm>

#include "engine/json/Json.h"
#include "framework/debug/DebugManager.h"
#include "services/files/ResourceLoader.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::RemoteSettingsService {
namespace {

std::string UnreadableLocalData(std::string_view data) {
    return Format("[RemoteSettingsService] Impossible to deserialise the local data '{0}'.", Secrets::TextForLog(data));
}

std::optional<GameSettingsGroupDataModel> ReadGroup(const std::string& text) {
    try {
        return FromJson<GameSettingsGroupDataModel>(text);
    } catch (const JsonSyntaxError& error) {
        SettingsLog().ErrorFormat("{0} The Json is malformed: {1}", UnreadableLocalData(text), error.what());
    } catch (const JsonError& error) {
        SettingsLog().ErrorFormat("{0} The Json doesn't match some deserialisation rules: {1}",
                                  UnreadableLocalData(text), error.what());
    }
    return std::nullopt;
}

}  // namespace

void GameSettingsGroupDataModel::Describe(RulesOf<GameSettingsGroupDataModel>& rules) {
    rules.Member(&GameSettingsGroupDataModel::UserId).RequiredOrNull();
    rules.Member(&GameSettingsGroupDataModel::DataModels).Required();
}

SettingsList RemoteSettingsUtils::LoadFromFileInResources(const std::string& path, const SettingsTypes& types) {
    if (path.empty()) return {};
    const auto group = ReadGroup(Veskar::FileManagement::OrvaneResourceLoader().LoadText(path).value_or(""));
    if (!group) return {};

    SettingsList models = DeserialiseGameSettingsDataModels(group->DataModels, types);
    for (const auto& model : models) model->DataSource = GameSettingsDataModel::Source::Embedded;
    return models;
}

SettingsList RemoteSettingsUtils::DeserialiseGameSettingsDataModels(const OrderedMap<std::string, JsonValue>& raw,
                                                                    const SettingsTypes& types) {
    SettingsList models;
    for (const auto& [name, json] : raw) {
        const auto type = std::ranges::find(types, name, [](const SettingsType& it) { return it.Info->FullName; });
        if (type == types.end()) continue;
        try {
            if (auto model = type->Read(json, {})) models.push_back(std::move(model));
        } catch (const std::exception& error) {
            SettingsLog().WarnFormat("{0} The data is probably outdated. Skipping it. Exception: {1}",
                                     UnreadableLocalData(json.ToJson()), error.what());
        }
    }
    return models;
}

const Debug::IDebug& SettingsLog() {
    static const auto debug = Debug::DebugManager::GetDebug("Veskar.Core.RemoteSettingsService.RemoteSettingsService");
    return *debug;
}

}  // namespace Veskar::Core::RemoteSettingsService
