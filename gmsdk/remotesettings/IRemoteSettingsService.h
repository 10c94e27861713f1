#pragma once

// Readers get a copy of a model, and take a new one when the settings have changed; never each frame.
//
//     settings.OnRemoteSettingsUpdated.Subscribe(this, &ChestService::ReadSettings);
//     ...
//     if (const auto model = _settings.TryGetDataModelCopy<ChestSettingsDataModel>()) _price = model->Price;

#include "engine/base/Task.h"
#include "gmsdk/remotesettings/GameSettingsDataModelProvider.h"

namespace Veskar::Core::RemoteSettingsService {

struct IRemoteSettingsService {
    virtual ~IRemoteSettingsService() = default;

    /// To be called when the content engine has completed its own.
    virtual Task<> CompleteInitialisation() = 0;
    /// False, and nothing changes, while the content engine holds nothing from the server.
    virtual bool RefreshSettingsFromContentEngine() = 0;

    /// Null, with an error in the log, for a type that is not registered.
    template <class T>
    std::unique_ptr<T> GetDataModelCopy() const {
        return Provider().GetDataModelCopy<T>();
    }
    /// The same without the error.
    template <class T>
    std::unique_ptr<T> TryGetDataModelCopy() const {
        return Provider().TryGetDataModelCopy<T>();
    }
    GameSettingsDataModelProvider GetSettingsDataModelProviderCopy() const { return Provider(); }

    /// After every merge; at no other time do values change.
    Event<> OnRemoteSettingsUpdated;

private:
    virtual const GameSettingsDataModelProvider& Provider() const = 0;
};

struct ISceneRemoteSettingsDataProvider {
    virtual ~ISceneRemoteSettingsDataProvider() = default;

    template <class T>
    std::unique_ptr<T> GetSettingsData() const {
        return Provider().GetDataModelCopy<T>();
    }

private:
    virtual const GameSettingsDataModelProvider& Provider() const = 0;
};

/// The settings as they were when it was made, for a scene whose rules must not change under it.
class SceneRemoteSettingsDataProvider final : public ISceneRemoteSettingsDataProvider {
public:
    explicit SceneRemoteSettingsDataProvider(const IRemoteSettingsService& settings)
        : _sceneSettingsDataModelProvider(settings.GetSettingsDataModelProviderCopy()) {}

private:
    const GameSettingsDataModelProvider& Provider() const override { return _sceneSettingsDataModelProvider; }

    GameSettingsDataModelProvider _sceneSettingsDataModelProvider;
};

}  // namespace Veskar::Core::RemoteSettingsService
