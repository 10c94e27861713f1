/*
 * Turns the fetched records into the forms that readers ask for: analytics ids, experiment labels
 * and settings models. The ids are built in layers, a common base first and then what an event or
 * an over-the-air entry adds. The catalogues list their items through the virtual `GetCatalog`, so
 * the collecting code is written once, and `ContentCatalogModel` joins both results. Settings are
 * read from their JSON when `BuildSettingsList` is called, and an entry that cannot be read is
 * left out.
 */
#include "gmsdk/contentengine/ContentCatalogModel.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/json/Json.h"
#include "framework/debug/DebugManager.h"
#include "gmsdk/remotesettings/GameSettingsDataModelProvider.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::ContentEngineService {
namespace {

using RemoteSettingsService::GameSettingsDataModel;
using RemoteSettingsService::GameSettingsDataModelProvider;

const auto k_otaLog = Debug::DebugManager::GetDebug<OTACatalogModel>();

// The pointers lead into the catalogue itself, so they must be used before it is changed or
// destroyed.
std::vector<const BaseDataModel*> ItemsOf(const auto& catalog) {
    std::vector<const BaseDataModel*> items;
    for (const auto& [id, item] : catalog) items.push_back(&item);
    return items;
}

std::string UnreadableRemoteData(const JsonValue& payload) {
    return Format("[RemoteSettingsService] Impossible to deserialise the remote data '{0}'.",
                  Secrets::TextForLog(payload.ToJson()));
}

// Gives null for whatever yields no settings: an entry of another type, an unknown settings type,
// or a payload that cannot be read. `BuildSettingsList` skips nulls, so one bad entry does not
// cost the others.
std::unique_ptr<GameSettingsDataModel> GetSettingsModelFromOTAModel(const OTAModel& entry,
                                                                    const GameSettingsDataModelProvider& provider) {
    if (entry.Type != GameManager::OTAContentResponse::JsonTypeKey) return nullptr;

    const GameManager::JsonPayloadContentModel& data = entry.JsonData;
    const RemoteSettingsService::SettingsType* type = provider.TryGetDataModelFromType(data.type);
    if (!type) {
        k_otaLog->Warn("[RemoteSettingsService] OTA type not recognised! Type: " + data.type + "'");
        return nullptr;
    }

    try {
        JsonSettings settings = type->Create()->GetSerializationSettings();
        // A release build does not report members that the settings type lacks.
        settings.ReportUnknownMembers = Device::IsDebugBuild();
        std::unique_ptr<GameSettingsDataModel> model = type->Read(data.payload, settings);
        if (!model) return nullptr;
        if (Device::IsDebugBuild() && model->Priority < 0)
            k_otaLog->Warn("[RemoteSettingsService] Without a priority this has no effect: " + data.type);
        // Set after reading, so nothing in the payload can decide these two.
        model->DataSource = GameSettingsDataModel::Source::Remote;
        model->TypeAndVersion = data.type;
        return model;
    } catch (const JsonSyntaxError& error) {
        // Handlers are tried in order, so the narrower one has to stand before the general one.
        k_otaLog->ErrorFormat("{0} The Json is malformed: {1}", UnreadableRemoteData(data.payload), error.what());
    } catch (const std::exception& error) {
        k_otaLog->ErrorFormat("{0}The Json doesn't match some deserialisation rules: {1}",
                              UnreadableRemoteData(data.payload), error.what());
    }
    return nullptr;
}

}  // namespace

AnalyticsModel::AnalyticsModel(const GameManager::AnalyticsContentModel& response)
    : experimentId(response.experimentId),
      package_id(response.packageId),
      segmentId(response.segmentId),
      experimentLabel(response.experimentLabel) {}

// Package "p1", segment "s2" and experiment "e3" give "p1>s2>e3". The label takes no part.
std::string AnalyticsModel::GetBaseAnalyticsId() const {
    return Format("{0}>{1}>{2}", package_id, segmentId, experimentId);
}

