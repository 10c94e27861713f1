#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/debug/Appenders.h"

namespace Veskar::Core::Debug {

struct LoggerConfiguration {
    std::vector<std::shared_ptr<Appender>> Appenders;
    Level RootLevel = Level::Off;
    /// By the name of a logger or of a namespace above it; the nearest one counts.
    OrderedMap<std::string, Level> Levels;
};

/// Decides which lines pass, and hands them to the appenders. Any thread may call.
class LoggerRepository {
public:
    void Configure(LoggerConfiguration configuration);

    bool IsEnabled(std::string_view logger, Level level) const;
    void Write(const LoggingEvent& event) const;

private:
    std::shared_ptr<const LoggerConfiguration> Current() const;

    mutable std::mutex _lock;
    std::shared_ptr<const LoggerConfiguration> _configuration = std::make_shared<LoggerConfiguration>();
};

}  // namespace Veskar::Core::Debug
