#include "game/combat/pickups/DropFactory.h"

#include <algorithm>

#include "game/combat/pickups/PickupProviders.h"

namespace Veskar::Mirel::Game::Drops::Builder {
namespace {

enum class Match { Exactly, OrDerived };
enum class FromSkills { No, Yes };

struct Row {
    bool (*Fits)(const DropData*);
    std::shared_ptr<CollectableProvider> (*Make)(DropData&, const PickupServices&);
    FromSkills MayComeFromSkills;
};

template <class Kind, class Provider, FromSkills fromSkills = FromSkills::No, Match match = Match::Exactly>
constexpr Row k_row{
    [](const DropData* data) { return match == Match::Exactly ? IsExactly<Kind>(data) : As<Kind>(data) != nullptr; },
    [](DropData& data, const PickupServices& services) -> std::shared_ptr<CollectableProvider> {
        return std::make_shared<Provider>(static_cast<Kind&>(data), services);
    },
    fromSkills};

/// All that can be picked up.
constexpr Row k_pickups[] = {
    k_row<Data::HealthCollectData, HealthProvider, FromSkills::Yes>,
    k_row<Data::MagnetCollectData, MagnetProvider, FromSkills::Yes>,
    k_row<Data::KillAllCollectData, KillAllProvider, FromSkills::Yes>,
    k_row<Data::CurrencyCollectData, CurrencyProvider, FromSkills::Yes, Match::OrDerived>,
    k_row<Data::RandomGearPieceCollectData, GearCollectableProvider, FromSkills::Yes>,
    k_row<Data::RandomCurrencyCollectData, CurrencyProvider>,
    k_row<Data::SkillLotteryData, SkillChestCollectableProvider, FromSkills::No, Match::OrDerived>,
    k_row<Enemies::ExperienceDrop, ExperienceProvider>,
};

const Row* FindPickup(const DropData& data) {
    const auto found = std::ranges::find_if(k_pickups, [&](const Row& row) { return row.Fits(&data); });
    return found != std::end(k_pickups) ? found : nullptr;
}

}  // namespace

std::shared_ptr<IDroppableProvider> DropFactory::GetProvider(DropData& dropData, const DropSpawner& dropSpawner) {
    if (IsExactly<Data::BreakableDropData>(&dropData)) {
        return std::make_shared<BreakableObjectProvider>(static_cast<Data::BreakableDropData&>(dropData), dropSpawner,
                                                         _services.Audio);
    }
    if (const auto* beacon = As<Data::SquadDropData>(&dropData))
        return std::make_shared<SquadDropProvider>(*beacon, _services.Squad, _services.Audio);
    if (const Row* pickup = FindPickup(dropData)) return pickup->Make(dropData, _services);
    throw ArgumentOutOfRangeError("dropData");
}

bool DropFactory::MayComeFromSkills(const DropData& dropData) {
    const Row* pickup = FindPickup(dropData);
    return pickup && pickup->MayComeFromSkills == FromSkills::Yes;
}

std::shared_ptr<ICollectableProvider> DropFactory::GetCollectableProvider(DropData& dropData,
                                                                          const PickupServices& services) {
    if (!MayComeFromSkills(dropData)) throw ArgumentOutOfRangeError("dropData");
    return FindPickup(dropData)->Make(dropData, services);
}

}  // namespace Veskar::Mirel::Game::Drops::Builder
