#include <set>

#include "engine/base/Global.h"
#include "game/arena/skills/SkillConditions.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/progress/telemetry/DamageTrackingController.h"
#include "tests/game/arena/skills/SkillWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

struct SkillRules : SkillWorld, testing::Test {
    void Choose(const std::string& id, std::uint32_t level) {
        const SkillEntry skill = *std::ranges::find(Skills->GetSkillList(), &Skill(id), &SkillEntry::Data);
        Skills->UpgradeFromLevelUp(*skill.State, level);
    }
};

TEST_F(SkillRules, TheFirstOffersAreWeaponsAndNeverTheOtherPrimary) {
    KeepOnly({"Repeater", "Harpoon", "Blades", "OldChart", "Foghorn", "DryPowder"});
    Skills->SetPrimaryWeaponSkill(&Assets::Require<WeaponData>("Data/Weapons/Harpoon"));

    EXPECT_THAT(Offerable(2), ElementsAre("Harpoon", "Blades", "Foghorn"));
    EXPECT_THAT(Offerable(3), Contains("DryPowder"));
    EXPECT_THAT(Offerable(14), Contains("OldChart"));
    EXPECT_THAT(Offerable(15), Not(Contains("OldChart")));
}

TEST_F(SkillRules, OffersAreThreeDifferentSkillsDrawnFromAllThatAreValid) {
    Give("Repeater");
    std::set<std::string> seen;
    for (int draw = 0; draw < 100; ++draw) {
        const Ids offer = IdsOf(Skills->GetSkillSelection(5));
        EXPECT_EQ(std::set(offer.begin(), offer.end()).size(), 3u);
        seen.insert(offer.begin(), offer.end());
    }
    EXPECT_THAT(seen, testing::UnorderedElementsAreArray(Offerable(5)));
}

TEST_F(SkillRules, FullSlotsLeaveOnlyWhatIsHeldAndHasStarsToGain) {
    for (const char* id : {"Repeater", "Blades", "GlassFloat", "DryPowder", "HotSoup", "SeaLegs"}) Give(id);
    Give("Foghorn", 5);
    Give("SlowMatch", 3);

    EXPECT_THAT(Offerable(9), ElementsAre("Repeater", "Blades", "GlassFloat", "DryPowder", "HotSoup", "SeaLegs"));
    EXPECT_THAT(IdsOf(Skills->GetActiveSkillLoadoutPanel()),
                ElementsAre("Blades", "GlassFloat", "Foghorn", "Repeater"));
    EXPECT_EQ(Skills->GetPassiveSkillLoadoutPanel().size(), 4u);
}

TEST_F(SkillRules, ASkillIsNewInTheFirstOfferThatShowsIt) {
    KeepOnly({"Blades"});

    EXPECT_TRUE(Skills->GetSkillSelection(1).at(0).State->IsNew);
    EXPECT_FALSE(Skills->GetSkillSelection(2).at(0).State->IsNew);
}

TEST_F(SkillRules, TheLastChoiceCanBeBarredUntilALateLevelOrAReroll) {
    Config.AllowConsecutiveSkillUpgrades = false;
    KeepOnly({"Blades", "Foghorn"});
    Choose("Blades", 1);

    EXPECT_THAT(Offerable(60), ElementsAre("Foghorn"));
    EXPECT_THAT(Offerable(61), Contains("Blades"));

    Purse.Held[CurrencyType::Gold] = 20;
    EXPECT_THAT(IdsOf(Skills->GetSkillRefreshController().RefreshSkills(2)), Contains("Blades"));
}

TEST_F(SkillRules, AnEvolutionNeedsBothItsSkillsAndTakesThePrimarysPlace) {
    Give("Repeater", 5);
    EXPECT_THAT(Offerable(9), Not(Contains("Hailstorm")));
    Give("QuickHands");
    EXPECT_THAT(Offerable(9), Contains("Hailstorm"));

    Ids told;
    Skills->OnSkillUpgraded.Subscribe(
        [&](const SkillEntry& skill, std::uint32_t) { told.push_back(skill.Data->Id()); });
    Choose("Hailstorm", 9);

    EXPECT_THAT(told, ElementsAre("Hailstorm"));
    EXPECT_THAT(Carried(), ElementsAre("Hailstorm"));
    EXPECT_EQ(Arms.GetPrimary(), Arms.GetWeapons().at(0).Get());
    EXPECT_THAT(IdsOf(Skills->GetActiveSkillLoadoutPanel()), ElementsAre("Hailstorm"));
    EXPECT_EQ(Skills->StarLevelOf("Repeater"), std::nullopt);
    EXPECT_THAT(Offerable(9), testing::Each(testing::AllOf(Not("Hailstorm"), Not("Repeater"), Not("Harpoon"))));
}

TEST_F(SkillRules, TwoWeaponsThatBecomeOneFreeNoSlot) {
    Give("Repeater");
    Give("Breakers", 5);
    Give("Foghorn", 2);
    EXPECT_THAT(Offerable(9), Not(Contains("SpringTide")));
    Give("Foghorn");

    Choose("SpringTide", 9);

    EXPECT_THAT(Carried(), ElementsAre("Repeater", "SpringTide"));
    EXPECT_EQ(Arms.GetPrimary()->Data()->Name, "Repeater");
    EXPECT_EQ(Skills->GetUsedActiveSkillLoadoutSlots(), 3);
}

