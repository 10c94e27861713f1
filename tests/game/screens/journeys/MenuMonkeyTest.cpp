// A monkey in the menu, on one phone for several days: 400 presses a seed, and with SOAK=1 5,000 for each of twenty.

#include "engine/base/Format.h"
#include "engine/net/Network.h"
#include "engine/ui/Label.h"
#include "framework/flow/mono/AppMono.h"
#include "game/common/utils/TextFormats.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/screens/widgets/GearItemDisplay.h"
#include "qa/script/Sight.h"
#include "tests/game/screens/journeys/MenuMonkey.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/Belongings.h"
#include "tests/support/shell/Bookkeeper.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

const int k_days = SoakSize(2, 10);
const int k_roundsADay = SoakSize(4, 10);
constexpr int k_pressesARound = 50;

/// Warnings that he has earned: an advert cut short, and two levels in one frame with the means for one.
constexpr std::string_view k_harmless[] = {"completed unsuccessfully", "Unable to Level up Squad Member"};
/// Each time the network goes, one save may be on its way.
constexpr std::string_view k_lostSave = "response is null";

/// What the runs since yesterday have brought, which may be next to nothing. Each day has its own news.
void Earn(GameAccount& account, int day, RandomGenerator& chance) {
    const float luck = chance.Chance(0.3f) ? 0.02f : chance.Value();
    for (const CurrencyType currency : EnumValues<CurrencyType>()) {
        const float most = currency == CurrencyType::Gold ? 30'000 : currency == CurrencyType::Gem ? 600 : 40;
        if (currency != CurrencyType::Empty)
            account.Inventory.SetQuantity(currency, ToInt(luck * chance.Range(0.f, most)),
                                          {CurrencyChangeReason::Debug});
    }

    GearService& gear = *AppService<GearService>();
    const std::vector<GearPieceData*>& kinds = gear.GetGearGlobalData().AllGearPieces->GearPieceData;
    for (int found = 1 + ToInt(luck * 30); found > 0; --found)
        gear.AddGear({GearPiece::Create(*kinds[chance.Index(kinds.size())], GearQualityType::Grey, 1)});

    if (day < 8) account.ArenaAccountProgression.CompleteArena(day);
    if (chance.Chance(0.5f)) account.RateAppAccountState.Reset();
    AppService<RateAppGameService>()->ArenaWon(0);
    for (const FeatureType feature : {FeatureType::Gear, FeatureType::Merge, FeatureType::SquadMeta}) {
        if (chance.Chance(0.6f)) continue;
        account.UnlockedFeaturesState.SetFeatureState(feature, FeatureStatusType::Unlocked);
        account.Bools().Set(Format("{0}_TutorialSeen", feature), false);
    }
    account.RequestSave(true, false);
}

void ExpectShownAsHeld(Launch& game) {
    const Scripting::Sight sight;
    const auto expectCounter = [&](const std::string& name, CurrencyType currency, const std::string& ending = "") {
        const auto labels = sight.Named(name);
        ASSERT_EQ(labels.size(), 1u) << name;
        const int held = game.Account().Inventory.GetQuantity(currency);
        EXPECT_EQ(labels[0]->Text->Text(), Mirel::Utils::NumberExtensions::ToShortNumber(held) + ending) << name;
    };
    expectCounter("CurrencyBar/Gold/Text", CurrencyType::Gold);
    expectCounter("CurrencyBar/Gem/Text", CurrencyType::Gem);
    expectCounter("CurrencyBar/Energy/Text", CurrencyType::Energy, "/30");
    if (game.TopState() != "FSGearScreen") return;

    for (const std::string slot : {"Weapon", "Necklace", "Gloves", "Chest", "Belt", "Shoes"})
        expectCounter("Blueprints/" + slot + "/Amount", ParseEnum<CurrencyType>(slot + "BluePrint").value());
    EXPECT_EQ(Scenes::FindComponents<GearItemDisplay>().size(),
              game.Account().GearAccountInventory.LoadAccountGear().size());
}

void ExpectNoComplaint(const Launch& game, int networkLosses) {
    EXPECT_LE(game.CountLogged(k_lostSave), networkLosses);
    for (const LogEntry& entry : game.Entries()) {
        const auto isTold = [&](std::string_view text) { return entry.Message.find(text) != std::string::npos; };
        if (entry.Level == LogLevel::Log || isTold(k_lostSave) || std::ranges::any_of(k_harmless, isTold)) continue;
        ADD_FAILURE() << entry.Trace;
    }
}

void PlayADay(Launch& game, std::uint64_t seed, Bookkeeper::Tally& tally) {
    Bookkeeper books(game.Account(), tally);
    MenuMonkey monkey(game, seed, [&] { books.CloseFrame(); });
    for (int round = 1; round <= k_roundsADay && !testing::Test::HasFailure(); ++round) {
        monkey.Play(k_pressesARound);
        EXPECT_TRUE(monkey.Settles());
        ExpectShownAsHeld(game);
        if (round % 2 == 0) EXPECT_TRUE(monkey.FindsTheMainMenu());
        EXPECT_FALSE(books.IsRunOwed());
    }
    if (testing::Test::HasFailure()) ADD_FAILURE() << monkey.Trail() << "\n" << Scripting::Sight().Dump();
    ExpectNoComplaint(game, monkey.NetworkLosses());
    for (const std::string& state : game.Path) ++tally[state];
    tally["advert"] += game.CountLogged("Try watching the ad!");
    tally["lesson"] += game.CountLogged("Ending tutorial");
}

class MonkeyInTheMenu : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Seed, MonkeyInTheMenu, testing::Range(0, 20));

TEST_P(MonkeyInTheMenu, GetsWhatHePaysForSeesWhatHeHoldsAndFindsHisWayBack) {
    if (!IsSoaking() && GetParam() >= 3) GTEST_SKIP() << "only with SOAK=1";

    const Phone phone;
    RandomGenerator chance(GetParam());
    Bookkeeper::Tally tally;
    for (int day = 0; day < k_days && !HasFailure(); ++day) {
        SCOPED_TRACE(Format("day {0}", day));
        const TimeSpan morning = TimeSpan::FromDays(2 * day);
        std::vector<std::string> belongings;
        {
            const auto prepare = [&](GameAccount& account) {
                Random::Seed(chance.NextBits());
                if (day % 3 == 1) Screen::SetSize({1280, 720});
                Earn(account, day, chance);
            };
            MenuWorld game(phone, prepare, {.Later = morning});
            game.AllowAnyLog();
            PlayADay(game, chance.NextBits(), tally);
            belongings = BelongingsOf(game.Account());
        }
        Launch evening(phone, {.Later = morning + TimeSpan::FromHours(1), .HasNetwork = false, .HasMenu = true});
        ASSERT_TRUE(evening.RunUntil([] { return Scenes::ActiveName() == MainSceneName; }, 30));
        EXPECT_EQ(BelongingsOf(evening.Account()), belongings);
    }
    for (const auto& [what, count] : tally) RecordProperty(what, count);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
