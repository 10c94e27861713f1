#include <filesystem>

#include "engine/json/Json.h"
#include "gmsdk/linking/GmLinkConnector.h"
#include "gmsdk/playerdata/GMPlayerProfileService.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/Routes.h"
#include "gmsdk/transport/ServiceBase.h"
#include "standins/http/Faults.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager::Linking {
namespace {

using PlayerConsent::ConsentType;
using PlayerConsent::ConsentCategory::TARGETED_ADS;

const std::string k_owner = "player-1";
const std::string k_guest = "player-2";
const std::string k_profiles = "/player-profiles/profiles/";

struct Hero : PlayerState::PlayerState {
    std::string Name;
    ORVANE_MEMBERS(Hero, (PlayerState), Name)
};

/// Two phones have played. The account is the first one's, and the second one signs in with it.
struct Relinking : testing::Test {
    Relinking() {
        Start(OwnersPhone.Path());
        Play("owner", ConsentType::Denied);
        OwnersLogin = ToJson(*World->Sdk->GetServiceBase().Cache().Login);
        Start(Phone.Path());
        Play("guest", ConsentType::Given);
        OfferOwnersAccount();
    }

    void Start(const std::string& phone, IDisk& disk = SystemDisk()) {
        World.reset();
        World.emplace(SdkWorldSettings{.Data = phone, .Server = {.Folder = Cloud.Path()}, .Disk = &disk});
        Server().On("PUT", k_profiles + "{id}", Answer{});
        Server().On(
            "GET", k_profiles + k_owner,
            Answer{200, R"({"data":["owner"],"updated_at":5})", PlayerProfile::GetPlayerProfileResponse::AcceptHeader});
        EXPECT_EQ(World->Connect(), ResponseType::Success);
    }
    /// Makes the account lead to the owner. A server forgets its tokens when it stops, so the owner gets a new one.
    void OfferOwnersAccount() {
        JsonValue login = JsonValue::Parse(OwnersLogin);
        GameManagerService& sdk = *World->Sdk;
        PersistentData::AuthData guest;
        guest.Set(*Social().AuthData());
        Social().RebuildAuthDataFromPlayerToAssume({*FromJson<LoginResponseModel>(OwnersLogin), sdk.HttpDomain()});
        World->Connect();
        OwnersToken = *sdk.GetServiceBase().Cache().Session->sessionToken;
        login.Set("session-token", OwnersToken);
        Social().RebuildAuthDataFromPlayerToAssume(guest);
        World->Connect();
        Server().On("POST", "/players/login", Answer{200, login.ToJson(), LoginResponseModel::AcceptHeader});
    }
    void Play(const std::string& name, ConsentType ads) {
        Hero hero;
        hero.Name = name;
        World->Await(World->Sdk->PlayerStateService->SaveOld(hero, false, true));
        World->Await(World->Sdk->PlayerProfileService->TrySaveRemoteAsync(JsonValue::Array({name})));
        World->Await(World->Sdk->ConsentService->Initialise());
        World->Sdk->ConsentService->Save(TARGETED_ADS, ads, false);
        World->Run(3);
    }

    GetRelinkingPlayersResult LookUp() { return World->Await(Apple().Relink({"u", "t"})); }
    /// Who plays here, with which save and consent, by the device's records and then by a load.
    void ExpectPlayer(const std::string& id, const std::string& hero, ConsentType ads) {
        const GameManagerService& sdk = *World->Sdk;
        EXPECT_EQ(sdk.Id(), id);
        EXPECT_EQ(sdk.PlayerStateService->GetLocalData()["Name"].Text(), hero);
        EXPECT_EQ(sdk.ConsentService->LoadLocal(TARGETED_ADS).ConsentType, ads);
        EXPECT_THAT(sdk.PlayerProfileService->GetData().ToJson(), testing::HasSubstr(hero));
        EXPECT_EQ(World->Await(sdk.PlayerStateService->Load<Hero>(false, {}, false))->Name, hero);
    }
    void ExpectPlayerNowAndAfterARestart(const std::string& id, const std::string& hero, ConsentType ads, bool linked) {
        ExpectPlayer(id, hero, ads);
        World->Await(World->Sdk->FetchNewAccessToken());
        Start(Phone.Path());
        ExpectPlayer(id, hero, ads);
        EXPECT_EQ(Apple().LoadLinking(), linked);
    }
    std::string InCloud(const std::string& id) { return JsonValue::Parse(*Server().SaveOf(id))["Name"].Text(); }
    ServedRequest Last(const std::string& method, const std::string& path) {
        ServedRequest last;
        for (const ServedRequest& request : Server().Requests()) {
            if (request.Method == method && request.Path == path) last = request;
        }
        return last;
    }
    StandIns::GameServer& Server() { return *World->Server; }
    GMSocialService& Social() { return *World->Sdk->SocialService; }
    GmApple Apple() { return GmApple(Social()); }

