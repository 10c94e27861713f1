/*
 * Appends one JSON line per event and opens the file anew for each, so no handle is held between
 * events. Append builds the text and catches the std::system_error by which Write, and the
 * filesystem calls in it, report a failure.
 */
#include "standins/sinks/EventFile.h"

#include <cerrno>
#include <filesystem>
#include <fstream>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::StandIns {
namespace {

namespace fs = std::filesystem;

/// As a full disk or a power cut leaves it.
bool EndsWithinALine(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    // The seek fails on a missing or empty file, which makes the answer false, so a new file does
    // not begin with a blank line.
    return file.seekg(-1, std::ios::end) && file.get() != '\n';
}

}  // namespace

void EventFile::Append(const std::string& eventName, const JsonValue& details) {
    JsonValue line = JsonValue::Object({{"time", Clock::UtcNow().ToString()}, {"event", eventName}});
    for (const auto& [name, value] : details.Members()) line.Set(name, value);
    try {
        Write(line.ToJson() + '\n');
    } catch (const std::system_error& failure) {
        if (std::exchange(_hasFailed, true)) return;
        Log::Warning(Format("Events cannot be written to {0}: {1}", _path, failure.code().message()));
    }
}

void EventFile::Write(const std::string& line) const {
    fs::create_directories(fs::path(_path).parent_path());
    // file_size throws for a missing file, hence the check before it. A file of 4'999'900 bytes is
    // moved away before a line of 100, since the sum reaches the limit.
    if (fs::is_regular_file(_path) && fs::file_size(_path) + line.size() >= MaxBytes) fs::rename(_path, _path + ".1");

    const char* lineBreak = EndsWithinALine(_path) ? "\n" : "";
    std::ofstream file(_path, std::ios::binary | std::ios::app);
    if (!(file << lineBreak << line << std::flush)) throw std::system_error(errno, std::generic_category());
}

}  // namespace Veskar::StandIns
