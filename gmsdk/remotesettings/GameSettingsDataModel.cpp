#include "gmsdk/remotesettings/GameSettingsDataModel.h"

#include "engine/json/JsonSettings.h"

namespace Veskar::Core::RemoteSettingsService {

JsonSettings GameSettingsDataModel::GetSerializationSettings() const {
    return {};
}

void GameSettingsDataModel::ResetValues() {
    TypeAndVersion = InvalidValue;
    Priority = -1;
    DataSource = Source::None;
}

void GameSettingsDataModel::Reset() {
    ResetValues();
    OnReset();
}

}  // namespace Veskar::Core::RemoteSettingsService