    TemporaryFolder Cloud, OwnersPhone, Phone;
    std::optional<SdkWorld> World;
    std::string OwnersLogin, OwnersToken;
};

TEST_F(Relinking, TheLookUpShowsBothSidesAndChangesNothing) {
    const GameManagerService& sdk = *World->Sdk;
    World->Await(sdk.PlayerStateService->GetRemote());
    const DataStore& cache = sdk.GetServiceBase().Cache();
    const DataStore before = cache;
    const auto tag = sdk.PlayerStateService->GetLocalETag();

    // The server refuses a call for the guest that bears the owner's token.
    const Task<GetRelinkingPlayersResult> lookUp = Apple().Relink({"u", "t"});
    while (!lookUp.HasEnded()) EXPECT_FALSE(World->Await(sdk.PlayerStateService->GetRemote()).wasError);

    const GetRelinkingPlayersResult found = lookUp.Result();
    ASSERT_TRUE(found.playerChanging) << found.errorMessage;
    EXPECT_EQ(found.localPlayerState["Name"].Text(), "guest");
    EXPECT_EQ(found.remotePlayerState->data["Name"].Text(), "owner");
    EXPECT_EQ(found.remotePlayerProfile->data.ToJson(), R"(["owner"])");
    EXPECT_EQ(found.localConsent.at(TARGETED_ADS).ConsentType, ConsentType::Given);
    EXPECT_FALSE(found.CreateProfileRelinkState().IsRemoteNull);

    LookUp();
    EXPECT_EQ(cache.PlayerState, before.PlayerState);
    EXPECT_EQ(cache.PlayerStateEtag, before.PlayerStateEtag);
    EXPECT_EQ(cache.ConsentList, before.ConsentList);
    EXPECT_EQ(sdk.PlayerStateService->GetLocalETag(), tag);
    ExpectPlayerNowAndAfterARestart(k_guest, "guest", ConsentType::Given, false);
}

TEST_F(Relinking, AGameThatHasMadeTheSocialLoginAsksForTheRest) {
    const auto find = [&](const GetRelinkingPlayersResult::AuthCopy& record, const std::string& login) {
        return World->Await(Social().GetRelinkResult(record, *FromJson<LoginResponseModel>(login)));
    };
    JsonValue login = JsonValue::Parse(OwnersLogin);
    login.Set("session-token", OwnersToken);
    EXPECT_EQ(find(Social().AuthData(), login.ToJson()).remotePlayerState->data["Name"].Text(), "owner");

    login.Set("player-id", k_guest);
    EXPECT_FALSE(find(Social().AuthData(), login.ToJson()).IsRelinkUnacceptable());
    EXPECT_FALSE(find(Social().AuthData(), "{}").IsRelinkUnacceptable());
    EXPECT_FALSE(find(nullptr, OwnersLogin).IsRelinkUnacceptable());
}

TEST_F(Relinking, ALookUpThatFailsAllowsNoSwitch) {
    const std::tuple<std::string, std::string, Answer, std::string> cases[] = {
        {"POST", "/players/login", {400, "refused"}, "refused"},
        {"POST", "/players/login", {200, "{}", LoginResponseModel::AcceptHeader}, "Error relinking player"},
        {"GET", "/player-state/" + k_owner, {404}, "Error relinking player"},
        {"GET", k_profiles + k_owner, {404}, "Error relinking player"},
        {"GET", "/player-summary/" + k_owner + "/consent", {400}, "Error relinking player"}};
    for (const auto& [method, path, answer, message] : cases) {
        Server().Spoil(method, path, Faults::Instead(answer));
        const GetRelinkingPlayersResult found = LookUp();
        EXPECT_EQ(found.errorMessage, message) << path;
        EXPECT_TRUE(found.IsRelinkUnacceptable());
        EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(found)), ResponseType::ClientError);
    }
    ExpectPlayer(k_guest, "guest", ConsentType::Given);

    World->Sdk->EnterOfflineMode();
    EXPECT_EQ(LookUp().errorMessage, "Offline");
}

