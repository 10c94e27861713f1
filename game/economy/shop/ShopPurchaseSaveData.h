#pragma once

// What the shop remembers of a player: purchases, cooldowns, opened chests and claimed bonuses. It follows the active
// account. Every change goes into that account at once, and all but the end of a cooldown ask for a save to device and
// cloud.

#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"
#include "game/economy/shop/PurchaseProviders.h"

namespace Veskar::Mirel::Game {
class ActiveAccountService;
class GameAccount;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Shop {

/// How long a method rests at most, by its purchase reference.
using RestTimes = std::unordered_map<std::string, TimeSpan>;

class ShopPurchaseSaveData final : public IPaymentMethodCooldownProvider,
                                   public IAdInformationProvider,
                                   public IGearChestAttemptsProvider,
                                   public IBonusPurchasesMadeProvider,
                                   public Referable {
public:
    static constexpr const char* k_shopPurchaseSaveDataKey = "shop_purchases";

    explicit ShopPurchaseSaveData(ActiveAccountService& accountService);

    int GetPurchasesForId(const std::string& id) const override;
    void TrackLimitedPurchaseForId(const std::string& id);

    /// At its end the method has its whole limit again. For an advert, this is its day.
    void SetCooldownEndTimeForId(const std::string& id, DateTime end);
    bool IsPaymentMethodOnCooldown(const std::string& id) const override;
    /// `DateTime::Min()` where there is none.
    DateTime GetCooldownEndTimeForId(const std::string& id) const;

    /// The pause between two adverts.
    void SetAdCooldownEndTimeForId(const std::string& id, DateTime end);
    bool IsAdPaymentMethodOnShortTermCooldown(const std::string& id) const override;
    DateTime GetAdCooldownEndTime(const std::string& id) const;
    bool IsAdValid(const std::string& id, int dailyLimit) const override;
    TimeSpan GetTimeUntilAdCanBeWatched(DateTime now, const std::string& id, int dailyLimit) const override;

    /// Ends the cooldowns and pauses that are over, and adds their offers to `changed`.
    void UpdateCooldowns(DateTime now, const RestTimes& rests, ItemIds& changed);

    int GetGearChestAttemptsForId(const std::string& gearChestId) const override;
    void IncreaseAttemptsOnGearChest(const std::string& gearChestId);
    void ResetAssuranceForGearChest(const std::string& gearChestId);

    bool HasClaimedBonusForOfferAlready(const std::string& offerId) const override;
    void AddBonusPurchaseAsClaimed(const std::string& offerId);

private:
    struct Cooldown {
        std::string Id;
        DateTime End;
        ORVANE_MEMBERS(Cooldown, (), Id, End)

        static void Describe(RulesOf<Cooldown>& rules);
    };
    using Cooldowns = std::vector<Cooldown>;

    struct SaveDataModel {
        OrderedMap<std::string, int> LimitedPurchaseCountsDictionary;
        Cooldowns CooldownEndsList;
        Cooldowns AdShortTermCooldownEndsList;
        OrderedMap<std::string, int> GearChestOpensWithoutAssuredDropDictionary;
        std::set<std::string> BonusPurchasesClaimedList;
        ORVANE_MEMBERS(SaveDataModel, (), LimitedPurchaseCountsDictionary, CooldownEndsList,
                       AdShortTermCooldownEndsList, GearChestOpensWithoutAssuredDropDictionary,
                       BonusPurchasesClaimedList)
    };

    static std::optional<DateTime> EndOf(const Cooldowns& cooldowns, const std::string& id);
    /// Gives the ids of those it took out.
    static std::vector<std::string> RemoveEnded(Cooldowns& cooldowns, DateTime now, const RestTimes& rests = {});

    void Load(GameAccount& account);
    void WriteSaveDataToAccount();

    ActiveAccountService& _accountService;
    SaveDataModel _data;
};

}  // namespace Veskar::Mirel::Game::Shop
