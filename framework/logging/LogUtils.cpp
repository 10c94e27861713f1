/*
 * Turns a message and its call site into one log line and hands it to the engine's log at the
 * chosen level. The call site is captured by the caller's default argument and passed through
 * every step, so the prefix names the function that logged and not a helper here. The prefix comes
 * from cutting up the compiler's signature text, with the file name deciding where nested classes
 * begin. Failed assertions share one remembered line between threads, behind a lock.
 */
#include "framework/logging/LogUtils.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <mutex>
#include <unordered_set>

#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace Veskar::Framework::Logging {
namespace {

constexpr std::string_view k_stripNamespace = "Veskar.";
constexpr std::string_view k_prefixFormat = "{0}::{1}";
constexpr std::string_view k_messageFormat = "{0} - {1}";
constexpr std::string_view k_logFile = "QuorLog.txt";

// Not a `Global`, since any thread may fail an assertion.
std::mutex g_lastErrorLock;
// Read and written only with the lock held; empty until an assertion has failed on some thread.
std::string g_lastError;

/// "const T &Outer::Box<T>::Open(int) const" gives "Outer::Box::Open"; a lambda gives the function it stands in.
std::string QualifiedName(std::string_view signature) {
    std::string name;
    int depth = 0;
    // The anonymous namespace goes first, since its parenthesis would end the walk too early. In
    // the example, "const", "T" and "&" are each dropped at the space or sign after them, "<T>" is
    // skipped at depth 1, and "(" ends it.
    for (const char letter : Replace(signature, "(anonymous namespace)::", "")) {
        // From "operator" on, letters are kept as they are, so the "<" of a comparison is not
        // taken for a template bracket.
        const bool isOperator = Contains(name, "operator");
        if (letter == '(' && depth == 0) break;
        if (isOperator) {
            name += letter;
        } else if (letter == '<' || letter == '>') {
            depth += letter == '<' ? 1 : -1;
        } else if (depth == 0) {
            name = letter == ' ' || letter == '*' || letter == '&' ? "" : name + letter;
        }
    }
    return name;
}

std::string GetMessagePrefix(const Log::Place& caller) {
    std::vector<std::string> scopes = Split(QualifiedName(caller.function_name()), "::");
    const std::string function = scopes.back();
    scopes.pop_back();

    // A signature does not tell classes from namespaces. But a file bears the name of its class, and what follows
    // that name is nested in it.
    const std::string_view path = caller.file_name();
    // Without a slash, `rfind` gives `npos`, and adding 1 wraps to 0, which keeps the whole path.
    const std::string_view fileStem = SplitOnce(path.substr(path.rfind('/') + 1), '.').first;
    const auto outerClass = std::find(scopes.rbegin(), scopes.rend(), fileStem);
    // The base of a reverse iterator points one past the element found, so at the first nested
    // scope. In FlowStack.cpp, "Veskar::Framework::Flow::FlowStack::Entry::Push" becomes
    // "Framework.Flow.FlowStack+Entry::Push". With no match, dots join all scopes.
    const auto firstNested = outerClass == scopes.rend() ? scopes.end() : outerClass.base();

    std::string type = Join(std::span(scopes.begin(), firstNested), ".");
    for (const std::string& nested : std::span(firstNested, scopes.end())) type += "+" + nested;
    if (type.starts_with(k_stripNamespace)) type.erase(0, k_stripNamespace.size());
    return Format(k_prefixFormat, type, function);
}

std::string Line(std::string_view message, const Log::Place& caller) {
    return Format(k_messageFormat, GetMessagePrefix(caller), message);
}

}  // namespace

void LogUtils::DebugLog(std::string_view message, Log::Place caller) {
    Log::Info(Line(message, caller), nullptr, caller);
}

void LogUtils::DebugLogOnce(std::string_view message, Log::Place caller) {
    struct Written {
        std::unordered_set<std::string> Lines;
    };
    // The key is the bare message without its prefix, so the same text from two places is written
    // once.
    if (Global<Written>().Lines.emplace(message).second) DebugLog(message, caller);
}

void LogUtils::WarningLog(std::string_view message, Log::Place caller) {
    Log::Warning(Line(message, caller), nullptr, caller);
}

void LogUtils::ErrorLog(std::string_view message, Log::Place caller) {
    Log::Error(Line(message, caller), nullptr, caller);
}

void LogUtils::ExceptionLog(const std::exception_ptr& failure, const Referable* context, Log::Place caller) {
    Log::Exception(failure, context, caller);
}

void LogUtils::Assert(bool condition, std::string_view message, Log::Place caller) {
    if (condition) return;
    const std::lock_guard lock(g_lastErrorLock);
    g_lastError = Line(message, caller);
    throw Error(g_lastError);
}

std::string LogUtils::LastError() {
    const std::lock_guard lock(g_lastErrorLock);
    // The copy is made before the lock is released.
    return g_lastError;
}

void LogUtils::LogToFile(std::string_view message) {
    const std::string path = Format("{0}/{1}", Device::SaveFolder(), k_logFile);
    std::ofstream file(path, std::ios::app);
    file << message << '\n';
    file.close();
    // Tested after closing, because buffered text may fail to reach the disk only then. A file
    // that did not open fails here too.
    if (file) return;

    const Error failure(Format("Could not append to \"{0}\".", path));
    std::puts(failure.what());
    throw failure;
}

}  // namespace Veskar::Framework::Logging