TEST_F(Relinking, GoesOnAsTheOwnerWithTheOwnersData) {
    const GetRelinkingPlayersResult found = LookUp();
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(found)), ResponseType::Success);
    EXPECT_EQ(found.localAuth->PlayerID(), k_guest);
    EXPECT_EQ(World->Sdk->PlayerStateService->GetLocalETag(), "");
    EXPECT_FALSE(World->Sdk->GetServiceBase().Cache().ConsentList);
    EXPECT_FALSE(LookUp().IsRelinkUnacceptable());

    ExpectPlayerNowAndAfterARestart(k_owner, "owner", ConsentType::Denied, true);
    EXPECT_EQ(InCloud(k_guest), "guest");
}

TEST_F(Relinking, GoesOnAsTheOwnerWithThisDevicesData) {
    const std::string associations = "/players/" + k_owner + "/associations";
    Server().On("PUT", associations, Answer{200, "", "application/vnd.veskar.players.player-association.v1+json"});
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithLocalStateKeepGmId(LookUp())), ResponseType::Success);
    World->Run(3);
    EXPECT_EQ(InCloud(k_owner), "guest");
    EXPECT_EQ(Last("PUT", k_profiles + k_owner).Body, R"({"data":["guest"]})");
    EXPECT_THAT(Last("PUT", associations).Body, testing::HasSubstr(k_guest));
    ExpectPlayerNowAndAfterARestart(k_owner, "guest", ConsentType::Given, true);
}

TEST_F(Relinking, TheOwnerKeepsWhatThisDeviceLacks) {
    Server().On("PUT", "/players/{id}/associations",
                Answer{200, "", "application/vnd.veskar.players.player-association.v1+json"});
    World->Sdk->PlayerProfileService->Reset();
    const GetRelinkingPlayersResult found = LookUp();
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithLocalStateKeepGmId(found)), ResponseType::Success);
    World->Run(3);
    EXPECT_EQ(Server().RequestCount("PUT", k_profiles + k_owner), 0);
    World->Await(World->Sdk->PlayerProfileService->InitialiseAsync());
    EXPECT_EQ(World->Sdk->PlayerProfileService->GetData().Text(), R"(["owner"])");
}

TEST_F(Relinking, AnAnswerThatTheOwnerHasNotGivenIsNotTheGuests) {
    using PlayerConsent::ConsentCategory::TARGETED_SALES;
    World->AllowAnyLog();  // the consent page is asked for under the same path
    PlayerConsent::GMConsentService& consents = *World->Sdk->ConsentService;
    consents.Save(TARGETED_SALES, ConsentType::Given, false);
    World->Run(1);
    Server().On("GET", "/player-summary/" + k_owner + "/consent",
                Answer{200, R"({"required-consents":[{"service":"targeted-ads","consent-version":"v1",
                            "consent-given":"false","timestamp":"5"}]})",
                       ConsentsListModel::AcceptHeader});
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(LookUp())), ResponseType::Success);
    EXPECT_EQ(consents.LoadLocal(TARGETED_ADS).ConsentType, ConsentType::Denied);
    EXPECT_EQ(consents.LoadLocal(TARGETED_SALES).ConsentType, ConsentType::Unset);
    World->Await(consents.Update());
    World->Run(3);
    EXPECT_EQ(Server().ConsentOf(k_owner, TARGETED_SALES), std::nullopt);
}

