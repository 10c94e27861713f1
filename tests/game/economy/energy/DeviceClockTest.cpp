#include "engine/device/Device.h"
#include "services/files/FileSystem.h"
#include "services/timeservice/TimeService.h"
#include "standins/http/StandInServer.h"
#include "tests/game/economy/energy/EnergyWorld.h"

namespace Veskar::Mirel::Game::Energy {
namespace {

struct Handset : Core::TimeService::IDeviceUptimeProvider {
    std::optional<std::int64_t> GetUptimeInSeconds() const override { return Uptime; }
    std::string GetBootId() const override { return BootId; }

    std::int64_t Uptime = 1000;
    std::string BootId = "first";
};

/// Energy on the game's real clock. It is noon, the server has said so, and one advert has lifted the energy to 10.
struct DeviceClock : testing::Test {
    DeviceClock() {
        Launch();
        AskTheServer(Noon);
        World.Service->SetEnergy(0);
        World.WatchAdvert();
    }

    void Launch() {
        World.Service.reset();
        Time.emplace(std::make_shared<Core::ConnectivityService::FixedConnectivity>(), "mirel",
                     std::make_shared<Core::CommunicationServices::Http::OrvaneHttpRequestProvider>(), "example.com",
                     Files, Files, Phone);
        World.Launch(*Time);
    }
    void RebootWithTheClockAt(DateTime date) {
        Clock::SetUtcNow(date);
        Phone->Uptime = 20;
        Phone->BootId = "second";
        Launch();
    }
    void AskTheServer(DateTime answer) {
        Server.On("GET", "/time/now/utc",
                  {.Body = R"({"data": {"time": ")" + answer.ToString() + R"("}})",
                   .ContentType = "application/vnd.veskar.time.now-utc.v1+json"});
        World.Await(Time->CompleteInitialisation());
    }
    int EnergyAfter(int seconds) {
        Phone->Uptime += seconds;
        return World.Wait(0);
    }

    const DateTime Noon = DateTime::Utc(2024, 3, 1, 12);
    EnergyWorld World;
    StandInServer Server;
    std::shared_ptr<Handset> Phone = std::make_shared<Handset>();
    std::shared_ptr<Core::FileManagement::IFileSystem> Files =
        std::make_shared<Core::FileManagement::UnencryptedFileSystem>(Device::SaveFolder());
    std::optional<Core::TimeService::TimeService> Time;
};

TEST_F(DeviceClock, ChangingItGivesNothingWithoutAReboot) {
    Clock::SetUtcNow(Noon.AddDays(30));
    EXPECT_EQ(EnergyAfter(45), 11);
    Launch();
    EXPECT_EQ(EnergyAfter(45), 12);
    EXPECT_EQ(World.Service->GetAvailableAdsToday(), 4);
}

TEST_F(DeviceClock, SetAheadItCountsAfterARebootAndTheServerThenMakesThePlayerWaitForOneStep) {
    RebootWithTheClockAt(Noon.AddSeconds(450));
    EXPECT_EQ(EnergyAfter(0), 20);

    AskTheServer(Noon.AddSeconds(60));
    EXPECT_EQ(EnergyAfter(0), 20);
    EXPECT_EQ(EnergyAfter(44), 20);
    EXPECT_EQ(EnergyAfter(1), 21);
}

TEST_F(DeviceClock, SetBackItTakesNothingAndHoldsNothingUp) {
    RebootWithTheClockAt(Noon.AddDays(-30));
    EXPECT_EQ(EnergyAfter(0), 10);
    EXPECT_EQ(EnergyAfter(90), 12);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Energy
