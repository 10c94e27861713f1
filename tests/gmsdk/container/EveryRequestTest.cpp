// The request table of the whole SDK, on a bad day. The rows of the social services are in "SocialRows.cpp".

#include <set>

#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "engine/reflect/Enums.h"
#include "gmsdk/contentengine/GmContentEngineService.h"
#include "gmsdk/endpoints/GMClientSettingsService.h"
#include "gmsdk/endpoints/GMGameDLCService.h"
#include "gmsdk/endpoints/GmGiveawayService.h"
#include "gmsdk/endpoints/GmPromoCodeService.h"
#include "gmsdk/linking/GMSocialService.h"
#include "gmsdk/playerdata/GMPlayerProfileService.h"
#include "gmsdk/sessions/GMPlayerDevicesService.h"
#include "gmsdk/sessions/GMPlayerService.h"
#include "gmsdk/transport/Routes.h"
#include "gmsdk/transport/ServiceBase.h"
#include "tests/support/gmsdk/SocialRows.h"

namespace Veskar::GameManager {
namespace {

using Rows = std::vector<RequestRow>;
using Sdk = GameManagerService;

const std::string k_url = "https://api.veskar.example/link";
const std::string k_manifest = R"({"updated-at": "2024-01-01T00:00:00Z", "game-code": "g", "uuid": "7",
    "version-name": "1", "all-files-processed": true, "dlc-list": []})";

/// For a call that ends with a value of its own.
template <class T, class HasFailed>
Task<CallEnd> Judged(Task<T> call, HasFailed hasFailed) {
    co_return {hasFailed(co_await call)};
}

RequestRow Row(decltype(RequestRow::Call) call, std::string request, std::string reply = {}) {
    return {.Call = std::move(call), .Request = std::move(request), .Reply = std::move(reply), .ReadBack = "null"};
}

/// For a document, and for what only hands out credentials.
RequestRow HarmlessRow(decltype(RequestRow::Call) call, std::string request, std::string reply = {}) {
    RequestRow row = Row(std::move(call), std::move(request), std::move(reply));
    row.IsHarmlessTwice = true;
    return row;
}

Rows PlayerRows() {
    using Linking::SocialNetwork::AppleID;
    const Linking::SocialAuth signIn{"user", "token"};
    const auto registered = [](RouteKeys key, std::string request, std::optional<std::string> body = std::nullopt) {
        return HarmlessRow(ENDED(GetServiceBase().PerformManagedRoute(key, "", body)), std::move(request));
    };
    const auto hasFailed = [](const GmResponse& end) { return end.response != ResponseType::Success; };
    const auto inBackground = [](auto send) {
        return [send](Sdk& sdk) {
            send(sdk);
            return Judged(WhenAny({Delay(4)}), [](int) { return false; });
        };
    };
    const auto putToken = [](Sdk& sdk) { sdk.PlayerDevicesService->PutDeviceNotificationToken("push"); };
    const auto saveConsent = [](Sdk& sdk) {
        sdk.ConsentService->Save("targeted-ads", PlayerConsent::ConsentType::Given, false);
    };
    const std::string player = "/players/player-1", profile = "/player-profiles/profiles/player-1";
    return {
        Row(ENDED(PlayerService->GetPlayer()), "GET " + player, R"({"player-id": "player-1"})"),
        HarmlessRow(ENDED(PlayerService->AssociatePlayer("a", "b")), "PUT /players/a/associations"),
        HarmlessRow(inBackground(putToken), "PUT /devices/{id}"),
        HarmlessRow(inBackground(saveConsent), "PUT /player-summary/player-1/consent/targeted-ads"),
        Row(
            [](Sdk& sdk) {
                return Judged(sdk.ConsentService->GetRemoteConsentList(),
                              [](const auto& list) { return list.wasError; });
            },
            "GET /player-summary/player-1/consent", "{}"),
        Row(ENDED(ConsentService->StartGDPRDeletionRequest("t", "")), "POST /gdpr-service/removal-requests"),
        registered(RouteKeys::GetPlayerState, "GET /player-state/player-1"),
        registered(RouteKeys::PutPlayerState, "PUT /player-state/player-1", "{}"),
        registered(RouteKeys::GetInventoryDefinitions, "GET /link"),
        registered(RouteKeys::GetInventory, "GET /link"),
        registered(RouteKeys::GetInventoryVersion, "GET /link"),
        Row(ENDED(
                GetServiceBase().PerformManagedRoute(RouteKeys::PatchInventory, "", std::optional<std::string>("{}"))),
            "PATCH /link"),
        Row(ENDED(PlayerProfileService->GetPlayerProfileById("player-1")), "GET " + profile),
        HarmlessRow(ENDED(PlayerProfileService->PutRemoteAsync(1)), "PUT " + profile),
        Row(ENDED(PlayerProfileService->DeleteRemoteAsync()), "DELETE " + profile),
        HarmlessRow(ENDED(SocialService->SocialLogin(signIn, AppleID)), "POST /players/login"),
        Row(ENDED(SocialService->GetSocialLinks()), "GET " + player + "/social-links",
            R"({"networks": [{"name": "apple"}]})"),
        HarmlessRow([=](Sdk& sdk) { return Judged(sdk.SocialService->LinkSocial(signIn, AppleID), hasFailed); },
                    "PUT " + player + "/social-link/apple"),
        Row([=](Sdk& sdk) { return Judged(sdk.SocialService->UnlinkSocial(AppleID), hasFailed); },
            "DELETE " + player + "/social-link/apple"),
    };
}

