#include "engine/base/Format.h"
#include "gmsdk/endpoints/GMClientSettingsService.h"
#include "gmsdk/endpoints/GMGameDLCService.h"
#include "gmsdk/endpoints/GmGiveawayService.h"
#include "gmsdk/endpoints/GmPromoCodeService.h"
#include "standins/http/Faults.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager {
namespace {

Answer Refused(int clientCode) {
    return {.Status = 422, .Body = R"({"errors": [{"clientCode": )" + std::to_string(clientCode) + "}]}"};
}

struct Endpoints : testing::Test {
    Endpoints() { world.Connect(); }

    std::string LastAddress() const {
        const ServedRequest& request = server.Requests().back();
        return request.Path + (request.Query.empty() ? "" : "?") + request.Query;
    }
    /// "Claimed after 1": how the call ends when the server always answers so, and how many requests that took.
    std::string Outcome(const Answer& answer, const auto& call) {
        server.On("*", "/promo-codes/*", answer);
        server.On("*", "/draw", answer);
        const size_t before = server.RequestCount();
        const auto result = world.Await(call());
        std::string status;
        if constexpr (requires { result.Status; })
            status = ToText(result.Status);
        else
            status = ToText(result);
        return Format("{0} after {1}", status, server.RequestCount() - before);
    }

    SdkWorld world;
    StandIns::GameServer& server = *world.Server;
    GameManagerService& sdk = *world.Sdk;
};

TEST_F(Endpoints, ClientSettingsComeByIdAndVersion) {
    ClientSettings::GMClientSettingsService& settings = *sdk.ClientSettingsService;
    std::string told;
    settings.OnGet.Subscribe(
        [&](bool wasError, bool wasExpected) { told += Format("{0}/{1} ", wasError, wasExpected); });
    server.AddClientSettings("a/b?c", "1");
    server.AddClientSettings("a/b?c", "2");
    server.AddClientSettings("nothing", "null");

    EXPECT_EQ(world.Await(settings.Get<int>("a/b?c")), 2);
    EXPECT_EQ(world.Await(settings.Get<int>("a/b?c", 1)), 1);
    EXPECT_EQ(LastAddress(), "/client-settings/a%2Fb%3Fc?version=1");
    EXPECT_THROW(world.Await(settings.Get<std::vector<int>>("a/b?c")), JsonMismatchError);
    told.clear();

    EXPECT_FALSE(world.Await(settings.Get<int>("nothing")));
    EXPECT_FALSE(world.Await(settings.Get<int>("unknown")));
    world.ExpectError("There are no such settings");
    sdk.EnterOfflineMode();
    EXPECT_FALSE(settings.Get<int>("a/b?c").Result());
    EXPECT_EQ(told, "False/False True/True ");
}

TEST_F(Endpoints, AManifestIsFoundByItsVersionAndFilteredForTheDevice) {
    const std::string head =
        R"("updated-at": "2024-01-01T00:00:00Z", "game-code": "g", "uuid": "../7", "version-name": "1&2")";
    const auto list = [&](const std::string& entries) {
        server.On("GET", "/dlc/versions",
                  Answer{.Body = R"({"versioned-manifests": [)" + entries + "]}",
                         .ContentType = GameDLCManifestListResponse::AcceptHeader});
    };
    const auto manifest = [&](const std::string& body) {
        server.On("GET", "/dlc/versions/{id}",
                  Answer{.Body = body, .ContentType = GameDLCManifestResponse::AcceptHeader});
    };
    const auto withFile = [&](const std::string& md5) {
        return R"({"versioned-manifest": {)" + head + R"(, "all-files-processed": true, "dlc-list": [{)" + md5 +
               R"("device-type": [], "language": ["en"], "content-scale": [], "file-name": "a.zip", "game-code": "g",
                  "link": "l", "size": 9, "uuid": "f", "processed": true}]}})";
    };
    const auto fetch = [&](const char* version, const char* platform = "", const char* quality = "") {
        return world.Await(sdk.GameDLCService->GetDLCManifestDataAsync(version, platform, "en#", quality));
    };

    list("{" + head + "}");
    manifest(withFile(R"("md5": "m", )"));
    EXPECT_EQ(fetch("1&2", "android", "x2").versionedManifest.dlcList.at(0).fileName, "a.zip");
    EXPECT_EQ(LastAddress(),
              "/dlc/versions/..%2F7?filter[device_type]=android&filter[language]=en%23&filter[content-scale]=x2");

    for (const std::string& damaged : {withFile(""), std::string()}) {
        manifest(damaged);
        EXPECT_TRUE(fetch("1&2").WasError);
    }
    world.ExpectError("\"md5\" is missing");
    EXPECT_EQ(LastAddress(), "/dlc/versions/..%2F7?filter[language]=en%23");

    EXPECT_EQ(fetch("3").ErrorMessage, "Impossible to find a suitable manifest for game version: 3");
    list("{" + head + "}, {" + head + "}");
    EXPECT_TRUE(fetch("1&2").WasError);
    EXPECT_EQ(LastAddress(), "/dlc/versions?filter[version_name]=1%262");
    EXPECT_THAT(fetch("").ErrorMessage, testing::StartsWith("Content version is null or empty!"));
}