TEST_F(Relinking, ASwitchOnAFullDiskEndsAsOneWholePlayer) {
    bool hasGoneWrong = true;
    int timesOwner = 0;
    for (int step = 0; hasGoneWrong; step += std::getenv("SOAK") ? 1 : 4) {
        SCOPED_TRACE(step);
        FaultyDisk disk;
        std::filesystem::copy(Phone.Path(), disk.Folder(), std::filesystem::copy_options::recursive);
        Start(disk.Folder(), disk);
        World->AllowAnyLog();
        OfferOwnersAccount();
        const GetRelinkingPlayersResult found = LookUp();
        disk.GoWrongAt(step, DiskFault::RunsFull);
        World->Await(Apple().SwitchPlayerWithRemoteState(found));
        hasGoneWrong = disk.HasGoneWrong();
        disk.Recover();

        for (const bool restarts : {false, true}) {
            if (restarts) Start(disk.Folder(), disk);
            const bool isOwner = World->Sdk->Id() == k_owner;
            timesOwner += isOwner;
            EXPECT_TRUE(World->Sdk->InventoryService->performMerge);
            // These bring what the disk has refused of the owner's.
            World->Await(World->Sdk->ConsentService->Update());
            World->Await(World->Sdk->PlayerStateService->Load<Hero>(false, {}, false));
            World->Await(World->Sdk->PlayerProfileService->MergeAsync());
            ExpectPlayer(isOwner ? k_owner : k_guest, isOwner ? "owner" : "guest",
                         isOwner ? ConsentType::Denied : ConsentType::Given);
        }
        World.reset();
    }
    EXPECT_GT(timesOwner, 0);
}

/// The server keeps a count of gems for each player, and tells them apart by their tokens.
struct RelinkingWithItems : Relinking {
    RelinkingWithItems() { BuildItems(); }

    void BuildItems() {
        using namespace DataModel;
        Server().On("GET", "/definitions",
                    Answer{200, R"({"items": [{"item-id": "gem"}], "links": [
            {"rel": "items", "href": "https://api.veskar.example/items"},
            {"rel": "version", "href": "https://api.veskar.example/items/version"}]})",
                           InventoryDefinitionModel::AcceptHeader});
        const auto show = [this](const char* type) {
            return [this, type](const ServedRequest& request) { return Answer{200, ToJson(ItemsOf(request)), type}; };
        };
        Server().On("GET", "/items", show(InventoryModel::AcceptHeader));
        Server().On("GET", "/items/version", show(InventoryVersionModel::AcceptHeader));
        Server().On("PATCH", "/items", [this](const ServedRequest& request) {
            const auto sent = *FromJson<InventoryRequestModel>(request.Body);
            if (sent.version != ItemsOf(request).version + 1) return Answer{409};
            ItemsOf(request) = sent;
            return Answer{200, request.Body, InventoryModel::AcceptHeader};
        });
        ServiceBase& calls = World->Sdk->GetServiceBase();
        calls.RouteList().Add(RouteKeys::GetInventoryDefinitions, MethodType::GET, "/definitions",
                              AuthType::SessionAuth, {InventoryDefinitionModel::AcceptHeader});
        if (World->Sdk->Id() == k_guest) GuestsToken = *calls.Cache().Session->sessionToken;
        Items = World->Await(World->Sdk->InventoryService->BuildInventory());
    }

    DataModel::InventoryRequestModel& ItemsOf(const ServedRequest& request) {
        return request.Headers.Find("Authorization") == "Bearer " + GuestsToken ? Guests : Owners;
    }
    void Restart() {
        Items.reset();
        Start(Phone.Path());
        GuestsToken.clear();
        BuildItems();
    }
    void ExpectGemsAfterARestart(int gems) {
        Restart();
        World->Run(3);
        EXPECT_EQ(Items->GetInventoryState()->Find("gem")->Quantity(), gems);
        EXPECT_EQ((World->Sdk->Id() == k_guest ? Guests : Owners).items[0].quantity, gems);
    }
    void GiveAGem() {
        std::vector<std::string> errors;
        EXPECT_TRUE(Items->TryAddItem("gem", 1, errors));
    }

    DataModel::InventoryRequestModel Guests{2, {{"gem", 3}}}, Owners{7, {{"gem", 40}}};
    std::string GuestsToken;
    std::shared_ptr<Inventory::ItemManager> Items;
};

TEST_F(RelinkingWithItems, GoesOnWithTheOwnersItems) {
    const GetRelinkingPlayersResult found = LookUp();
    EXPECT_EQ(found.localInventoryState->Find("gem")->Quantity(), 3);
    EXPECT_EQ(found.remoteInventoryVersion, 7);
    GiveAGem();  // still the guest's
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(found)), ResponseType::Success);
    GiveAGem();
    World->Run(3);
    EXPECT_EQ(Guests.items[0].quantity, 4);
    EXPECT_EQ(Owners.items[0].quantity, 41);
    EXPECT_FALSE(World->Files->FileExists(k_guest + "/inventory.data"));
    ExpectGemsAfterARestart(41);
}

