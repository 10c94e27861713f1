#pragma once

// Remote settings without server or SDK, for the tests of those who read them:
//
//     const auto content = std::make_shared<RemoteContent>();
//     RemoteSettingsService settings(content, SettingsTypesOf<ChestSettingsDataModel>(), "Settings/GameSettings");
//     content->Add(ChestSettingsDataModel::Key, R"({"Priority": 1, "Price": 10})");
//     settings.RefreshSettingsFromContentEngine();

#include "gmsdk/contentengine/ContentCatalogModel.h"

namespace Veskar::Core::RemoteSettingsService {

struct RemoteContent : IRemoteContentProvider {
    ContentEngineService::OTAModel& Add(std::string key, std::string_view payload) {
        Catalog.DataSource = ContentEngineService::DataSource::Remote;
        auto& entries = Catalog.OtaCatalog.Catalog;
        ContentEngineService::OTAModel& entry = entries[std::to_string(entries.size())];
        entry.Type = "json";
        entry.JsonData = {.payload = JsonValue::Parse(payload), .type = std::move(key)};
        return entry;
    }
    void WithdrawAll() { Catalog.OtaCatalog.Catalog.clear(); }

    void UpdateData() override {}
    const IContentCatalogModel& ContentData() const override { return Catalog; }

    ContentEngineService::ContentCatalogModel Catalog;
};

}  // namespace Veskar::Core::RemoteSettingsService
