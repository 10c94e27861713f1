#pragma once

// Writes to the engine's log, each line led by the class and function that wrote it:
// "Framework.Flow.FlowStack::Push - no such state". Meant for what went wrong; what is frequent goes through the
// loggers of `DebugManager`, which can be silenced. Any thread may call, except for `LogToFile`.

#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Framework::Logging {

class LogUtils {
public:
    static void DebugLog(std::string_view message, Log::Place caller = Log::Place::current());
    /// Only if it has not written this very line before: for what is asked in every frame. Main thread only.
    static void DebugLogOnce(std::string_view message, Log::Place caller = Log::Place::current());
    static void WarningLog(std::string_view message, Log::Place caller = Log::Place::current());
    static void ErrorLog(std::string_view message, Log::Place caller = Log::Place::current());
    /// Without arguments: the exception that is being caught.
    static void ExceptionLog(const std::exception_ptr& failure = std::current_exception(),
                             const Referable* context = nullptr, Log::Place caller = Log::Place::current());

    /// Throws an `Error` with the line instead of logging it, in every build.
    static void Assert(bool condition, std::string_view message, Log::Place caller = Log::Place::current());
    /// The line of the last `Assert` that failed.
    static std::string LastError();

    /// Appends one line to "QuorLog.txt" in the save folder, and to nothing else. Throws when it cannot.
    static void LogToFile(std::string_view message);

    template <class Map>
    static std::string DictionaryToLog(const Map& map, std::string_view pairSeparator = "\r\n\t",
                                       std::string_view kvSeparator = "→") {
        if constexpr (std::is_pointer_v<Map>) {
            return map ? DictionaryToLog(*map, pairSeparator, kvSeparator) : "null";
        } else {
            std::string text;
            for (const auto& [key, value] : map) text += Format("{0}{1}{2}{3}", pairSeparator, key, kvSeparator, value);
            return text;
        }
    }
};

}  // namespace Veskar::Framework::Logging
