#include <cstdlib>
#include <filesystem>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/device/Device.h"

namespace Orvane {
namespace {

namespace fs = std::filesystem;

class TemporaryDataFolder {
public:
    TemporaryDataFolder() : _path(fs::temp_directory_path() / "orvane-XXXXXX") {
        if (!mkdtemp(_path.data())) throw Error("No temporary folder could be made: " + _path);
    }

    ~TemporaryDataFolder() {
        std::error_code ignored;
        fs::remove_all(_path, ignored);
    }

    const std::string& Path() const { return _path; }

private:
    std::string _path;
};

std::string Tidy(const fs::path& folder) {
    return (fs::absolute(folder) / "").lexically_normal().parent_path();
}

/// A folder that cannot be made shows when something is written into it, and is reported there.
std::string OwnFolder(const char* name) {
    const std::string& chosen = Device::Settings().DataFolder;
    std::string folder = Tidy(fs::path(chosen.empty() ? Global<TemporaryDataFolder>().Path() : chosen) / name);
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    return folder;
}

}  // namespace

std::string Device::SaveFolder() {
    return OwnFolder("saves");
}

std::string Device::CacheFolder() {
    return OwnFolder("cache");
}

std::string Device::ShippedFolder() {
    const std::string& chosen = Settings().ShippedFolder;
    return Tidy(chosen.empty() ? fs::read_symlink("/proc/self/exe").parent_path() / "assets" : fs::path(chosen));
}

std::string Device::UsersDataFolder(const std::string& gameName) {
    const char* dataHome = std::getenv("XDG_DATA_HOME");
    if (dataHome && *dataHome == '/') return fs::path(dataHome) / gameName;
    const char* home = std::getenv("HOME");
    return fs::path(home ? home : ".") / ".local/share" / gameName;
}

}  // namespace Orvane
