/*
 * Keeps the configuration behind a shared pointer that Configure replaces whole and readers copy
 * under a short lock. A line already on its way finishes with the snapshot it took, whose
 * appenders stay alive until then.
 */
#include "framework/debug/LoggerRepository.h"

namespace Veskar::Core::Debug {
namespace {

// With a level set for A.B, the logger A.B.C is cut to A.B and takes it, while X.Y runs out of
// dots and gets RootLevel.
Level LevelOf(std::string_view logger, const LoggerConfiguration& configuration) {
    while (!configuration.Levels.empty()) {
        if (const Level* level = configuration.Levels.Find(logger)) return *level;
        const std::size_t dot = logger.rfind('.');
        if (dot == logger.npos) break;
        logger = logger.substr(0, dot);
    }
    return configuration.RootLevel;
}

}  // namespace

void LoggerRepository::Configure(LoggerConfiguration configuration) {
    const std::lock_guard lock(_lock);
    _configuration = std::make_shared<LoggerConfiguration>(std::move(configuration));
}

bool LoggerRepository::IsEnabled(std::string_view logger, Level level) const {
    return level >= LevelOf(logger, *Current());
}

void LoggerRepository::Write(const LoggingEvent& event) const {
    // The lock is not held meanwhile: whoever hears of a line may write the next one.
    const auto configuration = Current();
    // Checked here too, because calls such as Info and Warn reach Write without asking IsEnabled.
    if (event.Level < LevelOf(event.Logger, *configuration)) return;
    for (const auto& appender : configuration->Appenders) {
        if (event.Level >= appender->Threshold) appender->Append(event);
    }
}

std::shared_ptr<const LoggerConfiguration> LoggerRepository::Current() const {
    const std::lock_guard lock(_lock);
    return _configuration;
}

}  // namespace Veskar::Core::Debug
