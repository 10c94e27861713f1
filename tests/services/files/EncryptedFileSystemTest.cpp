#include <filesystem>

#include "engine/base/Global.h"
#include "engine/device/TemporaryFolder.h"
#include "services/files/EncryptedFileSystem.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::FileManagement {
namespace {

constexpr const char* k_tampering = "Exception decrypting file - file, this may be the result of tampering.";
constexpr const char* k_content = R"({"Gold":1234567890})";

// Made with the command line tool: `openssl kdf -keylen 48 ... PBKDF2`, then `openssl enc -aes-256-cbc -nopad` over
// the content and "random bytes\x0d".
constexpr const char* k_samplePhrase = "correct horse battery staple, and so on!!";
constexpr const char* k_samples[] = {
    "0100000000e0a15ee739dc08550e7c55e73a12696da708688899849b"
    "cf0c38713d55a59999bcc91b1901b8012b8b1b2acd4a0079a5a3499f4fba1744",
    "0200000000e0a15ee739dc08550e7c55e73a12696da708688899849b"
    "0c157da055e93352e4a0feac2cb2985387d92e56b2d0332130bf3971bb19ce52",
};

std::string FromHex(const std::string& digits) {
    std::string bytes;
    for (std::size_t at = 0; at < digits.size(); at += 2) bytes += char(std::stoi(digits.substr(at, 2), nullptr, 16));
    return bytes;
}

struct EncryptedFiles : testing::Test {
    /// As at a new start of the game.
    EncryptedFileSystem Open() const { return EncryptedFileSystem(Folder.Path()); }

    std::string Decipher(const std::string& stored) {
        EXPECT_FALSE(SystemDisk().Write(Folder / "file", stored, FileAccess::Usual));
        return Open().LoadFile("file");
    }

