#pragma once

// Takes the version settings from the cloud's configuration: `{"VersionSettings": {"ForcedMinVersion": "1.3.0"}}`.

#include <memory>

#include "game/shell/cloud/IRemoteForceVersionProvider.h"

namespace Veskar::Game {

enum class ConfigOrigin;
struct ICloudServices;
struct OrvaneRemoteData;

class OrvaneRemoteVersionSettingsProvider final : public IRemoteForceVersionProvider, public Referable {
public:
    /// Without a cloud, a fetch succeeds at once and brings no settings.
    explicit OrvaneRemoteVersionSettingsProvider(std::shared_ptr<ICloudServices> cloud);

    Task<> FetchRemoteSettingsAsync() override;
    ConfigRequestStatus RequestStatus() const override;

private:
    void OnFetchCompleted(ConfigRequestStatus status, ConfigOrigin origin);

    std::shared_ptr<ICloudServices> _cloud;
    const OrvaneRemoteData& _orvaneRemoteData;
};

}  // namespace Veskar::Game
