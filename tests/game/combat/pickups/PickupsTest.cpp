/*
 * Lets the shipped hero pick up drops and checks what they give, from experience, money and health
 * to a bomb's damage and a magnet's pull. There are two ways in: PickUp spawns a pooled drop
 * beside him and waits until it is used up, while Collect writes a drop as JSON and calls its
 * provider directly. Both work with one PickupServices, whose rewards, squad and telemetry are a
 * single RunRecord. The tests read the outcome there, in the shared variables or from the units
 * around him.
 */
#include "app/AllTypes.h"
#include "engine/assets/Template.h"
#include "engine/json/Json.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/pickups/DropFactory.h"
#include "game/combat/pickups/PickupProviders.h"
#include "game/common/actors/Unit.h"
#include "game/common/utils/ServicesData.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/DropPools.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;
using Variables::FloatVariable;
using Variables::UIntVariable;

// Keeps rewards and counts in the order they came. The squad is empty unless a test fills
// Troopers.
struct RunRecord : ICurrencyRewards, ISquadProvider, IPickupTelemetry, Referable {
    void AddCurrencyReward(CurrencyType type, int amount) override { Rewards.emplace_back(type, amount); }
    int GetCurrencyReward(CurrencyType) const override { return 0; }
    const std::vector<DamageReceiver*>& ReceiversOfLiveTroopers() override { return Troopers; }
    void AddBeaconZone(DroppableController&, const Drops::Data::SquadDropData&) override {}
    void Count(PickupCounter counter) override { Counted.push_back(counter); }

    std::vector<std::pair<CurrencyType, int>> Rewards;
    std::vector<DamageReceiver*> Troopers;
    std::vector<PickupCounter> Counted;
};

/// The shipped hero among the shipped drops.
class Pickups : public testing::Test {
protected:
    Pickups() {
        // Filling runs frames of the world, so the hero is not started until it is done.
        _drops.Fill([&] { _world.RunFrames(); });
        Assets::Load<ServicesData>(ServicesData::ResourcePath)->PoolingService = std::make_shared<EmptyPools>();
        _hero.Setup();
        _hero.Initialise(_view);
        _hero.Kickstart();
    }

    void PickUp(const std::string& name) {
        const CollectableController& drop = _drops.Spawn(name, {0.5f, 0.5f, 0});
        // Drops are pooled, so the object may outlive its collection. The identity stands for this
        // one use and dies with it, which is what the wait looks at.
        const Identity use = drop.ThisUse();
        ASSERT_TRUE(_world.RunUntil([&] { return !use.IsAlive(); }, 1)) << name;
    }

    DamageReceiver& AddUnit(Vector3 position, float health) {
        auto& unit = _world.Add<Unit>("Unit");
        unit.GetTransform().SetPosition(position);
        _units.Add(unit);
        auto& receiver = unit.GetObject().AddComponent<DamageReceiver>();
        receiver.SetMaxHealth(health);
        // Removes the unit and asks for units at once, in the middle of a kill, which tries the
        // container while a bomb may still be going through it.
        receiver.OnKilled().Subscribe(&unit, [&](IDamageReceiver&) { _units.Remove(unit), _units.Find(), ++_deaths; });
        return receiver;
    }

    /// Has the effect of a drop that is authored here.
    void Collect(const std::string& json) {
        // A new number for each call, so a second drop in the same test is not mistaken for the
        // first one's asset.
        const std::string path = "Test/Drop" + std::to_string(++_authored);
        Assets::AddFile(path + ".json", json);
        const auto provider = DropFactory(_services).GetProvider(*Assets::Load<DropData>(path), _drops.Spawner());
        As<ICollectableProvider>(provider.get())->Collect();
    }

    // The order of these members matters: types must be registered before the hero loads, the
    // services refer to the run and the hero, and the drops are made from the services.
    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    FixedView _view{{200, 200, 200}};
    RunRecord _run;
    Player& _hero = *Assets::Load<Template>(Player::TemplatePath)->Instantiate().GetComponent<Player>();
    PickupServices _services{.Player = _hero, .Rewards = &_run, .Squad = &_run, .Telemetry = &_run};
    DropPools _drops{std::make_shared<DropFactory>(_services)};
    UnitsContainerData& _units = *Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath);
    FloatVariable& _experience = *Assets::Load<FloatVariable>(Variables::PlayerXpPath);
    int _deaths = 0;
    int _authored = 0;
};

TEST_F(Pickups, OneDropOfExperienceMayBringSeveralLevels) {
    auto& level = *Assets::Load<UIntVariable>(Variables::PlayerLevelPath);
    std::vector<std::uint32_t> announced;
    level.OnChanged.Subscribe(&_run, [&] { announced.push_back(level.Value); });
    const float needed =
        Assets::Load<ExperienceFormulaData>(ExperienceFormulaData::ResourcePath)->GetRequiredExperience(3);
    // One point times the multiplier gives exactly the total for level 3 in a single drop.
    // Reaching the total is enough, and the levels passed on the way are announced one by one.
    DropPools::DataOf<Enemies::ExperienceDrop>("ExperienceLarge").Points = 1;
    _hero.GetPlayerData().ExperienceMultiplier = needed;

    PickUp("ExperienceLarge");
    EXPECT_EQ(_experience.Value, needed);
    EXPECT_THAT(announced, ElementsAre(1, 2, 3));
}