TEST_F(RelinkingWithItems, GoesOnWithThisDevicesItems) {
    Server().On("PUT", "/players/{id}/associations",
                Answer{200, "", "application/vnd.veskar.players.player-association.v1+json"});
    const GetRelinkingPlayersResult found = LookUp();
    for (int gem = 0; gem < 2; ++gem) {  // the game goes on while the player chooses
        GiveAGem();
        World->Run(3);
    }
    World->Await(World->Sdk->PlayerProfileService->TrySaveRemoteAsync(JsonValue::Array({"renamed"})));
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithLocalStateKeepGmId(found)), ResponseType::Success);
    World->Run(3);
    EXPECT_EQ(Owners.items[0].quantity, 5);
    EXPECT_EQ(Last("PUT", k_profiles + k_owner).Body, R"({"data":["renamed"]})");
    EXPECT_TRUE(World->Files->FileExists(k_owner + "/inventory.data"));
    ExpectGemsAfterARestart(5);
}

TEST_F(RelinkingWithItems, ThisDevicesItemsOutlastAPushThatFails) {
    World->AllowAnyLog();
    Server().On("PATCH", "/items", Answer{400});
    World->Await(Apple().SwitchPlayerWithLocalStateKeepGmId(LookUp()));
    World->Run(3);
    EXPECT_EQ(Owners.items[0].quantity, 40);

    Restart();
    GiveAGem();
    World->Run(3);
    EXPECT_EQ(Owners.items[0].quantity, 4);
}

TEST_F(RelinkingWithItems, ASwitchWhoseConnectFailsKeepsTheGuestsItems) {
    World->AllowAnyLog();
    const GetRelinkingPlayersResult found = LookUp();
    Server().Spoil("GET", "/players/{id}", Faults::Status(400));
    const Task<ResponseType> switching = Apple().SwitchPlayerWithRemoteState(found);
    GiveAGem();
    EXPECT_EQ(World->Await(switching), ResponseType::Offline);
    World->Run(3);
    ExpectGemsAfterARestart(4);
    EXPECT_EQ(Owners.items[0].quantity, 40);
}

TEST_F(RelinkingWithItems, AnOwnerWithoutItemsGetsNoneOfTheGuestsButAFailedFetchEndsTheLookUp) {
    World->AllowAnyLog();
    Server().On("GET", "/items", Answer{400});
    EXPECT_EQ(LookUp().errorMessage, "Error relinking player");

    Server().On("GET", "/items", Answer{404});
    const GetRelinkingPlayersResult found = LookUp();
    EXPECT_TRUE(found.CreateInventoryRelinkState().IsRemoteNull);
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(found)), ResponseType::Success);
    EXPECT_TRUE(Items->GetInventoryState()->ItemList.empty());
}

TEST_F(Relinking, ThisDevicesSaveOutlastsAnUploadThatFails) {
    World->AllowAnyLog();
    Server().Spoil("PUT", "/player-state/{id}", Faults::Status(400));
    World->Await(Apple().SwitchPlayerWithLocalStateKeepGmId(LookUp()));
    World->Run(3);
    EXPECT_EQ(InCloud(k_owner), "owner");

    Start(Phone.Path());
    ExpectPlayer(k_owner, "guest", ConsentType::Given);
    World->Run(1);
    EXPECT_EQ(InCloud(k_owner), "guest");
}

TEST_F(Relinking, StaysThisPlayerAndMovesTheLink) {
    const std::string link = "/social-link/apple";
    Server().On("GET", "/players/{id}/social-links",
                Answer{200, R"({"networks":[{"name":"apple"}]})", SocialLinksResponse::ContentType});
    Server().On("DELETE", "/players/{id}" + link, Answer{400});
    Server().On("PUT", "/players/{id}" + link, Answer{200, "", SocialLinkModel::ContentType});
    World->Await(Social().GetSocialLinks());

    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithLocalState(LookUp(), {"u", "t"})), ResponseType::Success);
    const std::string guestsToken = *World->Sdk->GetServiceBase().Cache().Session->sessionToken;
    EXPECT_EQ(Last("DELETE", "/players/" + k_owner + link).Headers.Find("Authorization"), "Bearer " + OwnersToken);
    EXPECT_EQ(Last("DELETE", "/players/" + k_guest + link).Headers.Find("Authorization"), "Bearer " + guestsToken);
    EXPECT_EQ(Last("PUT", "/players/" + k_guest + link).Headers.Find("Authorization"), "Bearer " + guestsToken);
    ExpectPlayerNowAndAfterARestart(k_guest, "guest", ConsentType::Given, true);
}

