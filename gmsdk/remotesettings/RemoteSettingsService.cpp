#include "gmsdk/remotesettings/RemoteSettingsService.h"

#include "gmsdk/remotesettings/RemoteSettingsUtils.h"

namespace Veskar::Core::RemoteSettingsService {
namespace {

std::string TypeNameOf(const GameSettingsDataModel& model) {
    return DottedName(typeid(model));
}

void MergeSettingsIntoSettingsProvider(GameSettingsDataModelProvider& provider, const SettingsList& models) {
    for (const auto& model : models) {
        if (model->TypeAndVersion == model->GetTargetTypeAndVersion()) {
            provider.SetDataModel(*model);
            continue;
        }
        SettingsLog().WarnFormat(
            "[RemoteSettingsService] The data block '{0}' "
            "has not been merged because it doesn't match the target type and version '{1}'",
            TypeNameOf(*model), model->GetTargetTypeAndVersion());
    }
}

}  // namespace

RemoteSettingsService::RemoteSettingsService(std::shared_ptr<IRemoteContentProvider> contentEngineService,
                                             const SettingsTypes& gameSettingsDataModelTypes,
                                             std::string settingsFileInResources)
    : _settingsInResourcesRelativePath(std::move(settingsFileInResources)),
      _contentEngineService(std::move(contentEngineService)),
      _embeddedDataModels(
          RemoteSettingsUtils::LoadFromFileInResources(_settingsInResourcesRelativePath, gameSettingsDataModelTypes)),
      _gameSettingsDataModelProvider(gameSettingsDataModelTypes) {
    auto& check = SettingsLog().Assert();
    check.IsNotNull(_contentEngineService, "[RemoteSettingsService] The ContentEngineService cannot be null!");
    check.IsFalse(gameSettingsDataModelTypes.empty(),
                  "[RemoteSettingsService] gamesSettingDataModelTypes must have at least one entry");
    check.IsFalse(_settingsInResourcesRelativePath.empty(),
                  "[RemoteSettingsService] The path to the settings in Resources folder cannot be null or empty!");

    LoadFromResourcesAndMerge();
    RefreshSettingsFromContentEngine();
}

Task<> RemoteSettingsService::CompleteInitialisation() {
    RefreshSettingsFromContentEngine();
    co_return;
}

bool RemoteSettingsService::RefreshSettingsFromContentEngine() {
    if (!_contentEngineService) return false;

    _contentEngineService->UpdateData();
    const IContentCatalogModel& content = _contentEngineService->ContentData();
    if (!content.IsRemote()) return false;

    LoadFromContentEngineAndMerge(content.GetOtaCatalog());
    return true;
}

void RemoteSettingsService::ReplaceEmbeddedModel(const GameSettingsDataModel& model) {
    const std::string key = model.GetTargetTypeAndVersion();
    std::erase_if(_embeddedDataModels, [&](const auto& it) { return it->GetTargetTypeAndVersion() == key; });
    GameSettingsDataModel& embedded = *_embeddedDataModels.emplace_back(model.Clone());
    embedded.TypeAndVersion = key;
    embedded.Priority = 0;
    embedded.DataSource = GameSettingsDataModel::Source::Embedded;

    LoadFromResourcesAndMerge();
    RefreshSettingsFromContentEngine();
}

std::vector<std::string> RemoteSettingsService::GetRemoteSettingsAnalyticsIds() const {
    std::vector<std::string> ids;
    for (const auto& model : Provider().DataModels()) {
        if (IsDataModelFromRemote(model.get())) ids.push_back(model->AnalyticsId);
    }
    return ids;
}

bool RemoteSettingsService::IsDataModelFromRemote(const GameSettingsDataModel* model) {
    return model && model->DataSource == GameSettingsDataModel::Source::Remote;
}

void RemoteSettingsService::LoadFromResourcesAndMerge() {
    _gameSettingsDataModelProvider.Reset();
    MergeSettingsIntoSettingsProvider(_gameSettingsDataModelProvider, _embeddedDataModels);

    for (const auto& model : Provider().DataModels()) {
        if (model->IsValid()) continue;
        SettingsLog().ErrorFormat(
            "[RemoteSettingsService] The data '{0}' in the embedded settings 'Resources/{1}.json'"
            "doesn't match the target version or is missing! Please update it ASAP!",
            TypeNameOf(*model), _settingsInResourcesRelativePath);
    }
}

void RemoteSettingsService::LoadFromContentEngineAndMerge(const IOtaCatalog& catalog) {
    const SettingsList remote = catalog.BuildSettingsList(_gameSettingsDataModelProvider);
    LoadFromResourcesAndMerge();
    MergeSettingsIntoSettingsProvider(_gameSettingsDataModelProvider, remote);
    OnRemoteSettingsUpdated.Raise();
}

}  // namespace Veskar::Core::RemoteSettingsService
