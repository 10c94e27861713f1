#include "gmsdk/remotesettings/SettingsTypes.h"

#include "engine/json/Json.h"

namespace Veskar::Core::RemoteSettingsService {

std::unique_ptr<GameSettingsDataModel> SettingsType::Read(const JsonValue& json, const JsonSettings& settings) const {
    std::unique_ptr<GameSettingsDataModel> model = Create();
    const std::string text = json.Kind() == JsonKind::Text ? json.Text() : json.ToJson();
    if (!PopulateFromJson(text, *Info, AnyObject::Of(model.get()).Address, settings)) return nullptr;

    model->OnPostDeserialisation();
    return model;
}

}  // namespace Veskar::Core::RemoteSettingsService
