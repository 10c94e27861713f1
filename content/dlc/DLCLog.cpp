/*
 * Looks the logger up on the first call and returns the same one from then on.
 */
#include "content/dlc/DLCLog.h"

#include "framework/debug/DebugManager.h"

namespace Veskar::Core::DLCService {

const Debug::IDebug& DLCLog() {
    static const auto log = Debug::DebugManager::GetDebug("Veskar.Core.DLCService.DLCService");
    return *log;
}

}  // namespace Veskar::Core::DLCService
