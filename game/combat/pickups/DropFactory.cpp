#include "game/combat/pickups/DropFactory.h"

#include "game/combat/pickups/PickupProviders.h"

namespace Veskar::Mirel::Game::Drops::Builder {

namespace {

template <class Provider, class Kind>
std::shared_ptr<Provider> Make(DropData& data, const PickupServices& services) {
    return std::make_shared<Provider>(static_cast<Kind&>(data), services);
}

/// Those that a skill may have too.
std::shared_ptr<CollectableProvider> InstantProvider(DropData& data, const PickupServices& services) {
    if (IsExactly<Data::HealthCollectData>(&data)) return Make<HealthProvider, Data::HealthCollectData>(data, services);
    if (IsExactly<Data::MagnetCollectData>(&data)) return Make<MagnetProvider, Data::MagnetCollectData>(data, services);
    if (IsExactly<Data::KillAllCollectData>(&data))
        return Make<KillAllProvider, Data::KillAllCollectData>(data, services);
    if (As<Data::CurrencyCollectData>(&data)) return Make<CurrencyProvider, Data::CurrencyCollectData>(data, services);
    throw ArgumentOutOfRangeError("dropData");
}

}  // namespace

std::shared_ptr<IDroppableProvider> DropFactory::GetProvider(DropData& dropData, const DropSpawner& dropSpawner) {
    if (IsExactly<Data::BreakableDropData>(&dropData)) {
        return std::make_shared<BreakableObjectProvider>(static_cast<Data::BreakableDropData&>(dropData), dropSpawner,
                                                         _services.Audio);
    }
    if (const auto* beacon = As<Data::SquadDropData>(&dropData))
        return std::make_shared<SquadDropProvider>(*beacon, _services.Squad, _services.Audio);
    if (IsExactly<Enemies::ExperienceDrop>(&dropData))
        return Make<ExperienceProvider, Enemies::ExperienceDrop>(dropData, _services);
    if (IsExactly<Data::RandomCurrencyCollectData>(&dropData))
        return Make<CurrencyProvider, Data::RandomCurrencyCollectData>(dropData, _services);
    if (IsExactly<Data::RandomGearPieceCollectData>(&dropData))
        return Make<GearCollectableProvider, Data::RandomGearPieceCollectData>(dropData, _services);
    if (As<Data::SkillLotteryData>(&dropData))
        return Make<SkillChestCollectableProvider, Data::SkillLotteryData>(dropData, _services);
    return InstantProvider(dropData, _services);
}

std::shared_ptr<ICollectableProvider> DropFactory::GetCollectableProvider(DropData& dropData,
                                                                          const PickupServices& services) {
    return InstantProvider(dropData, services);
}

}  // namespace Veskar::Mirel::Game::Drops::Builder