TEST_F(Endpoints, PromoCodesEndAsAStatus) {
    world.AllowAnyLog();
    const auto look = [&] { return sdk.PromoCodeService->GetDetails("SUN"); };
    const auto claim = [&] { return sdk.PromoCodeService->Claim("../../players?x"); };

    EXPECT_EQ(Outcome({.Status = 204}, claim), "Claimed after 1");
    EXPECT_EQ(LastAddress(), "/promo-codes/code-id/..%2F..%2Fplayers%3Fx/claim");
    world.Await(sdk.PromoCodeService->Claim(".."));
    EXPECT_EQ(LastAddress(), "/promo-codes/code-id/%2E%2E/claim");
    EXPECT_EQ(Outcome({.Status = 200}, claim), "Undefined after 1");
    EXPECT_EQ(Outcome({.Status = 404}, claim), "InvalidPromoCode after 1");
    EXPECT_EQ(Outcome(Refused(1001), claim), "UnclaimableAlreadyClaimed after 1");
    EXPECT_EQ(Outcome({.Status = 422, .Body = R"({"errors": []})"}, claim), "Undefined after 1");

    EXPECT_EQ(Outcome({.Status = 404}, look), "InvalidPromoCode after 1");
    EXPECT_EQ(Outcome({.Body = R"({"claimable": {"claimableStatus": 1005}})"}, look), "UnclaimableExpired after 1");
    EXPECT_FALSE(world.Await(look()).Timing);
    const Answer open{.Body = R"({"claimable": {"claimableStatus": 0},
        "promoCode": {"payload": {"gems": 5}, "startTime": "2024-01-01T00:00:00Z", "endTime": null}})"};
    EXPECT_EQ(Outcome(open, look), "Claimable after 1");
    const PromoCodeService::PromoCodeData data = world.Await(look());
    EXPECT_EQ(data.Payload["gems"], 5);
    EXPECT_TRUE(data.Timing->IsUnending());
    EXPECT_EQ(Outcome({.Status = 500}, look), "Undefined after 3");
    EXPECT_EQ(Outcome(Answer::HangUp(), claim), "ServerNotReachable after 1");
    EXPECT_EQ(Outcome({.Status = 500}, claim), "Undefined after 1") << "the server may have acted";
    server.Spoil("PUT", "/promo-codes/*", Faults::Status(503));
    EXPECT_EQ(Outcome({.Status = 204}, claim), "Claimed after 2");
}

TEST_F(Endpoints, GiveawaysEndAsAStatus) {
    world.AllowAnyLog();
    const std::string url = server.Address("/draw");
    const auto enter = [&] { return sdk.GiveawayService->Register({"Ada", "ada@mail.example", true}, url); };
    const auto ask = [&] { return sdk.GiveawayService->GetRegistrationState(url); };
    const auto earn = [&] { return sdk.GiveawayService->SetTickets({3}, url); };

    EXPECT_EQ(Outcome({.Status = 204}, enter), "Success after 1");
    EXPECT_EQ(server.Requests().back().Body,
              R"({"name":"Ada","email":"ada@mail.example","marketingUsageConsent":true})");
    EXPECT_EQ(server.Requests().back().Headers.Find("Content-Type"), "application/vnd.api+json");
    EXPECT_EQ(Outcome({.Status = 200}, enter), "None after 1");
    EXPECT_EQ(Outcome(Refused(2002), enter), "InvalidEmail after 1");
    EXPECT_EQ(Outcome({.Status = 204}, earn), "Success after 1");
    EXPECT_EQ(Outcome({.Status = 404}, earn), "NotRegistered after 1");
    EXPECT_EQ(Outcome({.Status = 404}, ask), "NotRegistered after 1");
    EXPECT_EQ(Outcome({.Body = R"({"tickets": 5})"}, ask), "Registered after 1");
    EXPECT_EQ(world.Await(ask()).Tickets, 5);
    EXPECT_EQ(Outcome({.Status = 502}, ask), "None after 1");
    EXPECT_EQ(Outcome({.Status = 503}, ask), "None after 3");
    EXPECT_EQ(Outcome(Answer::HangUp(), earn), "ServerNotReachable after 1");
}

}  // namespace
}  // namespace Veskar::GameManager