// The label is not among the required members, so an entry without one can still be read.
void AnalyticsModel::Describe(RulesOf<AnalyticsModel>& rules) {
    rules.Names(Naming::Hyphenated);
    rules.Member(&AnalyticsModel::experimentId).Required();
    rules.Member(&AnalyticsModel::package_id).Required();
    rules.Member(&AnalyticsModel::segmentId).Required();
}

// The empty braces stand for the second base, and the rest follows the order of the fields in the
// header. Swapping `eventName` and `packageInstanceUuid` there would still compile, as both are
// strings, but would fill them the wrong way round.
AnalyticsModelEvent AnalyticsModelEvent::CreateAnalyticsModelEvent(
    const GameManager::AnalyticsContentModelEvent& response) {
    return {AnalyticsModel(response), {}, response.iteration, response.eventName, response.packageInstanceUuid};
}

// With the base "p1>s2>e3", iteration 4 and the name "race" this gives "p1>s2>e3>4>race". The
// package instance is left out.
std::string AnalyticsModelEvent::GetAnalyticsId() const {
    return Format("{0}>{1}>{2}", GetBaseAnalyticsId(), iteration, eventName);
}

AnalyticsModelOta AnalyticsModelOta::CreateAnalyticsModelEvent(const GameManager::AnalyticsContentModelOta& response) {
    return {AnalyticsModel(response), {}, response.iteration, response.otaName};
}

std::string AnalyticsModelOta::GetAnalyticsId() const {
    return Format("{0}>{1}>{2}", GetBaseAnalyticsId(), iteration, otaName);
}

std::vector<std::string> CatalogModel::GetExperimentLabels() const {
    std::vector<std::string> labels;
    for (const BaseDataModel* item : GetCatalog()) labels.push_back(item->GetExperimentLabel());
    std::erase(labels, "");
    return labels;
}

// Unlike the labels, nothing is filtered here: the list has one id for each item, in the order of
// the catalogue.
std::vector<std::string> CatalogModel::GetAnalyticsIds() const {
    std::vector<std::string> ids;
    for (const BaseDataModel* item : GetCatalog()) ids.push_back(item->GetAnalyticsId());
    return ids;
}

std::vector<const BaseDataModel*> EventCatalogModel::GetCatalog() const {
    return ItemsOf(Catalog);
}

std::vector<const BaseDataModel*> OTACatalogModel::GetCatalog() const {
    return ItemsOf(Catalog);
}

RemoteSettingsService::SettingsList OTACatalogModel::BuildSettingsList(
    const GameSettingsDataModelProvider& provider) const {
    RemoteSettingsService::SettingsList models;
    for (const auto& [id, entry] : Catalog) {
        if (auto model = GetSettingsModelFromOTAModel(entry, provider)) models.push_back(std::move(model));
    }
    return models;
}

// Labels keep the order in which they first appear, events before over-the-air entries: a, b, a
// from the events and b, c from the others give a, b, c.
std::vector<std::string> ContentCatalogModel::GetExperimentLabels() const {
    std::vector<std::string> labels;
    for (const auto& ofCatalog : {EventCatalog.GetExperimentLabels(), OtaCatalog.GetExperimentLabels()}) {
        for (const std::string& label : ofCatalog) {
            if (std::ranges::count(labels, label) == 0) labels.push_back(label);
        }
    }
    return labels;
}

std::vector<std::string> ContentCatalogModel::GetAnalyticsIds() const {
    std::vector<std::string> ids = EventCatalog.GetAnalyticsIds();
    std::ranges::move(OtaCatalog.GetAnalyticsIds(), std::back_inserter(ids));
    return ids;
}

// Follows from `DataSource` and has no field of its own, so the two cannot disagree.
void ContentCatalogModel::Describe(RulesOf<ContentCatalogModel>& rules) {
    rules.Computed("IsRemote", &ContentCatalogModel::IsRemote);
}

}  // namespace Veskar::Core::ContentEngineService
