#pragma once

#include "engine/json/Json.h"
#include "game/economy/energy/EnergyData.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/saving/GameAccountService.h"
#include "services/files/IFileSystem.h"
#include "services/timeservice/TimeService.h"
#include "tests/support/game/KeptEvents.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::Mirel::Game {

inline constexpr const char* k_recordStem = "Datastores/Veskar.GameManager.PlayerState.PlayerStateDataStore";

inline std::string SaveWithGems(int gems) {
    return Format(R"({{"AccountData":{{"Ints":{{"m_data":{{"Inv_Gem":{0}}}}}}}}})", gems);
}

/// One start of the game on a phone.
struct Launch : GameManager::SdkWorld {
    /// Without `cloud`, the server keeps its file on the phone.
    Launch(const std::string& phone, DateTime date, const std::string& cloud = "", IDisk& disk = SystemDisk())
        : SdkWorld({.Data = phone,
                    .Server = {.Folder = cloud},
                    .World = {.Time = {.Date = date}},
                    .UptimeFollowsDate = true,
                    .Disk = &disk}) {
        EnergyRules.DataModel.DefaultEnergyAmount = 30;
        Cap.GearId = "cap";
        Cap.GearType = GearPieceType::Chest;
        Gun.GearId = "gun";
        Gun.GearType = GearPieceType::Weapon;
        DefaultGear.GearPieceData = {&Cap, &Gun};
        Gear.DefaultGear = &DefaultGear;
    }
    ~Launch() { Quit(); }

    /// The account's part of the start-up.
    void Start(bool isOnline = true) {
        Await(Sdk->Connect(true));
        const bool hasSave = Accounts.TryLoadAccount();
        const bool hasPlayer = Sdk->Id().has_value();
        if (!hasSave && !hasPlayer) Accounts.CreateNewAccount();
        if (isOnline) Connect();

        if (hasSave) {
            HadConflict = Await(Accounts.CheckForRemoteConflictAsync()).has_value();
            if (HadConflict) Await(Accounts.ApplyMergeAsync());
        } else if (hasPlayer && !Await(Accounts.TryLoadRemoteAccountAsync())) {
            Accounts.CreateNewAccount();
        }
    }

    int Gems() { return Accounts.Inventory()->GetQuantity(CurrencyType::Gem); }
    Task<bool> SaveGems(int gems, bool remote) {
        Accounts.Inventory()->SetQuantity(CurrencyType::Gem, gems, {CurrencyChangeReason::Debug});
        return Accounts.ActiveAccount()->RequestSave(true, remote);
    }
    int GemsInTheCloud() {
        return FromJson<GamePlayerState>(*Server->SaveOf("player-1"))->AccountData->Ints().GetValueOrDefault("Inv_Gem");
    }
    void AnotherPhoneSaves(const std::string& save) {
        Run(2);
        Server->SetSave("player-1", save);
        Run(2);
    }
    /// Leaves the record and its tag whole.
    void ReplaceLocalSave(const std::string& text) {
        const std::string path = k_recordStem + std::string(".ds");
        JsonValue record = JsonValue::Parse(EncryptedFiles->LoadFile(path))["PlayerState"];
        record.Set("Data", text);
        EncryptedFiles->SaveFile(path, JsonValue::Object({{"PlayerState", record}}).ToJson());
    }

    Energy::EnergyData EnergyRules;
    GearPieceData Cap, Gun;
    GearPieceGroupData DefaultGear;
    GearGlobalData Gear;
    KeptEvents Events;
    GamePlayerStateService PlayerStates{Sdk->PlayerStateService};
    GameAccountService Accounts{PlayerStates, *Time, EnergyRules, Gear, Events};
    bool HadConflict = false;
};

}  // namespace Veskar::Mirel::Game
