#include <filesystem>
#include <future>
#include <latch>
#include <sstream>

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "engine/device/TemporaryFolder.h"
#include "services/files/FileSystem.h"
#include "services/files/ResourceLoader.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::FileManagement {
namespace {

using testing::ElementsAre;

struct PlainFiles : testing::Test {
    std::vector<std::string> All() const {
        std::vector<std::string> paths = Files.GetAllFilesRecursively(Folder.Path());
        for (std::string& path : paths) path = Files.ConvertToRelativePath(path);
        return paths;
    }

    TestWorld World;
    TemporaryFolder Folder;
    UnencryptedFileSystem Files{Folder / "app"};
};

TEST_F(PlainFiles, AreSavedCopiedMovedAndDeletedWithoutLeavingDrafts) {
    const std::string bytes("a\0\xff", 3);
    Files.SaveFile("a\\b/one.bin", bytes);
    Files.SaveFile("two.bin", "something longer");
    Files.CopyFileAndOverwrite("a/b/one.bin", "two.bin");
    Files.MoveFile("two.bin", "a/three.bin");
    EXPECT_EQ(Files.LoadFile("a/three.bin"), bytes);
    EXPECT_THAT(All(), ElementsAre("a/b/one.bin", "a/three.bin"));
    EXPECT_FALSE(Files.FileExists("a/b"));

    EXPECT_THROW(Files.MoveFile("a/b/one.bin", "a/three.bin"), std::system_error);
    EXPECT_THROW(Files.LoadFile("none"), FileNotFoundError);
    EXPECT_THROW(Files.LoadFile("a/b"), std::system_error);
    EXPECT_THROW(Files.CopyFileAndOverwrite("none", "a/three.bin"), FileNotFoundError);
    Files.DeleteFile("no/such/file");

    Files.DeleteDirectory("a/b");
    EXPECT_THAT(All(), ElementsAre("a/three.bin"));
    Files.SaveFile("a/b/again.bin", "");
    EXPECT_EQ(Files.LoadFile("a/b/again.bin"), "");
}

TEST_F(PlainFiles, NoPathLeadsOutOfTheBase) {
    UnencryptedFileSystem outer(Folder.Path());
    outer.SaveFile("app2/theirs", "untouched");
    Files.SaveFile(Folder / "app/in/../mine", "rooted, but inside");

    for (const std::string& way : {std::string("../app2"), std::string("x\\..\\..\\app2"), Folder / "app2"}) {
        const std::string file = way + "/theirs";
        EXPECT_FALSE(Files.FileExists(file));
        EXPECT_FALSE(Files.DirectoryExists(way));
        const std::function<void()> operations[] = {
            [&] { Files.GetPath(file); },
            [&] { Files.SaveFile(file, "x"); },
            [&] { Files.LoadFile(file); },
            [&] { Files.DeleteFile(file); },
            [&] { Files.MoveFile("mine", way + "/new"); },
            [&] { Files.MoveFile(file, "new"); },
            [&] { Files.CopyFileAndOverwrite("mine", file); },
            [&] { Files.CopyFileAndOverwrite(file, "mine"); },
            [&] { Files.MoveFileAndOverwrite("mine", file); },
            [&] { Files.CreateDirectory(way + "/new"); },
            [&] { Files.DeleteDirectory(way); },
            [&] { Files.CalculateFileChecksum(file); },
            [&] { Files.DeleteFilteredFilesInDirectory(way, [](auto&, auto&) { return true; }).Result(); },
            [&] { Files.DeleteFilteredDirectoriesInDirectory(way, [](auto&) { return true; }).Result(); },
        };
        for (const auto& operation : operations) EXPECT_THROW(operation(), ArgumentError) << &operation - operations;
    }
    EXPECT_THROW(Files.DeleteDirectory(std::string("..\0x", 4)), ArgumentError);
    EXPECT_THROW(Files.SaveFile(".", "its draft would lie outside"), ArgumentError);
    EXPECT_THAT(All(), ElementsAre("mine", Folder / "app2/theirs"));
    EXPECT_EQ(outer.LoadFile("app2/theirs"), "untouched");
}

TEST_F(PlainFiles, WhatCannotBeLookedIntoDoesNotCountAsMissing) {
    Files.SaveFile("file", "");
    std::filesystem::create_symlink("circle", Folder / "app/circle");
    for (const std::string missing : {"none", "none/below", "file/below"}) {
        EXPECT_FALSE(Files.FileExists(missing));
        EXPECT_FALSE(Files.DirectoryExists(missing));
    }
    for (const std::string refused : {"circle", "circle/below"}) {
        EXPECT_THROW(Files.FileExists(refused), std::system_error);
        EXPECT_THROW(Files.DirectoryExists(refused), std::system_error);
    }
}

TEST_F(PlainFiles, TheBaseCannotBeDeleted) {
    Files.SaveFile("DLC/pack", "");
    for (const std::string& base : {std::string(), std::string("DLC/.."), std::string("./"), Folder / "app"}) {
        EXPECT_THROW(Files.DeleteDirectory(base), ArgumentError) << base;
    }
    EXPECT_THAT(All(), ElementsAre("DLC/pack"));
}

TEST_F(PlainFiles, ThreadsSaveIntoTheSameNewFolders) {
    constexpr int threads = 6, folders = 25;
    UnencryptedFileSystem second(Folder / "app");
    std::latch start(threads);
    std::vector<std::future<void>> work;
    for (int thread = 0; thread < threads; ++thread) {
        work.push_back(std::async(std::launch::async, [&, thread] {
            start.arrive_and_wait();
            for (int folder = 0; folder < folders; ++folder) {
                (thread % 2 ? Files : second).SaveFile(Format("DLC/{0}/a/b/{1}", folder, thread), "x");
            }
        }));
    }
    for (std::future<void>& done : work) EXPECT_NO_THROW(done.get());
    EXPECT_EQ(All().size(), threads * folders);
}

TEST_F(PlainFiles, FilteredDeletesYieldAfterEveryEntry) {
    for (const char* path : {"a.old", "b.new", "c.old", "old/x.old", "new/y.old"}) Files.SaveFile(path, "");
    int yields = 0;
    const auto nextFrame = [&]() -> Task<> { return ++yields, NextFrame(); };

    const Task<> files = Files.DeleteFilteredFilesInDirectory(
        "", [](const std::string& name, const std::string&) { return name.ends_with(".old"); }, nextFrame);
    EXPECT_TRUE(Files.FileExists("c.old"));
    ASSERT_TRUE(World.RunUntil([&] { return files.HasSucceeded(); }));
    EXPECT_EQ(yields, 3);

    Files.DeleteFilteredDirectoriesInDirectory("", [&](auto& path) { return path == Files.GetPath("old"); }).Result();
    EXPECT_THAT(All(), ElementsAre("b.new", "new/y.old"));
}

TEST_F(PlainFiles, AStreamReplacesTheWholeFile) {
    Files.SaveFile("file", "0123456789");
    std::istringstream stream("--abc");
    stream.ignore(2);
    Files.CopyStreamToPath(stream, Files.GetPath("file"));
    EXPECT_EQ(Files.CalculateFileChecksum("file"), "900150983cd24fb0d6963f7d28e17f72");

    std::istringstream more("abc");
    EXPECT_THROW(Files.CopyStreamToPath(more, "/dev/full"), std::system_error);
}

struct Prices {
    int Gold = 5;
    ORVANE_MEMBERS(Prices, (), Gold)
};

TEST(ResourceLoader, AMissingResourceIsToldAndGivesTheDefault) {
    TestWorld world;
    Assets::AddFile("Prices.json", R"({"Gold": 9})");
    Veskar::FileManagement::OrvaneResourceLoader loader;
    int misses = 0;
    EXPECT_EQ(loader.DeserializeTextAsset<Prices>("Prices", [&] { ++misses; }).Gold, 9);
    EXPECT_EQ(loader.DeserializeTextAsset<Prices>("None", [&] { ++misses; }).Gold, 5);
    EXPECT_EQ(misses, 1);
}

}  // namespace
}  // namespace Veskar::Core::FileManagement
