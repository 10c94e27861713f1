#pragma once

#include <typeinfo>

#include "engine/base/OrderedMap.h"
#include "gmsdk/remotesettings/SettingsTypes.h"

namespace Veskar::Core::RemoteSettingsService {

/// The current model of each type. A copy of a provider has models of its own.
class GameSettingsDataModelProvider {
public:
    explicit GameSettingsDataModelProvider(const SettingsTypes& types = {});
    GameSettingsDataModelProvider(const GameSettingsDataModelProvider& other);
    GameSettingsDataModelProvider(GameSettingsDataModelProvider&&) = default;
    GameSettingsDataModelProvider& operator=(GameSettingsDataModelProvider&&) = default;

    /// A type that is there already is ignored.
    void RegisterProgressModel(const SettingsType& type);
    /// Keeps a clone, unless the current model of that type has at least its priority.
    void SetDataModel(const GameSettingsDataModel& model);
    void Reset();

    /// In the order of registration.
    const SettingsList& DataModels() const { return _dataModels; }
    /// Null for a key that no model has.
    const SettingsType* TryGetDataModelFromType(std::string_view key) const;

    // Each gives null unless exactly `T` is registered; only the last logs that.

    template <class T>
    const T* TryGetDataModel() const {
        return static_cast<const T*>(Find(typeid(T)));
    }
    template <class T>
    std::unique_ptr<T> TryGetDataModelCopy() const {
        const GameSettingsDataModel* model = Find(typeid(T));
        return std::unique_ptr<T>(model ? static_cast<T*>(model->Clone().release()) : nullptr);
    }
    template <class T>
    std::unique_ptr<T> GetDataModelCopy() const {
        std::unique_ptr<T> copy = TryGetDataModelCopy<T>();
        if (!copy) ReportUnregistered(typeid(T));
        return copy;
    }

private:
    const GameSettingsDataModel* Find(const std::type_info& type) const;
    static void ReportUnregistered(const std::type_info& type);

    SettingsList _dataModels;
    OrderedMap<std::string, SettingsType> _dataModelsByTargetTypeAndVersion;
};

}  // namespace Veskar::Core::RemoteSettingsService