TEST_F(Pickups, MoneyGoesToTheRewardsOfTheRunAndABlankGivesNone) {
    PickUp("Gold");
    ASSERT_THAT(_run.Rewards, ElementsAre(testing::Pair(CurrencyType::Gold, testing::Gt(0))));

    _run.Rewards.clear();
    // Without a currency this drop pays nothing, though it still counts as opened.
    Collect(R"({"$type": "RandomCurrencyCollectData", "MinValue": 3, "MaxValue": 4})");
    // A chance of 1 makes the currency certain, and the amount must be 3 because the upper bound
    // of 4 is left out.
    Collect(R"({"$type": "RandomCurrencyCollectData", "MinValue": 3, "MaxValue": 4,
                "Data": {"CollectWithChanceData": [{"Chance": 1, "CurrencyData": "@Data/Currencies/Gem"}]}})");
    EXPECT_THAT(_run.Rewards, ElementsAre(testing::Pair(CurrencyType::Gem, 3)));
    EXPECT_EQ(_run.Counted, std::vector(3, PickupCounter::GoldChestsOpened));
}

TEST_F(Pickups, HealthHealsHeroAndTroopersByTheirOwnShares) {
    auto& health = *Assets::Load<FloatVariable>(Variables::PlayerHealthPath);
    const float full = health.Value;
    // Leaves a quarter. The first pack adds a half to make three quarters, and the second is cut
    // off at full instead of reaching 1.25.
    health.Reduce(full * 0.75f);
    _run.Troopers = {&AddUnit({}, 10)};

    const char* pack = R"({"$type": "HealthCollectData", "HealthPercentage": 0.5, "TroopersHealthPercentage": 0.25})";
    Collect(pack);
    EXPECT_FLOAT_EQ(health.Value, full * 0.75f);
    // He gains 25 on top of his 10; the maximum of 10 set for him neither measures nor limits the
    // gain.
    EXPECT_FLOAT_EQ(_run.Troopers[0]->Health(), 35);
    Collect(pack);
    EXPECT_FLOAT_EQ(health.Value, full);
    EXPECT_EQ(_run.Counted, std::vector(2, PickupCounter::HealthPacksUsed));
}

TEST_F(Pickups, ABombHitsEveryUnitInItsRadiusOnceWhileTheyDieAroundIt) {
    const auto& bomb = DropPools::DataOf<Drops::Data::KillAllCollectData>("Bomb");
    // Stands exactly on the edge, which still counts as inside. He has 5 more than one hit takes,
    // so a second hit would show.
    DamageReceiver& tough = AddUnit({0, 0, bomb.Radius}, bomb.Damage() + 5);
    DamageReceiver& far = AddUnit({0, 0, bomb.Radius + 1}, 1);
    DamageReceiver& bystander = AddUnit({1, 0, 0}, 1);
    // The death of this unit kills another in the middle of the blast. The bystander must count
    // once, whether the bomb or this handler gets to him first, so the deaths come to 3.
    AddUnit({2, 0, 0}, 1).OnKilled().Subscribe(&_run, [&](IDamageReceiver&) { bystander.Destroy(); });
    AddUnit({3, 0, 0}, 1);

    PickUp("Bomb");
    EXPECT_EQ(_deaths, 3);
    EXPECT_FLOAT_EQ(tough.Health(), 5);
    EXPECT_TRUE(far.IsAlive());
    EXPECT_THAT(_run.Counted, ElementsAre(PickupCounter::BombsUsed));
}

TEST_F(Pickups, AMagnetBringsInWhatLiesFarAway) {
    // A line from x = -50 to 49 at z = 30, out of his reach. Each drop brings 1, so 100 means that
    // none was lost.
    for (int count = 0; count < 100; ++count) _drops.Spawn("ExperienceSmall", {count - 50.f, 0, 30});
    PickUp("Magnet");
    EXPECT_TRUE(_world.RunUntil([&] { return _experience.Value == 100; }, 5));
    EXPECT_THAT(_run.Counted, ElementsAre(PickupCounter::MagnetsUsed));
}

TEST_F(Pickups, ASkillChestIsAnnounced) {
    std::string opened;
    SkillChestCollectableProvider::OnSkillChestCollect().Subscribe(
        &_run, [&](const Drops::Data::SkillLotteryData& chest) { opened += chest.ChestId; });
    Collect(R"({"$type": "SkillLotteryData", "ChestId": "Elite"})");
    EXPECT_EQ(opened, "Elite");
}

TEST_F(Pickups, TheFactoryRefusesWhatItCannotProvide) {
    DropFactory factory(_services);
    // Data of no known kind throws, and so does experience data where a collectable provider is
    // asked for. A missing template is milder: the provider is made, and its Spawn gives null.
    EXPECT_THROW(factory.GetProvider(Assets::Make<CollectData>(), _drops.Spawner()), ArgumentOutOfRangeError);
    EXPECT_THROW(DropFactory::GetCollectableProvider(DropPools::DataOf("ExperienceSmall"), _services),
                 ArgumentOutOfRangeError);

    auto& withoutTemplate = Assets::Make<Enemies::ExperienceDrop>();
    EXPECT_EQ(factory.GetProvider(withoutTemplate, _drops.Spawner())->Spawn({}), nullptr);
}

TEST_F(Pickups, AFormulaThatDoesNotRiseIsReportedInsteadOfLevellingUpForEver) {
    // Changes the loaded asset in place, so the hero's levelling sees it. With both terms at 0 the
    // next level costs no more than the last, and climbing for as long as the experience suffices
    // would not end. One level is granted, then the error is reported.
    PopulateFromJson(R"({"_limiter": 0, "_augumentation": 0})",
                     *Assets::Load<ExperienceFormulaData>(ExperienceFormulaData::ResourcePath));

    PickUp("ExperienceLarge");

    EXPECT_EQ(Assets::Load<UIntVariable>(Variables::PlayerLevelPath)->Value, 1u);
    _world.ExpectError("does not rise");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
