#pragma once

// What each kind of pick-up does. They ask the hero for his stats at the moment of collection, so their pools may be
// filled before he is brought to life. Those that act on him do nothing once he is gone.

#include "game/combat/drops/CurrencyCollectData.h"
#include "game/combat/drops/DropProviders.h"
#include "game/combat/pickups/PickupServices.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {

class ExperienceFormulaData;

template <class Data>
class PickupProvider : public CollectableProvider {
public:
    PickupProvider(Data& data, const PickupServices& services)
        : CollectableProvider(data, services.Audio), _data(data), _services(services) {}

protected:
    Data& _data;
    PickupServices _services;
};

class CurrencyProvider final : public PickupProvider<CollectData> {
public:
    template <std::derived_from<Drops::Data::ICurrencyCollectData> Data>
    CurrencyProvider(Data& data, const PickupServices& services)
        : PickupProvider(data, services), _currencyCollectData(data) {}

    void Collect() override;

private:
    Drops::Data::ICurrencyCollectData& _currencyCollectData;
};

/// Experience is a running total, so one drop may bring several levels; each is announced on its own.
class ExperienceProvider final : public PickupProvider<Enemies::ExperienceDrop> {
public:
    ExperienceProvider(Enemies::ExperienceDrop& data, const PickupServices& services);

    CollectableController* Spawn(Vector3 position) override;
    void Collect() override;

private:
    float RequiredForNextLevel() const;

    Variables::FloatVariable* _experienceVariable;
    Variables::UIntVariable* _levelVariable;
    const ExperienceFormulaData* _experienceFormula;
};

class GearCollectableProvider final : public PickupProvider<Drops::Data::RandomGearPieceCollectData> {
public:
    using PickupProvider::PickupProvider;
    void Collect() override;
};

/// Heals the hero and his live troopers.
class HealthProvider final : public PickupProvider<Drops::Data::HealthCollectData> {
public:
    using PickupProvider::PickupProvider;
    void Collect() override;
};

/// Hurts every unit around the hero.
class KillAllProvider final : public PickupProvider<Drops::Data::KillAllCollectData> {
public:
    using PickupProvider::PickupProvider;
    void Collect() override;
};

class MagnetProvider final : public PickupProvider<Drops::Data::MagnetCollectData> {
public:
    using PickupProvider::PickupProvider;
    void Collect() override;
};

class SkillChestCollectableProvider final : public PickupProvider<Drops::Data::SkillLotteryData> {
public:
    /// For whoever shows what is in the chest.
    static Event<const Drops::Data::SkillLotteryData&>& OnSkillChestCollect();

    using PickupProvider::PickupProvider;
    void Collect() override;
};

}  // namespace Veskar::Mirel::Game
