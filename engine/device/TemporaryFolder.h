#pragma once

#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {

/// A new, empty folder that is removed with this object.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::string& Path() const { return _path; }
    /// The path of something inside.
    std::string operator/(const std::string& name) const { return _path + "/" + name; }

private:
    std::string _path;
};

}  // namespace Orvane
