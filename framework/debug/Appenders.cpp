/*
 * Turns a logging event into text and puts it where the appender writes. Render cuts pieces off
 * the front of the layout pattern: plain text is copied, and a percent sign starts a field that
 * Field looks up and Render pads. Both appenders call Render first and then deal with the event's
 * exception themselves, since no layout field stands for it.
 */
#include "framework/debug/Appenders.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Text.h"

namespace Veskar::Core::Debug {
namespace {

// Patterns can come from configuration text, so a width such as %5000level is cut down to 200.
constexpr int k_maxFieldWidth = 200;

/// The game's clock belongs to the main thread.
DateTime Now() {
    return MainThread::IsCurrent() ? Clock::UtcNow() : DateTime::FromUnixSeconds(std::time(nullptr));
}

std::string Field(std::string_view name, const LoggingEvent& event) {
    if (name == "date") return Now().ToString("yyyy-MM-dd HH:mm:ss,fff");
    if (name == "thread") return MainThread::IsCurrent() ? "main" : "worker";
    if (name == "level") return std::string(NameOf(event.Level));
    if (name == "logger") return std::string(event.Logger);
    if (name == "message") return std::string(event.Message.Text);
    if (name == "newline") return "\n";
    // An unknown name comes back with its percent sign, so %foo stays %foo and a lone % stays %.
    return Format("%{0}", name);
}

// Cuts the longest run of matching characters off the front and moves the caller's view past it.
// The run may be empty.
std::string_view TakeWhile(std::string_view& text, bool (*belongs)(char)) {
    const std::string_view taken(text.begin(), std::find_if_not(text.begin(), text.end(), belongs));
    text.remove_prefix(taken.size());
    return taken;
}

}  // namespace

std::string_view NameOf(Level level) {
    constexpr std::string_view k_names[] = {"VERBOSE", "DEBUG", "INFO", "WARN", "ERROR", "FATAL", "OFF"};
    // Indexed by the enum's number, so the names must keep the order of Level.
    return k_names[static_cast<int>(level)];
}

std::string Appender::Render(const LoggingEvent& event) const {
    if (!LayoutPattern) return std::string(event.Message.Text);

    std::string line;
    std::string_view pattern = *LayoutPattern;
    while (true) {
        line += TakeWhile(pattern, [](char letter) { return letter != '%'; });
        if (pattern.empty()) return line;

        // For %-5level the minus picks the side, 5 is the width and level the name, so INFO gets
        // one blank on its right. Each round takes at least the percent sign, so the loop ends.
        const bool padsRight = pattern.starts_with("%-");
        pattern.remove_prefix(padsRight ? 2 : 1);
        const int width = std::min(ParseInt(TakeWhile(pattern, IsDigit)).value_or(0), k_maxFieldWidth);
        const std::string field = Field(TakeWhile(pattern, IsLower), event);
        line += padsRight ? PadRight(field, width) : PadLeft(field, width);
    }
}

void OrvaneLogAppender::Append(const LoggingEvent& event) {
    // Off outranks all other levels and so gets past any threshold. Its text is dropped here, but
    // its exception is still logged.
    if (event.Level != Level::Off) {
        const LogLevel level = event.Level < Level::Warn    ? LogLevel::Log
                               : event.Level == Level::Warn ? LogLevel::Warning
                                                            : LogLevel::Error;
        Log::Write(level, Render(event), event.Message.Context, event.Message.Place);
    }
    if (event.Failure) Log::Exception(event.Failure, event.Message.Context, event.Message.Place);
}

void ConsoleAppender::Append(const LoggingEvent& event) {
    std::string text = Render(event);
    // A layout brings its own %newline; the bare message has no line end yet.
    if (!LayoutPattern) text += '\n';
    if (event.Failure) text += MessageOf(event.Failure) + '\n';
    std::fwrite(text.data(), 1, text.size(), stdout);
}

}  // namespace Veskar::Core::Debug
