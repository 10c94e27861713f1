#include "engine/device/Device.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/files/EncryptedFileSystem.h"
#include "services/http/HttpRequestBuilder.h"
#include "services/http/HttpResponse.h"
#include "tests/services/OnlineWorld.h"

namespace Veskar::Core::ConnectivityService {
namespace {

namespace Http = CommunicationServices::Http;
using testing::ElementsAre;

class Connectivity : public testing::Test {
protected:
    Connectivity() { Start(); }

    void Start() {
        service.emplace(files, std::make_shared<FileManagement::EncryptedFileSystem>(Device::SaveFolder()));
        service->InitialiseDebugOverride();
        service->OnConnectionStatusChanged().Subscribe([this](bool isOnline) { flips.push_back(isOnline); });
    }
    /// Status 0 is an exchange that failed.
    void Report(int status, std::uint32_t milliseconds = 10, std::uint32_t timeout = 5) {
        const Http::HttpResponse response(status, status != 0, status == 200, {}, "", milliseconds);
        service->ProcessResponse(Http::HttpRequestBuilder().WithTimeoutSeconds(timeout), &response, 0);
    }
    void Run(double seconds) {
        world.Run(seconds);
        service->HandleUpdate(0);
    }

    OnlineWorld world;
    std::shared_ptr<FileManagement::IFileSystem> files =
        std::make_shared<FileManagement::UnencryptedFileSystem>(Device::SaveFolder());
    std::optional<ConnectivityService> service;
    std::vector<bool> flips;
};

TEST_F(Connectivity, AFailureCountsForItsShelfLifeWhateverTheDateDoes) {
    Report(0);
    Clock::SetUtcNow(Clock::UtcNow().AddHours(-1));
    Clock::SetTimeScale(0);
    Run(4.9);
    EXPECT_THAT(flips, ElementsAre(false));
    Run(0.2);
    EXPECT_THAT(flips, ElementsAre(false, true));
}

TEST_F(Connectivity, WhileNobodyAnswersTheGameAsksEverMoreSeldom) {
    const auto secondsOfRest = [&] {
        Report(0);
        Run(0);
        Report(0);
        const double begun = Clock::UnscaledTime();
        for (flips.clear(); flips.empty(); Run(0.1)) EXPECT_EQ(service->IsTimeToAsk(), false);
        EXPECT_TRUE(service->ConnectionStatus());
        return std::round(Clock::UnscaledTime() - begun);
    };
    for (const int seconds : {5, 15, 45, 135, 300, 300}) EXPECT_EQ(secondsOfRest(), seconds);

    Report(0);
    Report(500);
    EXPECT_TRUE(service->IsTimeToAsk());
    EXPECT_EQ(secondsOfRest(), 5);
    for (const Reachability other : {Reachability::None, Reachability::Carrier}) {
        Report(0);
        Network::Settings().ForcedReachability = other;
        Run(0);
        Network::Settings().ForcedReachability = Reachability::Local;
        EXPECT_EQ(secondsOfRest(), 5);
    }
}

TEST_F(Connectivity, AnyAnswerMeansOnlineWhileThereIsANetwork) {
    service->ProcessResponse(Http::HttpRequestBuilder(), nullptr, 0);
    EXPECT_FALSE(service->ConnectionStatus());
    Report(500);
    EXPECT_TRUE(service->ConnectionStatus());
    Network::Settings().ForcedReachability = Reachability::None;
    EXPECT_FALSE(service->ConnectionStatus());
}

TEST_F(Connectivity, AveragesTheLastTenTimesCappedAtTheTimeOut) {
    EXPECT_EQ(service->GetQoS().TryGetQoSAverage(), std::nullopt);
    Report(200, 4000);
    for (int count = 0; count < 9; ++count) Report(200, 0);
    Report(200, 7000);
    EXPECT_EQ(service->GetQoS().TryGetQoSAverage(), 500);
    Report(200, 1000, 0);
    EXPECT_EQ(service->GetQoS().TryGetQoSAverage(), 800);
}

TEST_F(Connectivity, AStoredOverrideHoldsForOneSession) {
    service->SetOverrideNextSession(ConnectivityOverrideStates::OverrideToUnconnected);
    EXPECT_EQ(files->LoadFile("Datastores/Veskar.Core.ConnectivityService.ConnectivityServiceDataStore.ds"),
              R"({"OverrideState":2})");
    EXPECT_TRUE(service->ConnectionStatus());
    Start();
    Report(200);
    EXPECT_FALSE(service->ConnectionStatus());
    Start();
    EXPECT_TRUE(service->ConnectionStatus());
}

}  // namespace
}  // namespace Veskar::Core::ConnectivityService