template <class T>
RequestRow ContentRow(Task<T> (IGmContentEngineService::*get)(std::string)) {
    return Row([get](Sdk& sdk) { return Ended((*sdk.ContentEngineService.*get)(k_url)); }, "GET /link", ToJson(T()));
}

Rows ContentRows() {
    using Content = IGmContentEngineService;
    const auto terminate = [](Sdk& sdk) {
        return Judged(sdk.ContentEngineService->PutEventTerminated({}, true, k_url), std::logical_not());
    };
    const auto getSettings = [](Sdk& sdk) {
        return Judged(sdk.ClientSettingsService->Get<int>("a"), [](const auto& value) { return !value; });
    };
    return {Row(ENDED(ContentEngineService->GetContent()), "GET /contentengine",
                R"({"live-ops": {"game-events": [], "ota": [], "announcements": [], "shops": []}})"),
            Row(ENDED(ContentEngineService->GetEventContent(k_url, "")), "GET /link", ToJson(EventContentResponse())),
            HarmlessRow(terminate, "PUT /link"),
            ContentRow(&Content::GetEventRewards),
            ContentRow(&Content::GetEventReward),
            ContentRow(&Content::GetEventGoals),
            ContentRow(&Content::GetEventGoal),
            ContentRow(&Content::GetEventTiers),
            ContentRow(&Content::GetEventTier),
            ContentRow(&Content::GetPlayerData),
            Row(ENDED(ContentEngineService->GetOTAContent(k_url)), "GET /link",
                R"({"type": "json", "data": {"type": "a", "payload": 1}, "content-analytics-id": )" +
                    ToJson(AnalyticsContentModelOta()) + "}"),
            Row(getSettings, "GET /client-settings/a", R"({"data": 1})"),
            Row(ENDED(GameDLCService->GetDLCManifestDataAsync("1", "", "", "")), "GET /dlc/versions",
                R"({"versioned-manifests": [)" + k_manifest + "]}")};
}

Rows CodeRows() {
    // Any other answer than an open one will do.
    const auto isOpen = [](auto status) { return ToText(status) == "ServerNotReachable"; };
    const auto look = [=](Sdk& sdk) {
        return Judged(sdk.PromoCodeService->GetDetails("a"), [=](const auto& data) { return isOpen(data.Status); });
    };
    const auto claim = [=](Sdk& sdk) { return Judged(sdk.PromoCodeService->Claim("a"), isOpen); };
    const auto enter = [=](Sdk& sdk) { return Judged(sdk.GiveawayService->Register({}, k_url), isOpen); };
    const auto earn = [=](Sdk& sdk) { return Judged(sdk.GiveawayService->SetTickets({3}, k_url), isOpen); };
    return {Row(look, "GET /promo-codes/code-id/a", "{}"), Row(claim, "PUT /promo-codes/code-id/a/claim"),
            Row(enter, "POST /link"), Row(earn, "POST /link")};
}

struct EveryRequest : testing::Test {
    EveryRequest() {
        world.AllowAnyLog();
        world.Connect();
        world.Server->On("GET", "/dlc/versions/7",
                         Answer{.Body = R"({"versioned-manifest": )" + k_manifest + "}", .ContentType = ""});
        world.Await(world.Sdk->PlayerStateService->GetRemote());  // registers its routes
        const auto add = [&](RouteKeys key, MethodType method) {
            world.Sdk->GetServiceBase().RouteList().AddFromUrl(key, method, k_url, AuthType::SessionAuth, {});
        };
        add(RouteKeys::GetInventoryDefinitions, MethodType::GET);
        add(RouteKeys::GetInventory, MethodType::GET);
        add(RouteKeys::GetInventoryVersion, MethodType::GET);
        add(RouteKeys::PatchInventory, MethodType::PATCH);

        for (const Rows& rows : {PlayerRows(), ContentRows(), CodeRows(), SocialRows()})
            table.insert(table.end(), rows.begin(), rows.end());
    }

    SdkWorld world;
    Rows table;
};

}  // namespace

TEST_F(EveryRequest, HappensOnceOrSaysThatItsOutcomeIsOpen) {
    SweepBadDays(world, table);
}

TEST_F(EveryRequest, HasARowInTheTable) {
    using enum RouteKeys;
    // The first two open the session, and no call bears the others.
    const std::set<RouteKeys> withoutRow = {Login,
                                            PutNewSession,
                                            GetConsent,
                                            GetPlayerSecret,
                                            PutTargetedSalesConsent,
                                            PutTermsOfServiceConsent,
                                            PutPushNotificationsConsent};
    for (const RequestRow& row : table) {
        const auto [method, path] = TargetOf(row);
        world.Server->On(method, path, Answer{.Body = row.Reply, .ContentType = ""});
        world.Await(row.Call(*world.Sdk));
    }
    for (const RouteKeys key : EnumValues<RouteKeys>()) {
        // So the log names the route of each answer that tells no content type.
        const int count = world.CountLogged(Format("{0} had body but did not declare a content type", key));
        EXPECT_EQ(count == 0, withoutRow.contains(key)) << ToText(key);
    }
}

}  // namespace Veskar::GameManager
