#include "game/shell/cloud/OrvaneRemoteVersionSettingsProvider.h"

#include "engine/assets/Require.h"
#include "engine/json/Json.h"
#include "framework/logging/LogUtils.h"
#include "game/shell/cloud/ICloudServices.h"
#include "game/shell/cloud/OrvaneRemoteData.h"

namespace Veskar::Game {
namespace {

constexpr const char* k_OrvaneRemoteSettingsFilePath = "Data/Settings/OrvaneRemoteData";

struct OrvaneRemoteConfig {
    std::optional<Game::VersionSettings> VersionSettings;

    ORVANE_MEMBERS(OrvaneRemoteConfig, (), VersionSettings)
};

/// A slip in the document locks nobody out.
std::optional<VersionSettings> VersionSettingsOf(const ICloudServices& cloud) {
    try {
        return FromJsonValue<OrvaneRemoteConfig>(cloud.Config()).value_or(OrvaneRemoteConfig()).VersionSettings;
    } catch (const Error& fault) {
        Framework::Logging::LogUtils::WarningLog(Format("The version settings cannot be read: {0}", fault.what()));
        return std::nullopt;
    }
}

Task<> EnterCloud(std::shared_ptr<ICloudServices> cloud) {
    if (!cloud->HasInternetConnection()) co_return;

    Log::Info("Internet Connection established");
    try {
        co_await cloud->Initialise(CloudEnvironmentName);
        if (!cloud->IsSignedIn()) co_await cloud->SignInAnonymously();
    } catch (...) {
        cloud->RequestStatus = ConfigRequestStatus::Failed;  // or the loading screen would wait for ever
        throw;
    }
}

}  // namespace

OrvaneRemoteVersionSettingsProvider::OrvaneRemoteVersionSettingsProvider(std::shared_ptr<ICloudServices> cloud)
    : _cloud(std::move(cloud)), _orvaneRemoteData(Assets::Require<OrvaneRemoteData>(k_OrvaneRemoteSettingsFilePath)) {}

Task<> OrvaneRemoteVersionSettingsProvider::FetchRemoteSettingsAsync() {
    if (!_cloud) co_return OnConfigFetched.Raise(std::nullopt);

    const Ref self(this);
    co_await EnterCloud(_cloud);
    if (!self) co_return;

    _cloud->SetConfigEnvironment(_orvaneRemoteData.GetEnvironment().environmentId);
    _cloud->FetchCompleted.Subscribe(this, &OrvaneRemoteVersionSettingsProvider::OnFetchCompleted);
    try {
        co_await _cloud->FetchConfig();
    } catch (...) {
        if (!self) co_return;
        _cloud->RequestStatus = ConfigRequestStatus::Failed;
        OnFetchCompleted(ConfigRequestStatus::Failed, ConfigOrigin::Default);
    }
}

ConfigRequestStatus OrvaneRemoteVersionSettingsProvider::RequestStatus() const {
    return _cloud ? _cloud->RequestStatus : ConfigRequestStatus::Success;
}

void OrvaneRemoteVersionSettingsProvider::OnFetchCompleted(ConfigRequestStatus status, ConfigOrigin origin) {
    _cloud->FetchCompleted.Unsubscribe(this, &OrvaneRemoteVersionSettingsProvider::OnFetchCompleted);
    const bool isUsable = status == ConfigRequestStatus::Success || origin == ConfigOrigin::Cached;
    (isUsable ? OnConfigFetched : OnFetchFailed).Raise(VersionSettingsOf(*_cloud));
}

}  // namespace Veskar::Game