struct CutSwitch : Relinking {
    /// The guest's unsent save, profile and consent are newer than the owner's, and the game ends before the connect.
    void ExpectNoneOfItInTheCloud(const std::function<void()>& beginSwitch) {
        World->AllowAnyLog();
        Server().Spoil("PUT", k_profiles + "{id}", Faults::Status(400));
        EXPECT_FALSE(World->Await(World->Sdk->PlayerProfileService->TrySaveRemoteAsync(JsonValue::Array({"guest"}))));
        Server().Spoil("PUT", "/player-summary/{id}/consent/{category}", Faults::Status(400));
        World->Sdk->ConsentService->Save(TARGETED_ADS, ConsentType::Given, false);
        World->Run(1);
        Hero unsent;
        unsent.Name = "guest";
        World->Sdk->PlayerStateService->SaveLocal(unsent);
        World->Sdk->PlayerStateService->SetLocalUpdatedAt(Server().Date().AddSeconds(3600).UnixSeconds());
        beginSwitch();

        const TemporaryFolder afterTheCut;
        std::filesystem::copy(Phone.Path(), afterTheCut.Path(), std::filesystem::copy_options::recursive);
        Start(afterTheCut.Path());
        EXPECT_EQ(World->Sdk->Id(), k_owner);
        EXPECT_EQ(World->Await(World->Sdk->PlayerStateService->Load<Hero>(false, {}, false))->Name, "owner");
        EXPECT_EQ(InCloud(k_owner), "owner");
        World->Await(World->Sdk->PlayerProfileService->InitialiseAsync());
        EXPECT_EQ(Server().RequestCount("PUT", k_profiles + k_owner), 0);
        EXPECT_EQ(World->Sdk->PlayerProfileService->GetData().Text(), R"(["owner"])");
        World->Await(World->Sdk->ConsentService->Initialise());
        EXPECT_EQ(World->Sdk->ConsentService->LoadLocal(TARGETED_ADS).ConsentType, ConsentType::Denied);
    }
};

TEST_F(CutSwitch, ARelinkLeavesTheOwnersDataAlone) {
    const GetRelinkingPlayersResult found = LookUp();
    ExpectNoneOfItInTheCloud([&] { Apple().SwitchPlayerWithRemoteState(found); });

    // A game that ends in order puts the guest back, with what he has not sent.
    Start(Phone.Path());
    EXPECT_EQ(World->Sdk->Id(), k_guest);
    World->Await(World->Sdk->ConsentService->Initialise());
    World->Run(1);
    EXPECT_EQ(Server().ConsentOf(k_guest, TARGETED_ADS), true);
}

TEST_F(CutSwitch, APlainSwitchLeavesTheOwnersDataAlone) {
    const auto owner = LookUp().remoteAuth;
    ExpectNoneOfItInTheCloud([&] { World->Sdk->SwitchPlayer(k_owner, *owner->sessionId, *owner->sessionSecret); });
}

TEST_F(Relinking, ASwitchWhoseConnectFailsPutsTheOldPlayerAndSessionBack) {
    World->AllowAnyLog();
    const GetRelinkingPlayersResult found = LookUp();
    const auto tag = World->Sdk->PlayerStateService->GetLocalETag();
    World->Sdk->PlayerProfileService->SetLocalUpdatedAt(77);
    Server().Spoil("GET", "/players/{id}", Faults::Status(400));  // the owner's session has been renewed by then
    EXPECT_EQ(World->Await(Apple().SwitchPlayerWithRemoteState(found)), ResponseType::Offline);
    EXPECT_EQ(World->Sdk->PlayerStateService->GetLocalETag(), tag);
    EXPECT_EQ(World->Sdk->PlayerProfileService->GetLocalUpdatedAt(), 77u);

    EXPECT_FALSE(World->Await(World->Sdk->ConsentService->GetRemoteConsentList()).wasError);
    EXPECT_EQ(World->Await(World->Sdk->FetchNewAccessToken()), ResponseType::Success);
    ExpectPlayerNowAndAfterARestart(k_guest, "guest", ConsentType::Given, false);
}

}  // namespace
}  // namespace Veskar::GameManager::Linking
