#pragma once

#include "qa/commands/CommandConfig.h"

namespace Veskar::RemoteCommandService {

struct DebugLogConfig {
    std::string Type = "Info";  // or "Warn", or "Error"
    std::string Message;

    ORVANE_MEMBERS(DebugLogConfig, (), Type, Message)
};

/// "DebugLog" writes a line into the engine's log.
class TestDebugCommand final : public IWebsocketCommand {
public:
    explicit TestDebugCommand(const JsonValue& config);
    void Execute() override;

private:
    DebugLogConfig _config;
};

}  // namespace Veskar::RemoteCommandService
