#pragma once

// Lays the content engine's over-the-air entries over the settings that ship with the game. Of each type the model
// with the highest priority is served; on a tie the built-in one, and then the first in the catalogue. Every refresh
// begins again from the built-in models, so an entry that the server has withdrawn stops applying.
//
// It serves from the moment it is made, with what the content engine kept from the last run. Main thread only.

#include "framework/locator/ServiceManager.h"
#include "gmsdk/remotesettings/IRemoteContentProvider.h"
#include "gmsdk/remotesettings/IRemoteSettingsService.h"

namespace Veskar::Core::RemoteSettingsService {

class RemoteSettingsService final : public IRemoteSettingsService, public Services::IService {
public:
    RemoteSettingsService(std::shared_ptr<IRemoteContentProvider> contentEngineService,
                          const SettingsTypes& gameSettingsDataModelTypes, std::string settingsFileInResources);

    Task<> CompleteInitialisation() override;
    bool RefreshSettingsFromContentEngine() override;
    void HandleUpdate(float) override {}

    /// Takes the place of the built-in model of its class, at priority 0: a remote one can still outrank it.
    void ReplaceEmbeddedModel(const GameSettingsDataModel& model);

    std::vector<std::string> GetRemoteSettingsAnalyticsIds() const;
    static bool IsDataModelFromRemote(const GameSettingsDataModel* model);

private:
    const GameSettingsDataModelProvider& Provider() const override { return _gameSettingsDataModelProvider; }
    void LoadFromResourcesAndMerge();
    void LoadFromContentEngineAndMerge(const IOtaCatalog& catalog);

    std::string _settingsInResourcesRelativePath;
    std::shared_ptr<IRemoteContentProvider> _contentEngineService;
    SettingsList _embeddedDataModels;
    GameSettingsDataModelProvider _gameSettingsDataModelProvider;
};

}  // namespace Veskar::Core::RemoteSettingsService
