#pragma once

// The steps by which files change. What a step did is seen at once, but outlives a power cut only when flushed: the
// content of a file by flushing the file, a name that came or went by flushing its folder. Tests put a disk of their
// own under the code that saves, to fail or cut each step.

#include <string>
#include <string_view>
#include <system_error>

#include "engine/base/Orvane.h"

namespace Orvane {

enum class FileAccess { Usual, OwnerOnly };

struct IDisk {
    virtual ~IDisk() = default;

    /// Makes the file, or empties the one that is there, and fills it.
    virtual std::error_code Write(const std::string& path, std::string_view content, FileAccess access) = 0;
    /// Of a file or a folder.
    virtual std::error_code Flush(const std::string& path) = 0;
    /// Replaces what is at `to`, in one step.
    virtual std::error_code Rename(const std::string& from, const std::string& to) = 0;
    virtual std::error_code RemoveFile(const std::string& path) = 0;
    virtual std::error_code MakeFolder(const std::string& path) = 0;
};

/// Any thread may use it.
IDisk& SystemDisk();

}  // namespace Orvane
