#include "tests/content/dlc/DlcStories.h"

namespace Veskar::Core::DLCService {
namespace {

struct OnePack : testing::Test {
    OnePack() {
        Place.Publish("dlc/1.0/pack.zip", ZipOf({{"a", "A"}, {"b", "B"}}));
        Restart();
    }

    void Restart(const DlcWorldSettings& settings = {}) {
        World.reset();
        World.emplace(Place, settings).Start();
    }
    DLCFile& Pack() { return World->File("pack.zip"); }
    Names OnDisk() const {
        Names files = FilesBelow(Place.Device / "DLC");
        std::erase(files, "GameContentManifest.json");
        return files;
    }
    /// Calls inside the announcement of that state, once.
    void When(State awaited, std::function<void()> act) {
        World->Dlc->OnDLCFileStateChange().Subscribe(
            [awaited, act](const std::string&, State state, ManifestType) mutable {
                if (state == awaited && act) std::exchange(act, {})();
            });
    }

    DlcPlace Place;
    std::optional<DlcWorld> World;
};

TEST_F(OnePack, IsUninstalledFromEveryState) {
    for (const State state : {State::Downloading, State::ReadyToInstall, State::Installing, State::Installed}) {
        for (const bool purges : {false, true}) {
            SCOPED_TRACE(Format("{0}, purge: {1}", state, purges));
            Restart();
            const auto pack = Pack().shared_from_this();
            When(state, [&] { purges ? pack->RequestPurge() : pack->RequestUninstall(); });
            World->InstallAll();

            EXPECT_EQ(pack->State(), purges ? State::ReadyToPurge : State::ReadyToDownload);
            EXPECT_EQ(World->Dlc->GetAllDLCFileIds().size(), purges ? 0u : 1u);
            EXPECT_THAT(OnDisk(), IsEmpty());
        }
    }
}

TEST_F(OnePack, GoesOrStaysAsTheLatestManifestSays) {
    for (const bool stays : {true, false}) {
        for (const State state : {State::ReadyToDownload, State::Downloading, State::Installing, State::Installed,
                                  State::Uninstalling, State::ReadyToPurge, State::CriticalError}) {
            SCOPED_TRACE(Format("{0}, stays: {1}", state, stays));
            Restart({.UseChecksum = false});
            const std::string id = Pack().Id();
            if (state == State::CriticalError) {
                World->AllowAnyLog();
                World->Dlc->SetMaxDownloadAttempts(1);
                World->Server->Spoil("GET", "/files/*", Faults::Status(404));
            }
            if (state == State::Uninstalling) When(State::Installed, [&] { Pack().RequestUninstall(); });
            if (state == State::ReadyToPurge) When(State::Installed, [&] { Pack().RequestPurge(); });
            if (state != State::ReadyToDownload) {
                bool isReached = false;
                When(state, [&] { isReached = true; });
                Pack().SetDownloadPriority(1);
                ASSERT_TRUE(World->RunUntil([&] { return isReached; }));
            }

            World->AllowAnyLog();  // such as of a download that was cut short
            World->Dlc->LoadDLCManifest(ManifestOf({}));
            if (stays) World->Dlc->LoadDLCManifest(ManifestOf({id}));
            World->RunFrames(3);
            World->Dlc->ResetDLCFileErrorState(id);
            World->Settle();
            World->InstallAll();
            EXPECT_EQ(World->Dlc->GetDLCFileState(id), stays ? State::Installed : State::None);
            EXPECT_EQ(OnDisk().empty(), !stays);
            if (stays) World->Dlc->RequestDLCFileUninstall(id);
            World->Settle();
        }
    }
}

TEST_F(OnePack, AnEarlyRequestCostsNoLaterDownload) {
    for (const bool purges : {false, true}) {
        SCOPED_TRACE(purges);
        Restart();
        const auto pack = Pack().shared_from_this();
        pack->SetDownloadPriority(1);
        ASSERT_TRUE(World->RunUntil([&] { return pack->State() == State::Installed; }));
        pack->RequestUninstall();
        ASSERT_TRUE(World->RunUntil([&] { return pack->State() == State::Initialise; }));
        purges ? pack->RequestPurge() : pack->RequestUninstall();
        World->Settle();

        const std::size_t downloads = World->Downloads().size();
        World->InstallAll();

        EXPECT_EQ(pack->State(), purges ? State::ReadyToPurge : State::Installed);
        EXPECT_EQ(World->Downloads().size() - downloads, purges ? 0u : 1u);
    }
}

TEST_F(OnePack, GoesWithItsWorldInEveryStateAndComesWithTheNext) {
    for (const State state : {State::Downloading, State::Installing, State::Uninstalling, State::Initialise}) {
        SCOPED_TRACE(Format("{0}", state));
        bool isReached = false;
        When(state, [&] { isReached = true; });
        When(State::Installed, [&] { Pack().RequestUninstall(); });
        Pack().SetDownloadPriority(1);
        ASSERT_TRUE(World->RunUntil([&] { return isReached; }));

        const std::weak_ptr watched = Pack().weak_from_this();
        Restart();
        EXPECT_TRUE(watched.expired());
        World->InstallAll();
        EXPECT_THAT(OnDisk(), ElementsAre("pack/a", "pack/b", "pack/zip_manifest.data"));
        Pack().RequestUninstall();
        World->Settle();
    }
}

TEST_F(OnePack, WaitsBetweenAttemptsAndIsGivenUpAfterTheThird) {
    std::vector<double> asked;
    World->Server->Spoil(
        "GET", "/files/*", [&](const auto&) { return asked.push_back(Clock::UnscaledTime()), Answer{.Status = 503}; },
        5);
    World->ExpectWarning("failed with error");
    World->ExpectWarning("failed too many times");
    World->InstallAll();

    ASSERT_EQ(asked.size(), 3u);
    EXPECT_GE(asked[2] - asked[0], 1);  // the waits are random, and so by the seed
    EXPECT_LT(asked[1] - asked[0], 10);
    EXPECT_LT(asked[2] - asked[1], 20);
    EXPECT_EQ(Pack().Error(), DLCFile::ErrorType::DownloadFailure);

    // A reset gives it all its attempts again.
    World->Dlc->ResetDLCFileErrorState(Pack().Id());
    World->Settle();
    World->InstallAll();
    EXPECT_EQ(Pack().State(), State::Installed);
}

TEST_F(OnePack, TimesOutCountingFromItsLastByte) {
    World->Server->Spoil("GET", "/files/*",
                         Faults::Instead({.Body = "1234", .DelaySeconds = 0.2, .CutAfter = 2, .Stalls = true}));
    World->ExpectWarning("aborted due to time out");
    World->ExpectWarning("failed with error");
    World->Dlc->SetDownloadRequestTimeoutInSeconds(500);  // so that no slow machine reaches it by itself
    const auto skip = [&](double seconds) {
        Clock::PassTime(seconds);
        World->RunFrames(3);
    };
    Pack().SetDownloadPriority(1);
    World->RunFrames();
    Clock::PassTime(400);
    float progress = 0;
    ASSERT_TRUE(World->RunUntil(
        [&] { return World->Dlc->TryGetDownloadProgressForFile(Pack().Id(), progress) && progress > 0; }));
    World->RunFrames();

    skip(400);
    Clock::SetUtcNow(Clock::UtcNow().AddDays(1));  // which is the player's to set
    World->RunFrames(3);
    EXPECT_EQ(World->CountLogged("time out"), 0);
    skip(100);
    EXPECT_EQ(World->CountLogged("time out"), 1);
    World->Settle();
    EXPECT_EQ(Pack().State(), State::Installed);
}

TEST_F(OnePack, CancelledOnItsLastAttemptIsAnError) {
    World->Dlc->SetMaxDownloadAttempts(0);  // means 1
    World->ExpectWarning("failed");
    When(State::Downloading, [&] { Pack().RequestUninstall(); });
    World->InstallAll();
    EXPECT_EQ(Pack().Error(), DLCFile::ErrorType::DownloadFailure);
}

TEST_F(OnePack, ResetAtOnceIsFetchedAfresh) {
    for (const bool isInsideTheCallback : {true, false}) {
        SCOPED_TRACE(isInsideTheCallback);
        Restart();
        World->ExpectError("Integrity check of the file");
        World->Server->Spoil("GET", "/files/*", Faults::Instead({.Body = "Not the pack"}));
        if (isInsideTheCallback) When(State::CriticalError, [&] { Pack().ResetErrorState(); });
        Pack().SetDownloadPriority(1);
        ASSERT_TRUE(
            World->RunUntil([&] { return World->CountLogged("to 'CriticalError' - Error: VerificationFailure") > 0; }));
        Pack().ResetErrorState();
        World->Settle();
        EXPECT_EQ(Pack().State(), State::ReadyToDownload);

        World->InstallAll();
        EXPECT_THAT(OnDisk(), ElementsAre("pack/a", "pack/b", "pack/zip_manifest.data"));
        Pack().RequestUninstall();
        World->Settle();
    }
}

TEST_F(OnePack, IsJudgedByItsListAtTheNextStart) {
    const struct {
        const char* Path;
        const char* Content;  // null: deleted
        bool UseChecksum;
        State Found;
        const char* Logged;
    } cases[] = {
        {"b", "changed", false, State::Installed, nullptr},
        {"b", "changed", true, State::CriticalError, "Failed checksum verification for file 'b'"},
        {"b", nullptr, false, State::CriticalError, "Missing file 'b'"},
        {"zip_manifest.data", nullptr, true, State::ReadyToDownload, nullptr},
        {"zip_manifest.data", "", true, State::ReadyToDownload, "it has been tempered"},
        {"zip_manifest.data", R"({"files": 7})", true, State::ReadyToDownload, "[DLCService]"},
    };
    for (const auto& [path, content, useChecksum, found, logged] : cases) {
        SCOPED_TRACE(Format("{0}: {1}", path, content));
        World->InstallAll();
        const std::string spoilt = std::string("DLC/pack/") + path;
        content ? World->Files->SaveFile(spoilt, content) : World->Files->DeleteFile(spoilt);

        Restart({.UseChecksum = useChecksum});
        if (logged) World->ExpectError(logged);
        EXPECT_EQ(Pack().State(), found);
        EXPECT_EQ(OnDisk().empty(), found == State::CriticalError);

        std::filesystem::remove_all(Place.Device / "DLC/pack");
        Restart();
    }
}

TEST_F(OnePack, IsInstalledThoughAListenerThrows) {
    World->ExpectError("A careless listener");
    When(State::Installing, [] { throw Error("A careless listener"); });
    World->InstallAll();
    EXPECT_EQ(Pack().State(), State::Installed);
}

TEST(DLCFileFlags, GivesTheServersCodes) {
    EXPECT_THAT(DLCFileFlags::PlatformFlagsToStrings(DLCPlatform::All), ElementsAre("any"));
    EXPECT_THAT(DLCFileFlags::PlatformFlagsToStrings(DLCPlatform::Android | DLCPlatform::IOS),
                ElementsAre("ios", "android"));
    EXPECT_THAT(DLCFileFlags::LanguageFlagsToStrings(DLCLanguage::None), IsEmpty());
}

}  // namespace
}  // namespace Veskar::Core::DLCService