TEST_F(SkillRules, AnEvolutionThatAlsoReplacesAPassiveArms) {
    auto& conditions = Skill("Maelstrom").Conditions;
    for (const auto& condition : conditions)
        if (auto* held = As<UnlockedSkillCondition>(condition)) held->ReplaceOnUnlock = true;

    for (int order = 0; order < 2; ++order, std::ranges::reverse(conditions)) {
        StartAnew();
        Give("Blades", 5);
        Give("WideWick", 5);
        Choose("Maelstrom", 9);
        EXPECT_THAT(Carried(), ElementsAre("Maelstrom"));
        EXPECT_THAT(IdsOf(Skills->GetSkillList()), testing::AllOf(Not(Contains("Blades")), Not(Contains("WideWick"))));
        Arms.RemoveWeapon(As<EvolutionSkillData>(&Skill("Maelstrom"))->WeaponData);
    }
}

TEST_F(SkillRules, AChestGivesStarsOfWhatIsHeldThenItsEvolutionThenLoot) {
    KeepOnly({"Foghorn", "Blades", "WideWick", "Maelstrom", "Purse"});
    Give("Blades", 3);
    Give("WideWick", 2);

    Ids records;
    for (const SkillEntry& record : Skills->UpgradeRandomExistingSkills(5, 9))
        records.push_back(record.State->Id + std::to_string(record.State->StarLevel));

    EXPECT_THAT(records, ElementsAre("Blades4", "Blades5", "Maelstrom1", "Purse1", "WideWick3"));
    EXPECT_EQ(Skills->LastSelectedSkill, nullptr);

    KeepOnly({"Foghorn"});
    EXPECT_THAT(Skills->UpgradeRandomExistingSkills(3, 9), IsEmpty());
}

TEST_F(SkillRules, LootIsOfferedWhenNothingElseIsLeftAndActsAtOnce) {
    KeepOnly({"Blades", "Purse", "ShipsBiscuit", "PowderKeg"});
    Hero.Kickstart(Skills);
    Hero.GetDamageReceiver().Receive(70, nullptr, {});
    EXPECT_THAT(IdsOf(Skills->GetSkillSelection(1)), ElementsAre("Blades"));
    Give("Blades", 5);

    for (const SkillEntry& loot : Skills->GetSkillSelection(6)) Skills->UpgradeFromLevelUp(*loot.State, 6);

    EXPECT_NEAR(Purse.Held[CurrencyType::Gold], 125, 25);
    EXPECT_FLOAT_EQ(Hero.GetDamageReceiver().Health(), 70);
    EXPECT_THAT(Audio.Heard, ElementsAre("Gold", "Health", "Bomb"));
    EXPECT_THAT(IdsOf(Skills->GetSkillSelection(7)), ElementsAre("Purse", "ShipsBiscuit", "PowderKeg"));
}

TEST_F(SkillRules, ACardWithLootThatNoSkillCanGiveIsNamedOnLoading) {
    Assets::AddFile("Data/Skills/Chest.json", R"({ "$type": "LootSkillData", "Template": "Data/Skills/Purse",
                                                   "LootCollectedData": "@Data/Drops/SeaChest" })");
    Skill("Chest");
    ExpectWarning(R"(Data/Skills/Chest.json: No skill can give "SeaChest")");
}

TEST_F(SkillRules, AStarWithoutAnUpgradeHasNoTextAndNoEffect) {
    Give("HotSoup", 4);
    Skills->UpgradeFromLevelUp(SkillState{.Id = "HotSoup"}, 1);

    EXPECT_FLOAT_EQ(Hero.GetPlayerData().MaxHealth.GetValue(), 145);
    EXPECT_EQ(Skills->LastSelectedSkill, nullptr);
    for (const auto& [id, level] : {std::pair{"HotSoup", 3}, {"Repeater", 0}, {"Blades", 5}})
        EXPECT_EQ(Skill(id).GetDescription(level), "") << id;
}

TEST_F(SkillRules, ASkillWhoseWeaponIsMissingCanStillBeChosen) {
    As<WeaponSkillData>(&Skill("Blades"))->WeaponData = nullptr;

    Choose("Blades", 1);

    EXPECT_EQ(Skills->StarLevelOf("Blades"), 1);
    EXPECT_THAT(Carried(), IsEmpty());

    Give("Foghorn");
    Give("Breakers");
    As<EvolutionSkillData>(&Skill("SpringTide"))->WeaponData = nullptr;
    Choose("SpringTide", 9);
    EXPECT_THAT(Carried(), ElementsAre("Foghorn", "Breakers"));
}

TEST_F(SkillRules, OnlyALateStarOfAPassiveRenewsTheSpinners) {
    Stats::SingleTag spinner, amount;
    spinner.SetName("W-Spinner");
    amount.SetName("A-Amount");
    const Stats::StatModifier more{.SingleTags = {&spinner, &amount}};
    Skill("WideWick").StarUpgrades.assign(5, {{more, more}});
    int renewals = 0;
    Global<SkillSignals>().OnUltimateSpinnerUpdate.Subscribe([&] { ++renewals; });

    Give("WideWick", 4);
    EXPECT_EQ(renewals, 0);
    Give("WideWick");
    EXPECT_EQ(renewals, 1);
}

TEST_F(SkillRules, TheBooksNameEachChoiceAndEveryWeaponThatWasCarried) {
    auto& books = Hero.GetObject().AddComponent<Veskar::Game::Services::Analytics::DamageTrackingController>();
    auto& level = Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath);
    Give("Repeater");
    Hero.Kickstart(Skills);

    for (const char* id : {"Blades", "Blades", "Maelstrom"}) {
        level.Add(1);
        Choose(id, level.Value);
    }

    EXPECT_THAT(books.GetLevelTelemetryAsCsv(), testing::HasSubstr("Skill Selected,Blades,Blades,Maelstrom\n"));
    EXPECT_EQ(books.GetSkillTelemetryAsDictionary()["Blades"], 2);
    EXPECT_EQ(books.GetWeaponsDamageTelemetryAsText(), "Repeater = 0\nBlades = 0\nMaelstrom = 0\n");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
