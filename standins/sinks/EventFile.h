#pragma once

// A file of events, one line of JSON each, which begins with "time" and "event". A line is in the file when `Append`
// returns. Before the file would grow beyond its limit it becomes "<path>.1", in place of the one that was that.
// Nothing is thrown: the first failure is logged, the line is lost, and the next one is tried all the same.

#include <cstdint>
#include <string>

#include "engine/json/JsonValue.h"

namespace Veskar::StandIns {

class EventFile {
public:
    static constexpr std::uintmax_t MaxBytes = 5'000'000;

    /// File and folder are made for the first line.
    explicit EventFile(std::string path) : _path(std::move(path)) {}

    /// The members of `details` follow the name.
    void Append(const std::string& eventName, const JsonValue& details);

private:
    void Write(const std::string& line) const;

    std::string _path;
    bool _hasFailed = false;
};

}  // namespace Veskar::StandIns
