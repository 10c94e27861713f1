#pragma once

// Puts together in code the XML that `DebugManager::Initialise` reads, so that a build needs no file for it.

#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace Veskar::Core::Debug::Logging {

enum class LogLevel { Verbose, Info, Warn, Error, Fatal, Off };

/// "VERBOSE" to "OFF"; "INFO" for a number that is no level.
std::string_view ToLevelString(LogLevel level);

class AppenderDefinition {
public:
    static constexpr std::string_view DefaultPattern = "%date [%thread] %-5level %logger - %message%newline";

    std::string_view Type() const { return _type; }
    void SetLayoutPattern(std::string_view pattern = DefaultPattern) { _layoutPattern = pattern; }
    void SetLogThreshold(LogLevel threshold) { _logThreshold = threshold; }

protected:
    explicit AppenderDefinition(std::string_view type) : _type(type) {}

private:
    friend class ConfigurationBuilder;

    std::string_view _type;
    std::optional<std::string> _layoutPattern;
    std::optional<LogLevel> _logThreshold;
};

struct ConsoleAppenderDefinition : AppenderDefinition {
    ConsoleAppenderDefinition();
};

/// The engine's log has its own form and levels: a layout or threshold set here is not written.
struct OrvaneAppenderDefinition : AppenderDefinition {
    OrvaneAppenderDefinition();
};

class ConfigurationBuilder {
public:
    ConfigurationBuilder& AddAppender(const std::string& appenderRef, AppenderDefinition definition);
    ConfigurationBuilder& AttachAppenderToRoot(const std::string& appenderRef);
    ConfigurationBuilder& SetRootLogLevel(LogLevel level);

    template <class T>
    ConfigurationBuilder& SetLogLevelForType(LogLevel level) {
        return SetLogLevelForType(typeid(T), level);
    }
    ConfigurationBuilder& SetLogLevelForType(const std::type_info& type, LogLevel level);

    std::string BuildXml() const;

private:
    OrderedMap<std::string, AppenderDefinition> _appenders;
    OrderedMap<std::string, LogLevel> _customLoggers;
    std::vector<std::string> _rootAppenderRefs;
    LogLevel _rootLogLevel = LogLevel::Verbose;
};

struct DefaultConfigurations {
    /// Info and above to the engine's log.
    static ConfigurationBuilder GetDevelopmentDefault();
    /// Info and above to the terminal.
    static ConfigurationBuilder GetTestDefault();
};

}  // namespace Veskar::Core::Debug::Logging
