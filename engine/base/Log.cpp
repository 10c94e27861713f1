#include "engine/base/Log.h"

#include <atomic>
#include <cstdio>

#include <fmt/core.h>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/base/MainThread.h"

namespace Orvane::Log {
namespace {

struct Listeners {
    Event<const LogEntry&> Written;
    bool IsTelling = false;
};

std::atomic<bool> g_isPrinting = true;

void Print(LogLevel level, std::string_view message) {
    constexpr const char* prefixes[] = {"", "warning: ", "error: ", "exception: ", "assert: "};
    const std::string line = fmt::format("{}{}\n", prefixes[static_cast<int>(level)], message);
    std::FILE* stream = level == LogLevel::Log ? stdout : stderr;
    std::fwrite(line.data(), 1, line.size(), stream);
    std::fflush(stream);
}

void Tell(const LogEntry& entry) {
    auto* listeners = GlobalIfMade<Listeners>();
    if (!listeners || listeners->IsTelling) return;
    listeners->IsTelling = true;
    Guarded([&] { listeners->Written.Raise(entry); });
    listeners->IsTelling = false;
}

}  // namespace

void Write(LogLevel level, std::string_view message, const Referable* context, Place place) {
    if (g_isPrinting) Print(level, message);

    LogEntry entry{level, std::string(message),
                   fmt::format("{}\n{} (at {}:{})", message, place.function_name(), place.file_name(), place.line())};
    if (!MainThread::IsCurrent()) return MainThread::Post([entry = std::move(entry)] { Tell(entry); });
    entry.Context = context;
    Tell(entry);
}

void Exception(const std::exception_ptr& failure, const Referable* context, Place place) {
    Write(LogLevel::Exception, MessageOf(failure), context, place);
}

Event<const LogEntry&>& OnWritten() {
    return Global<Listeners>().Written;
}

void SetPrinting(bool isPrinting) {
    g_isPrinting = isPrinting;
}

}  // namespace Orvane::Log
