/*
 * Writes the configured message to the log at the level that its type names.
 */
#include "qa/commands/TestDebugCommand.h"

#include "engine/base/Log.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::RemoteCommandService {

TestDebugCommand::TestDebugCommand(const JsonValue& config) {
    ReadConfig(config, TypeOf<DebugLogConfig>(), &_config);
}

void TestDebugCommand::Execute() {
    // The match is exact: "warn" in lower case ends as Info, like other unknown text.
    if (_config.Type == "Warn") return Log::Warning(_config.Message);
    if (_config.Type == "Error") return Log::Error(_config.Message);
    Log::Info(_config.Message);
}

}  // namespace Veskar::RemoteCommandService
