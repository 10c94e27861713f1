#include "gmsdk/transport/SdkLog.h"

#include "framework/debug/DebugManager.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager {

const Core::Debug::IDebug& SdkLog() {
    static const auto log = Core::Debug::DebugManager::GetDebug("Veskar.GameManager.GameManagerService");
    return *log;
}

void LogFailure(const ResponseOutcome& response, Core::Debug::LogMessage message) {
    response.WasUnanswered() ? SdkLog().Warn(message) : SdkLog().Error(message);
}

}  // namespace Veskar::GameManager
