#pragma once

#include <exception>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/Ref.h"
#include "framework/debug/AssertProviders.h"

namespace Veskar::Core::Debug {

namespace Platform::Orvane {

/// Logged in place of a text, it lets the engine's log point at a scene object or component.
struct OrvaneObjectPair {
    std::string Message;
    const Referable* OrvaneObject = nullptr;
};

}  // namespace Platform::Orvane

enum class Level { Verbose, Debug, Info, Warn, Error, Fatal, Off };

/// A text on its way into a logger, with the place that wrote it. It only looks at the text: never keep one.
struct LogMessage {
    template <std::convertible_to<std::string_view> AnyText>
    LogMessage(const AnyText& text, std::source_location place = std::source_location::current())
        : Text(text), Place(place) {}
    LogMessage(const Platform::Orvane::OrvaneObjectPair& pair,
               std::source_location place = std::source_location::current())
        : Text(pair.Message), Context(pair.OrvaneObject), Place(place) {}

    std::string_view Text;
    const Referable* Context = nullptr;
    std::source_location Place;
};

/// The logger of one class, for any thread. The `...Format` calls fill their text only when its level is enabled.
struct IDebug {
    virtual ~IDebug() = default;

    virtual AssertProvider::IAssertProvider& Assert() const = 0;
    virtual bool IsEnabled(Level level) const = 0;
    virtual void Write(Level level, const LogMessage& message, const std::exception_ptr& failure) const = 0;

    bool IsVerboseEnabled() const { return IsEnabled(Level::Verbose); }
    bool IsDebugEnabled() const { return IsEnabled(Level::Debug); }
    bool IsInfoEnabled() const { return IsEnabled(Level::Info); }
    bool IsWarnEnabled() const { return IsEnabled(Level::Warn); }
    bool IsErrorEnabled() const { return IsEnabled(Level::Error); }
    bool IsFatalEnabled() const { return IsEnabled(Level::Fatal); }

    void Verbose(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Verbose, message, failure); }
    void Debug(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Debug, message, failure); }
    void Info(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Info, message, failure); }
    void Warn(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Warn, message, failure); }
    void Error(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Error, message, failure); }
    void Fatal(LogMessage message, std::exception_ptr failure = {}) const { Write(Level::Fatal, message, failure); }

    void VerboseFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Verbose, text, values...); }
    void DebugFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Debug, text, values...); }
    void InfoFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Info, text, values...); }
    void WarnFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Warn, text, values...); }
    void ErrorFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Error, text, values...); }
    void FatalFormat(LogMessage text, const auto&... values) const { WriteFormat(Level::Fatal, text, values...); }

    /// A short note for the trail in a crash report.
    void LeaveBreadcrumb(std::string_view detail, const auto&... values) const {
        WriteBreadcrumb(Format(detail, values...));
    }

private:
    virtual void WriteBreadcrumb(const std::string& breadcrumb) const = 0;

    void WriteFormat(Level level, LogMessage message, const auto&... values) const {
        if (!IsEnabled(level)) return;
        const std::string filled = Format(message.Text, values...);
        message.Text = filled;
        Write(level, message, {});
    }
};

}  // namespace Veskar::Core::Debug
