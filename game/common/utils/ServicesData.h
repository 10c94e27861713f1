#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"
#include "game/common/pooling/IPoolingService.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game {

/// How components in an arena reach the services of the run. The scene fills it in before it builds its actors.
struct ServicesData : Asset {
    static constexpr const char* ResourcePath = "Variables/ServicesData";

    std::shared_ptr<IPoolingService> PoolingService;
    std::shared_ptr<Framework::Audio::IAudioService> AudioService;

    ORVANE_MEMBERS(ServicesData, (Asset))
};

}  // namespace Veskar::Mirel::Game
