#pragma once

// Plays the part of the engine's cloud. An environment's configuration is the file "<environment>.json" in a folder,
// and no file means no configuration. The device keeps the last good answer, which serves while there is no network or
// the file is broken; only with neither does a fetch fail.

#include <filesystem>
#include <optional>

#include "game/shell/cloud/ICloudServices.h"

namespace Veskar::StandIns {

class FolderCloud final : public Game::ICloudServices, public Referable {
public:
    /// `documents` may be empty.
    FolderCloud(std::filesystem::path documents, std::filesystem::path cache)
        : _documents(std::move(documents)), _cache(std::move(cache)) {}

    Task<> Initialise(std::string environmentName) override;
    bool IsSignedIn() const override { return _isSignedIn; }
    Task<> SignInAnonymously() override;

    bool HasInternetConnection() const override;
    void SetConfigEnvironment(std::string environmentId) override { _fileName = environmentId + ".json"; }
    Task<> FetchConfig() override;
    const JsonValue& Config() const override { return _config; }

private:
    Game::ConfigOrigin TakeConfig();
    std::optional<JsonValue> Download() const;
    void Keep(const JsonValue& config) const;

    std::filesystem::path _documents;
    std::filesystem::path _cache;
    std::string _fileName;
    JsonValue _config;
    bool _isSignedIn = false;
};

}  // namespace Veskar::StandIns
