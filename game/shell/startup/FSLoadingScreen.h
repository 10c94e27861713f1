#pragma once

// Holds the player at the start until the remote configuration has answered, the remote settings have come, and it
// has been on top for two seconds. Then it leads to the menu, or to the first arena if none is unlocked. A build that
// is too old gets the forced update instead, and no further.
//
// It asks the account and the other steps of the start-up only through `LoadingScreenServices`.

#include <functional>
#include <memory>
#include <optional>

#include "framework/flow/FSBase.h"
#include "game/shell/cloud/IRemoteForceVersionProvider.h"

namespace Veskar::Mirel::Game {

struct GameTransitionData;

using Veskar::Game::ConfigRequestStatus;
using Veskar::Game::IRemoteForceVersionProvider;
using Veskar::Game::VersionSettings;

/// All of these have to be given.
struct LoadingScreenServices {
    std::shared_ptr<IRemoteForceVersionProvider> VersionProvider;
    std::function<bool()> HasDataFromRemote;  ///< whether the remote settings have come
    std::function<bool()> IsFtueDue;          ///< whether the player goes straight into the first-time arena
    std::function<void()> OpenStorePage;
    std::function<std::shared_ptr<Framework::Flow::IFlowState>()> MakeFtueTransition;
    GameTransitionData* TransitionData = nullptr;
};

class FSLoadingScreen final : public Framework::Flow::FSBase {
public:
    explicit FSLoadingScreen(LoadingScreenServices services);

protected:
    void OnViewProvided() override;
    void StateEntry_Attaching() override;
    void StateUpdate_Active() override;

private:
    void OnConfigFetched(const std::optional<VersionSettings>& settings);
    void OnFetchFailed(const std::optional<VersionSettings>& settings);
    void CheckVersion(const VersionSettings& settings, std::string_view source);
    void StopListening();

    bool HasConfigRequestEnded();
    void HoldProgress(bool hasConfig);
    void Leave();

    LoadingScreenServices _services;
    std::optional<ConfigRequestStatus> _loggedStatus;
    bool _isUpdateDue = false;
    bool _hasLeft = false;  // a way out that fails brings it back on top, and is not tried again
    float _timer = 0;       // seconds on top, less those spent at a hold
};

}  // namespace Veskar::Mirel::Game
