#include "gmsdk/transport/SdkLog.h"

#include "engine/json/JsonErrors.h"
#include "engine/json/JsonValue.h"
#include "framework/debug/DebugManager.h"
#include "gmsdk/transport/Responses.h"
#include "services/secrets/Secrets.h"

namespace Veskar::GameManager {
namespace {

bool IsJsonDocument(std::string_view text) {
    try {
        const JsonValue json = JsonValue::Parse(text);
        return json.IsObject() || json.IsArray();
    } catch (const JsonError&) {
        return false;
    }
}

}  // namespace

const Core::Debug::IDebug& SdkLog() {
    static const auto log = Core::Debug::DebugManager::GetDebug("Veskar.GameManager.GameManagerService");
    return *log;
}

void LogFailure(const ResponseOutcome& response, Core::Debug::LogMessage message) {
    response.WasUnanswered() ? SdkLog().Warn(message) : SdkLog().Error(message);
}

std::string BodyForLog(std::string_view body) {
    return IsJsonDocument(body) ? Core::Secrets::TextForLog(body) : Format("({0} bytes)", body.size());
}

}  // namespace Veskar::GameManager
