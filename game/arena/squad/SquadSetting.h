#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "game/arena/squad/ISquadTelemetry.h"
#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/pooling/IPoolingService.h"
#include "game/common/toasts/ToastTrigger.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}

namespace Veskar::Mirel::Game::Squads {

/// What the squad needs of its scene. All of it outlives the troopers; all but the first three may be left out.
struct SquadSetting {
    Transform& Hero;
    IPoolingService& Pooling;
    const IViewBoundsProvider& ViewBounds;
    std::vector<TrooperUpgrades> Upgrades;  // a kind that is not among them stands still
    IIndicatorService* Indicators = nullptr;
    Framework::Audio::IAudioService* Audio = nullptr;
    Ref<ToastTrigger> Toasts;
    ISquadTelemetry* Telemetry = nullptr;
};

}  // namespace Veskar::Mirel::Game::Squads
