#include "engine/device/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>

#include "engine/base/Errors.h"

namespace Orvane {

TemporaryFolder::TemporaryFolder() : _path(std::filesystem::temp_directory_path() / "orvane-XXXXXX") {
    if (!mkdtemp(_path.data())) throw Error("No temporary folder could be made: " + _path);
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(_path, ignored);
}

}  // namespace Orvane
