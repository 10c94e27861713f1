#pragma once

// The engine's log. Any thread may write; subscribers hear of it on the main thread, at once when it was written there.

#include <exception>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace Orvane {

enum class LogLevel { Log, Warning, Error, Exception, Assert };

struct LogEntry {
    LogLevel Level = LogLevel::Log;
    std::string Message;
    std::string Trace;             // the message, then function, file and line
    Ref<const Referable> Context;  // the scene object or component it is about, if any
};

namespace Log {

using Place = std::source_location;

void Write(LogLevel level, std::string_view message, const Referable* context = nullptr,
           Place place = Place::current());

inline void Info(std::string_view message, const Referable* context = nullptr, Place place = Place::current()) {
    Write(LogLevel::Log, message, context, place);
}
inline void Warning(std::string_view message, const Referable* context = nullptr, Place place = Place::current()) {
    Write(LogLevel::Warning, message, context, place);
}
inline void Error(std::string_view message, const Referable* context = nullptr, Place place = Place::current()) {
    Write(LogLevel::Error, message, context, place);
}

/// Without arguments: the exception that is being caught.
void Exception(const std::exception_ptr& failure = std::current_exception(), const Referable* context = nullptr,
               Place place = Place::current());

/// What a handler writes itself is printed, but not told again.
Event<const LogEntry&>& OnWritten();

/// Whether lines go to the terminal too. They do unless a test says otherwise.
void SetPrinting(bool isPrinting);

}  // namespace Log

/// Makes a call whose failure is logged and ends nothing else. False when it failed.
template <class Call>
bool Guarded(Call&& call, Log::Place place = Log::Place::current()) {
    try {
        call();
        return true;
    } catch (...) {
        Log::Exception(std::current_exception(), nullptr, place);
        return false;
    }
}

}  // namespace Orvane
