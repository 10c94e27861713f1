#pragma once

#include <optional>

#include "framework/debug/IDebug.h"

namespace Veskar::Core::Debug {

/// "VERBOSE", "DEBUG" and so on.
std::string_view NameOf(Level level);

/// One line of one logger. It lives as long as the call that writes it.
struct LoggingEvent {
    std::string_view Logger;
    Debug::Level Level;
    LogMessage Message;
    std::exception_ptr Failure;
};

/// A place where lines end up. It is called on whichever thread wrote them.
class Appender {
public:
    virtual ~Appender() = default;
    virtual void Append(const LoggingEvent& event) = 0;

    /// Lower levels never reach `Append`.
    Level Threshold = Level::Verbose;
    /// Knows %date, %thread, %level, %logger, %message and %newline; "%-5level" pads on the right, "%5level" on the
    /// left.
    std::optional<std::string> LayoutPattern;

protected:
    /// The bare message when there is no layout.
    std::string Render(const LoggingEvent& event) const;
};

class OrvaneLogAppender final : public Appender {
public:
    static constexpr std::string_view TypeName = "Veskar.Core.Debug.OrvaneLogAppender, CoreDebugLayer";
    void Append(const LoggingEvent& event) override;
};

class ConsoleAppender final : public Appender {
public:
    static constexpr std::string_view TypeName = "Veskar.Core.Debug.ConsoleAppender, CoreDebugLayer";
    void Append(const LoggingEvent& event) override;
};

}  // namespace Veskar::Core::Debug
