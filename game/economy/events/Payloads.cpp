#include "game/economy/events/Payloads.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/json/Json.h"

namespace Veskar::Game::Services::Analytics {

PropertyTable FTUETelemetry::ToDictionary() const {
    return PropertyTable::Object({{"step_name", StepName}, {"step_number", StepNumber}, {"time_taken", TimeTaken}});
}

CurrencySpentTelemetry::CurrencySpentTelemetry(std::string context, Inventory::CurrencyType currencyType,
                                               int currencySpent, std::string purchase, int quantity,
                                               const PropertyTable& parameters)
    : Context(std::move(context)),
      CurrencyType(ToText(currencyType)),
      CurrencySpent(currencySpent),
      Purchase(std::move(purchase)),
      Quantity(quantity),
      BlueprintsSpent(parameters[k_BluePrintsSpent].Text()),
      SquadMemberTokensSpent(parameters[k_SquadMemberTokensSpent].Text()),
      SquadLeaderTokensSpent(ParseInt(parameters[k_SquadLeaderTokensSpent].Text()).value_or(0)) {}

PropertyTable CurrencySpentTelemetry::ToDictionary() const {
    return PropertyTable::Object({
        {"context", Context},
        {"currency_type", CurrencyType},
        {"currency_spent", CurrencySpent},
        {"purchase", Purchase},
        {"quantity", Quantity},
        {k_BluePrintsSpent, BlueprintsSpent},
        {k_SquadMemberTokensSpent, SquadMemberTokensSpent},
        {k_SquadLeaderTokensSpent, SquadLeaderTokensSpent},
    });
}

void PurchaseContentsData::ProcessCurrencyPayout(Inventory::CurrencyType currency, int quantity) {
    using Inventory::CurrencyType;
    switch (currency) {
        case CurrencyType::Gold: Gold += quantity; break;
        case CurrencyType::Gem: Gems += quantity; break;
        case CurrencyType::Energy: Energy += quantity; break;
        case CurrencyType::BeltBluePrint: BeltBluePrint += quantity; break;
        case CurrencyType::ChestBluePrint: ChestBluePrint += quantity; break;
        case CurrencyType::GlovesBluePrint: GlovesBluePrint += quantity; break;
        case CurrencyType::NecklaceBluePrint: NecklaceBluePrint += quantity; break;
        case CurrencyType::ShoesBluePrint: ShoesBluePrint += quantity; break;
        case CurrencyType::WeaponBluePrint: WeaponBluePrint += quantity; break;
        default: break;
    }
}

void PurchaseContentsData::ProcessGearPayout(std::string gearPieceId, Mirel::Game::GearQualityType quality, int level,
                                             int quantity) {
    Gear.push_back({std::move(gearPieceId), ToText(quality), level, quantity});
}

std::string PurchaseContentsData::ToString() const {
    return ToJson(*this);
}

PropertyTable GearChestOpenedTelemetry::ToDictionary() const {
    return PropertyTable::Object(
        {{"context", Context}, {"chest_type", ChestType}, {"gear_contents", ToJsonValue(GearContents)}});
}

PropertyTable GearMergedTelemetry::ToDictionary() const {
    const auto tablesOf = [](const auto& pieces) { return ToJsonValue(pieces, {.EnumsAsNames = true}); };
    return PropertyTable::Object(
        {{"context", Context}, {"merged_gear", tablesOf(MergedGear)}, {"merge_outcome", tablesOf(MergeOutcome)}});
}

AdWatchTelemetry::AdWatchTelemetry(std::string placement, PropertyTable details)
    : GamePlacementId(std::move(placement)), Details(std::move(details)) {}

AdWatchTelemetry::AdWatchTelemetry(const std::string& placement)
    : AdWatchTelemetry(placement, PropertyTable::Object({
                                      {"ad_provider", "Editor"},
                                      {"currency_code", "USD"},
                                      {"placement_id", placement + "_id"},
                                      {"placement_name", placement + "_name"},
                                      {"placement_type", placement + "_type"},
                                      {"creative_id", "Provider_placement_id"},
                                  })) {}

PropertyTable AdWatchTelemetry::ToDictionary() const {
    const auto text = [&](const char* detail) { return Details[detail].Text(); };
    const auto amount = [&](const char* detail) { return Details[detail].AsDouble().value_or(0); };
    return PropertyTable::Object({
        {"game_placement_id", GamePlacementId},
        {"ab_group", text("ab_group")},
        {"ad_provider", text("ad_provider")},
        {"currency_code", text("currency_code")},
        {"lifetime_revenue", amount("lifetime_revenue")},
        {"placement_id", text("placement_id")},
        {"placement_name", text("placement_name")},
        {"placement_type", text("placement_type")},
        {"price", amount("price")},
        {"price_accuracy", text("price_accuracy")},
        {"provider_impression_id", text("mediation_ad_unit_id")},
        {"provider_name", "ironsource"},
        {"provider_placement_id", text("creative_id")},
    });
}

}  // namespace Veskar::Game::Services::Analytics
