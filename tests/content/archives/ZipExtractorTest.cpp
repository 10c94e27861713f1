/*
 * Tests that `ExtractZip` writes sound entries below its target folder, skips those that would
 * lead elsewhere, and throws `ArchiveError` for broken or oversized archives. The fixture puts an
 * archive into a temporary folder, extracts it and reads back what lies on the disk. The archives
 * come from `ZipOf`, which can also state a false size or checksum.
 */
#include <filesystem>

#include "content/archives/ZipExtractor.h"
#include "engine/device/TemporaryFolder.h"
#include "framework/debug/DebugManager.h"
#include "services/files/FileSystem.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"
#include "tests/support/dlc/ZipOf.h"

namespace Veskar::Core::FileManagement {
namespace {

using Tree = std::map<std::string, std::string>;

struct ZipExtractor : testing::Test {
    ZipExtractor() { Debug::DebugManager::Initialise(); }

    void Extract(const std::string& archive, const ExtractionRules& rules = {}) {
        // Some tests extract many archives in a row; none may see the files of the one before.
        std::filesystem::remove_all(Root / "data/pack");
        ASSERT_FALSE(SystemDisk().Write(Archive, archive, FileAccess::Usual));
        ExtractZip(Files, "pack.zip", "pack", rules);
    }

    /// All but the archive, from above the file system's base.
    Tree Written() const {
        Tree tree;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(Root.Path())) {
            EXPECT_FALSE(entry.is_symlink()) << entry.path();
            if (!entry.is_directory() && entry.path() != Archive)
                tree[entry.path().lexically_relative(Root.Path())] = ContentOf(entry.path());
        }
        return tree;
    }

    void SetUp() override { Files.CreateDirectory(""); }

    TestWorld World;
    TemporaryFolder Root;
    UnencryptedFileSystem Files{Root / "data"};
    std::string Archive = Root / "data/pack.zip";
};

TEST_F(ZipExtractor, WritesFilesWithTheirFolders) {
    const std::string large(300'000, 'x');
    Extract(ZipOf({{"empty/", ""}, {"a.txt", "A"}, {"b/c/large", large}, {"b\\..\\d", ""}}));

    EXPECT_EQ(Written(), (Tree{{"data/pack/a.txt", "A"}, {"data/pack/b/c/large", large}, {"data/pack/d", ""}}));
    // `Written` leaves out folders, so an empty one has to be asked for.
    EXPECT_FALSE(Files.DirectoryExists("pack/empty"));
}

TEST_F(ZipExtractor, SkipsAndLogsWhatIsNoPlainFileOfTheFolder) {
    // `a/../../pack2/twin` ends in `data/pack2`, which a mere comparison of the beginning with
    // `data/pack` would let through. The octal modes mark a symbolic link and a named pipe.
    const std::vector<ZipEntry> hostile = {
        {"../beside", "x"},          {"../../above", "x"},   {"..\\..\\above", "x"},
        {"a/../../pack2/twin", "x"}, {Root / "rooted", "x"}, {"link", "../..", 0120777},
        {"pipe", "", 0010644},       {"./list", "x"},        {"list.draft", "x"},
    };
    std::vector<ZipEntry> entries = hostile;
    // Were `link` created, this would land in `Root`, two folders up. As it is skipped, `link`
    // becomes a plain folder.
    entries.push_back({"link/through", "kept"});
    Extract(ZipOf(entries), {.ReservedName = "list"});

    EXPECT_EQ(Written(), (Tree{{"data/pack/link/through", "kept"}}));
    for (const ZipEntry& entry : hostile) World.ExpectWarning("Skipping the archive entry '" + entry.Name + "'");
}

TEST_F(ZipExtractor, FailsOnAnArchiveThatLiesOrIsTooLarge) {
    const std::string bomb(20 << 20, '\0');
    const std::string sound = ZipOf({{"a", "A"}});
    // The sizes of the 2 GB case add up to 1 + 2^30 + 2^30 bytes, one more than 2^31, without such
    // content being there.
    const std::pair<const char*, std::string> cases[] = {
        {"no archive", "hello"},
        {"cut short", sound.substr(0, sound.size() - 10)},
        {"longer than declared", ZipOf({{.Name = "a", .Content = bomb, .ClaimedSize = 100}})},
        {"shorter than declared", ZipOf({{.Name = "a", .Content = "A", .ClaimedSize = 100}})},
        {"damaged", ZipOf({{.Name = "a", .Content = "A", .ClaimedCrc = 7}})},
        {"beyond 2 GB in all",
         ZipOf({{"a", "A"}, {.Name = "b", .ClaimedSize = 1 << 30}, {.Name = "c", .ClaimedSize = 1 << 30}})},
        {"endless name", ZipOf({{std::string(60'000, 'a'), "A"}})},
    };
    for (const auto& [name, archive] : cases) {
        SCOPED_TRACE(name);
        EXPECT_THROW(Extract(archive), ArchiveError);
        // Files may remain after a failure, but none longer than the 100 bytes that the bomb
        // declares.
        for (const auto& [path, content] : Written()) EXPECT_LE(content.size(), 100u);
    }
}

TEST_F(ZipExtractor, WritesNothingOfAnArchiveBeyondItsLimits) {
    // The refused archives go beyond by 2 + 3 = 5 bytes, by a third file, and by a third nested
    // folder. The last one, with 4 bytes, two files and two folders, just passes.
    const ExtractionRules rules{.MaxBytes = 4, .MaxFiles = 2};
    for (const std::vector<ZipEntry>& entries :
         {std::vector<ZipEntry>{{"a", "12"}, {"b", "345"}}, {{"a"}, {"b"}, {"c"}}, {{"a/b/c/d"}}}) {
        EXPECT_THROW(Extract(ZipOf(entries), rules), ArchiveError);
        EXPECT_FALSE(Files.DirectoryExists("pack"));
    }
    Extract(ZipOf({{"a/b/c", "12"}, {"d", "34"}}), rules);
    EXPECT_EQ(Written().size(), 2u);
}

TEST_F(ZipExtractor, SurvivesEveryByteSpoilt) {
    World.AllowAnyLog();
    const std::string sound = ZipOf({{"aa/b", "Hello, hello"}});
    for (std::size_t place = 0; place < sound.size(); ++place) {
        std::string archive = sound;
        archive[place] = static_cast<char>(~archive[place]);
        // A spoilt byte may also go unnoticed or drop the entry; then whatever is written has to
        // be whole. Another exception fails the test.
        try {
            Extract(archive);
        } catch (const ArchiveError&) {
            continue;
        }
        for (const auto& [path, content] : Written()) {
            EXPECT_TRUE(path.starts_with("data/pack/")) << place;
            EXPECT_EQ(content, "Hello, hello") << place;
        }
    }
}

}  // namespace
}  // namespace Veskar::Core::FileManagement