    TestWorld World;
    TemporaryFolder Folder;
    UnencryptedFileSystem Stored{Folder.Path()};
};

TEST_F(EncryptedFiles, AreThoseThatAnotherToolMakes) {
    Global<EncryptionSettings>().RandomKey = k_samplePhrase;
    for (const char* sample : k_samples) EXPECT_EQ(Decipher(FromHex(sample)), k_content);

    // The time is the local one. Only the last block differs, by its random padding.
    TimeZone::SetFixedOffset(TimeSpan::FromHours(2));
    Clock::SetUtcNow(DateTime(0x08dc39e75ea1e000, DateTimeKind::Utc).AddHours(-2));
    Open().SaveFileV1("1", k_content);
    Open().SaveFile("2", k_content);
    EXPECT_EQ(Stored.LoadFile("1").substr(0, 44), FromHex(k_samples[0]).substr(0, 44));
    EXPECT_EQ(Stored.LoadFile("2").substr(0, 44), FromHex(k_samples[1]).substr(0, 44));
    EXPECT_FALSE(Stored.FileExists(PassPhrase::FileName));
}

TEST_F(EncryptedFiles, OfEveryLengthAndBothVersionsReadBack) {
    EncryptedFileSystem files = Open();
    for (std::string content; content.size() <= 33; content += char(content.size() * 8)) {
        files.SaveFileV1("1", content);
        files.SaveFile("2", content);
        EXPECT_EQ(Open().LoadFile("1"), content);
        EXPECT_EQ(Open().LoadFile("2"), content);
        EXPECT_EQ(Stored.LoadFile("2").size(), 28 + (content.size() / 16 + 1) * 16);
    }
    EXPECT_THROW(files.LoadFile("none"), FileNotFoundError);
}

TEST_F(EncryptedFiles, ReadAsEmptyWhicheverBitIsFlipped) {
    Global<EncryptionSettings>().RandomKey = k_samplePhrase;
    World.ExpectError(k_tampering);
    for (const char* sample : k_samples) {
        const std::string whole = FromHex(sample);
        for (std::size_t bit = 0; bit < whole.size() * 8; ++bit) {
            const std::size_t at = bit / 8;
            std::string damaged = whole;
            damaged[at] ^= 1 << bit % 8;
            const int loggedBefore = World.CountLogged(k_tampering);

            EXPECT_EQ(Decipher(damaged), "") << "byte " << at;
            const bool isVersionOrHash = at < 4 || (at >= 12 && at < 28);
            if (isVersionOrHash) EXPECT_EQ(World.CountLogged(k_tampering), loggedBefore) << "byte " << at;
        }
    }
}

TEST_F(EncryptedFiles, ReadAsEmptyWhereverTheyAreCut) {
    Global<EncryptionSettings>().RandomKey = k_samplePhrase;
    World.ExpectError(k_tampering);
    const std::string whole = FromHex(k_samples[1]);
    for (std::size_t length = 0; length < whole.size(); ++length) {
        const int loggedBefore = World.CountLogged(k_tampering);
        EXPECT_EQ(Decipher(whole.substr(0, length)), "");
        EXPECT_EQ(World.CountLogged(k_tampering) - loggedBefore, length >= 28 ? 1 : 0) << length;
    }
}

TEST_F(EncryptedFiles, WithoutASettingEachFolderKeepsAPhraseOfItsOwnForItsOwner) {
    EncryptedFileSystem first = Open(), second = Open();
    first.SaveFile("1", "one");
    second.SaveFile("2", "two");
    EXPECT_EQ(Open().LoadFile("1") + Open().LoadFile("2"), "onetwo");

    using std::filesystem::perms;
    for (const std::string file : {PassPhrase::FileName, "PassPhrase.key.copy"}) {
        EXPECT_EQ(std::filesystem::status(Folder / file).permissions(), perms::owner_read | perms::owner_write);
    }
    EXPECT_THAT(Stored.LoadFile(PassPhrase::FileName), testing::MatchesRegex("[!-~]{41}"));

    World.AllowAnyLog();  // a wrong key mostly spoils the padding, but not always
    EncryptedFileSystem elsewhere(Folder / "elsewhere");
    elsewhere.SaveFile("3", "three");
    Stored.CopyFileAndOverwrite("1", "elsewhere/1");
    EXPECT_EQ(elsewhere.LoadFile("1"), "");
}

TEST_F(EncryptedFiles, AWriteThatFailsAtTheStartLeavesThePhraseToTheFirstSave) {
    std::filesystem::create_symlink("/dev/null/nowhere", Folder / "PassPhrase.key.draft");  // refuses one write
    World.ExpectError(PassPhrase::FileName);
    EncryptedFileSystem files = Open();
    files.PreparePassPhrase();
    EXPECT_FALSE(Stored.FileExists(PassPhrase::FileName));

    files.SaveFile("1", "one");
    EXPECT_EQ(Open().LoadFile("1"), "one");
}

TEST_F(EncryptedFiles, OfTwoPhrasesTheOneThatOpensThemWins) {
    Open().SaveFile("1", "one");
    const std::string phrase = Stored.LoadFile(PassPhrase::FileName);
    const std::string another(PassPhrase::Length, 'x');
    World.ExpectWarning("PassPhrase.key is missing or damaged, and comes back from its copy.");
    for (const auto& [first, copy] : {std::pair(phrase, another), std::pair(another, phrase)}) {
        Stored.SaveFile(PassPhrase::FileName, first);
        Stored.SaveFile("PassPhrase.key.copy", copy);
        Open().SaveFile("2", "two");
        EXPECT_EQ(Open().LoadFile("1") + Open().LoadFile("2"), "onetwo");
        EXPECT_EQ(Stored.LoadFile(PassPhrase::FileName), phrase);
        EXPECT_EQ(Stored.LoadFile("PassPhrase.key.copy"), phrase);
    }
}

TEST_F(EncryptedFiles, StayReadableWhenThePhraseIsDeletedUnderARunningGame) {
    const auto deletePhrase = [&] {
        for (const std::string file : {PassPhrase::FileName, "PassPhrase.key.copy"}) Stored.DeleteFile(file);
    };
    EncryptedFileSystem running = Open();
    running.SaveFile("1", "one");
    deletePhrase();
    running.SaveFile("2", "two");
    EXPECT_EQ(Open().LoadFile("1") + Open().LoadFile("2"), "onetwo");

    // Somebody else has made a new one meanwhile.
    deletePhrase();
    Open().SaveFile("3", "three");
    EXPECT_EQ(running.LoadFile("3"), "three");
    running.SaveFile("4", "four");
    EXPECT_EQ(Open().LoadFile("4"), "four");
}

}  // namespace
}  // namespace Veskar::Core::FileManagement
