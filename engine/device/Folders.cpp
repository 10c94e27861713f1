#include <cstdlib>
#include <filesystem>

#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "engine/device/TemporaryFolder.h"

namespace Orvane {
namespace {

namespace fs = std::filesystem;

std::string Tidy(const fs::path& folder) {
    return (fs::absolute(folder) / "").lexically_normal().parent_path();
}

/// A folder that cannot be made shows when something is written into it, and is reported there.
std::string OwnFolder(const char* name) {
    const std::string& chosen = Device::Settings().DataFolder;
    std::string folder = Tidy(fs::path(chosen.empty() ? Global<TemporaryFolder>().Path() : chosen) / name);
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
