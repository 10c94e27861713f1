#include <filesystem>
#include <fstream>

#include "engine/device/Device.h"
#include "framework/utils/Files.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils {
namespace {

std::string Saved(const std::string& name) {
    return Device::SaveFolder() + "/OrvaneProjectSaveData/" + name;
}

TEST(FileUtils, SavesIntoNewFoldersAndOverLeftovers) {
    TestWorld world;
    FileUtils::SaveToFile("a/b/profile", ".json", "old");
    std::ofstream(Saved("a/b/profile.tmp")) << "what an interrupted save left";
    FileUtils::SaveToFile("a/b/profile", ".json", "new");

    EXPECT_EQ(ContentOf(Saved("a/b/profile.json")), "new");
    EXPECT_FALSE(FileUtils::DoesFileExist(Saved("a/b/profile.tmp")));
}

TEST(FileUtils, AFullDiskLeavesTheOldSaveWhole) {
    TestWorld world;
    FileUtils::SaveToFile("profile", ".json", "old");
    std::filesystem::create_symlink("/dev/full", Saved("profile.tmp"));

    EXPECT_THROW(FileUtils::SaveToFile("profile", ".json", "new"), std::system_error);
    EXPECT_EQ(ContentOf(Saved("profile.json")), "old");
}

}  // namespace
}  // namespace Veskar::Framework::Utils
