#include "game/progress/rewards/ArenaRewardsService.h"

#include <algorithm>

#include "engine/assets/Require.h"
#include "engine/base/Casts.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/economy/gear/RandomGearPieceProvider.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"

namespace Veskar::Mirel::Game {

ArenaRewardsService::ArenaRewardsService(CurrencyInventory* currencyInventory, IGearPieceAdder* gearService,
                                         const Stat& goldMultiplierStat, AnalyticsService* analyticsService,
                                         Squads::SquadService* squadService, float squadRewardSeconds)
    : _currencyInventory(currencyInventory),
      _gearService(gearService),
      _goldMultiplierStat(goldMultiplierStat),
      _analyticsService(analyticsService),
      _squadService(squadService),
      _squadRewardSeconds(squadRewardSeconds) {}

void ArenaRewardsService::AddCurrencyReward(CurrencyType type, int amount) {
    const float factor = type == CurrencyType::Gold ? _goldMultiplierStat.GetValue() : 1;
    const int earned = ToInt(factor * static_cast<float>(amount));
    _dueCurrencies[type] += earned;
    const int total = Currencies[type] += earned;
    OnArenaTotalCurrencyUpdated.Raise(type, total);
}

int ArenaRewardsService::GetCurrencyReward(CurrencyType type) const {
    const int* total = Currencies.Find(type);
    return total ? *total : 0;
}

void ArenaRewardsService::AddRandomGearReward(const Asset& table) {
    const auto* gearTable = As<RandomGearTable>(&table);
    if (!gearTable) return Log::Error(table.Name() + " is no table of gear");
    const RandomGearDataModel& odds = gearTable->RandomGearData;
    const auto& pieces = Assets::Require<GearPieceGroupData>(odds.GearPieceGroupPath);
    AddGearPieceReward(RandomGearPieceProvider(pieces, odds).GetRandomGearPiece());
}

void ArenaRewardsService::AddGearPieceReward(const GearPiece& piece) {
    _dueGearPieces.push_back(piece);
    GearPieces.push_back(piece);
}

bool ArenaRewardsService::HasGearReward(const GearPieceData& gearPieceData) const {
    return std::ranges::find(GearPieces, &gearPieceData, &GearPiece::Data) != GearPieces.end();
}

void ArenaRewardsService::CalculateSquadTokenRewards() {
    if (!_squadService) return;

    for (const auto& [trooper, seconds] : _squadService->GetTrooperAliveDurationSeconds()) {
        const float tokens = trooper->TokenRewardMultiplier.GetValue() * seconds * _squadRewardSeconds;
        if (tokens <= 0) continue;

        AddCurrencyReward(trooper->TokenRewardType, ToInt(tokens));
        if (_analyticsService && _analyticsService->ArenaTelemetry)
            _analyticsService->ArenaTelemetry->SquadMemberTokensAdded[trooper->DisplayName] += ToInt(tokens);
    }
}

bool ArenaRewardsService::GiveRewards() {
    if (_dueCurrencies.empty() && _dueGearPieces.empty()) return false;

    if (_currencyInventory) {
        const CurrencyTransactionInfo award(CurrencyChangeReason::Award, "", 1);
        for (const auto& [currency, sum] : _dueCurrencies)  // whoever is told of it has no say in the rest
            Guarded([&] { _currencyInventory->ModifyQuantity(currency, sum, award); });
    }
    if (_gearService) _gearService->AddGear(_dueGearPieces);

    LogAwards();
    DiscardRewards();
    return true;
}

void ArenaRewardsService::DiscardRewards() {
    _dueCurrencies.clear();
    _dueGearPieces.clear();
}

void ArenaRewardsService::LogAwards() const {
    if (!_analyticsService || !_analyticsService->ArenaTelemetry) return;
    auto& telemetry = *_analyticsService->ArenaTelemetry;

    for (const auto& [currency, sum] : _dueCurrencies) telemetry.LogArenaCurrencyAwards(currency, sum);

    std::vector<Veskar::Game::Services::Analytics::AwardedGear> gear;
    for (const GearPiece& piece : _dueGearPieces)
        gear.push_back({piece.State->GearId, piece.State->Quality, piece.State->Level});
    telemetry.LogArenaGearAwards(gear);
}

}  // namespace Veskar::Mirel::Game
