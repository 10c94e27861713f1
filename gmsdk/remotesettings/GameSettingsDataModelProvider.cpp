#include "gmsdk/remotesettings/GameSettingsDataModelProvider.h"

#include <algorithm>

#include "gmsdk/remotesettings/RemoteSettingsUtils.h"

namespace Veskar::Core::RemoteSettingsService {
namespace {

auto PlaceOf(auto& models, const std::type_info& type) {
    return std::ranges::find_if(models, [&](const auto& model) { return *AnyObject::Of(model.get()).Class == type; });
}

}  // namespace

GameSettingsDataModelProvider::GameSettingsDataModelProvider(const SettingsTypes& types) {
    for (const SettingsType& type : types) RegisterProgressModel(type);
}

GameSettingsDataModelProvider::GameSettingsDataModelProvider(const GameSettingsDataModelProvider& other)
    : _dataModelsByTargetTypeAndVersion(other._dataModelsByTargetTypeAndVersion) {
    for (const auto& model : other._dataModels) _dataModels.push_back(model->Clone());
}

void GameSettingsDataModelProvider::RegisterProgressModel(const SettingsType& type) {
    if (Find(*type.Info->Id)) return;
    _dataModels.push_back(type.Create());
    _dataModelsByTargetTypeAndVersion.insert_or_assign(_dataModels.back()->GetTargetTypeAndVersion(), type);
}

void GameSettingsDataModelProvider::SetDataModel(const GameSettingsDataModel& model) {
    const auto current = PlaceOf(_dataModels, typeid(model));
    if (current == _dataModels.end())
        _dataModels.push_back(model.Clone());
    else if (model.Priority > (*current)->Priority)
        *current = model.Clone();
}

void GameSettingsDataModelProvider::Reset() {
    for (const auto& model : _dataModels) model->Reset();
}

const SettingsType* GameSettingsDataModelProvider::TryGetDataModelFromType(std::string_view key) const {
    return _dataModelsByTargetTypeAndVersion.Find(key);
}

const GameSettingsDataModel* GameSettingsDataModelProvider::Find(const std::type_info& type) const {
    const auto found = PlaceOf(_dataModels, type);
    return found == _dataModels.end() ? nullptr : found->get();
}

void GameSettingsDataModelProvider::ReportUnregistered(const std::type_info& type) {
    SettingsLog().Error("[RemoteSettingsService] Unable to retrieve " + DottedName(type));
}

}  // namespace Veskar::Core::RemoteSettingsService
