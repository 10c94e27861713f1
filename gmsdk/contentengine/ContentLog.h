#pragma once

#include "framework/debug/DebugManager.h"

namespace Veskar::Core::ContentEngineService {

/// The logger of `ContentEngineService`, which its requests and catalogues share.
inline const Debug::IDebug& ContentLog() {
    static const auto debug = Debug::DebugManager::GetDebug("Veskar.Core.ContentEngineService.ContentEngineService");
    return *debug;
}

}  // namespace Veskar::Core::ContentEngineService
