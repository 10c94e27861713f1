#include <cmath>

#include "engine/json/Json.h"
#include "tests/services/account/TestAccount.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Account {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

struct Accounts : testing::Test {
    TestWorld World;
    TestAccountService Service;
    TestAccount<> Account{Service};
    std::string Json;
};

TEST(BufferedDictionary, WritesOnlyWhatIsCommittedButShowsAll) {
    BufferedDictionary<int> ints;
    std::vector<int> heard;
    ints.ValueChangedEvent.Subscribe([&](const std::string& key, int) { heard.push_back(*ints.TryGetValue(key)); });

    ints.Set("Wins", 3);
    ints.Set("Wins", 3);
    EXPECT_EQ(ToJson(ints), R"({"m_data":{}})");
    ints.PrepareForSave();
    EXPECT_EQ(ToJson(ints), R"({"m_data":{"Wins":3}})");
    EXPECT_THAT(heard, ElementsAre(3, 3));

    ints.Set("Wins", 5);
    EXPECT_EQ(ints.TryRemove("Wins"), 5);
    EXPECT_EQ(ints.TryRemove("Wins"), 3);
    EXPECT_EQ(ints.TryRemove("Wins"), std::nullopt);
    EXPECT_EQ(ToJson(ints), R"({"m_data":{}})");
}

TEST(BufferedSet, ChangesCancelEachOtherUntilTheCommit) {
    auto tags = *FromJson<AccountBufferedSet<std::string>>(R"({"m_set":["kept","dropped"]})");
    tags.Remove("kept");
    tags.Add("kept");
    tags.Set("dropped", false);
    tags.Set("fleeting", true);
    tags.Set("fleeting", false);
    tags.Add("new");

    EXPECT_FALSE(tags.Contains("dropped"));
    EXPECT_TRUE(tags.Contains("new"));
    EXPECT_THAT(tags.GetValues(), UnorderedElementsAre("kept", "new"));
    EXPECT_THAT(FromJson<BufferedSet<std::string>>(ToJson(tags))->GetValues(), UnorderedElementsAre("kept", "dropped"));
    tags.PrepareForSave();
    EXPECT_THAT(FromJson<BufferedSet<std::string>>(ToJson(tags))->GetValues(), UnorderedElementsAre("kept", "new"));
}

TEST_F(Accounts, TheStoredFormHoldsEverySectionAndReadsBack) {
    Account.Ints().Set("k", -7);
    Account.Floats().Set("k", 5);
    Account.Strings().Set("k", "Å\"");
    Account.Bools().Set("k", true);
    Account.Dates().Set("k", DateTime::Utc(2024, 3, 1, 12));
    Account.Durations().Set("k", TimeSpan::FromHours(-36));
    Account.Tags().Add("k");
    const std::string stored = R"({"Ints":{"m_data":{"k":-7}},"Floats":{"m_data":{"k":5.0}},)"
                               R"("Strings":{"m_data":{"k":"Å\""}},"Bools":{"m_data":{"k":true}},)"
                               R"("Dates":{"m_data":{"k":"2024-03-01T12:00:00Z"}},)"
                               R"("Durations":{"m_data":{"k":"-1.12:00:00"}},"Tags":{"m_set":["k"]}})";
    ASSERT_TRUE(Account.TrySerialize(Json));
    EXPECT_EQ(Json, stored);

    TestAccount<> other(Service);
    other.Ints().Set("Earlier", 1);
    ASSERT_TRUE(other.TryDeserialize(stored));
    ASSERT_TRUE(other.TrySerialize(Json));
    EXPECT_EQ(Json, stored);
    EXPECT_EQ(other.Links, 1);
}

TEST_F(Accounts, ReadingForgivesNullsStrangersAndRepeats) {
    ASSERT_TRUE(Account.TryDeserialize(R"({"Ints":{"m_data":{"k":1,"k":2},"x":0},"Floats":{"m_data":{"k":"NaN"}},
        "Strings":{"m_data":{"k":null}},"Bools":null,"Tags":{"m_set":null},"Stranger":[]})"));
    EXPECT_EQ(Account.Ints().TryGetValue("k"), 2);
    EXPECT_TRUE(std::isnan(Account.Floats().GetValueOrDefault("k")));
    EXPECT_EQ(Account.Strings().TryGetValue("k"), "");
}

TEST_F(Accounts, ATextThatGivesNoRecordLeavesThePresentOne) {
    World.AllowAnyLog();
    Account.Ints().Set("Wins", 4);
    for (const char* text : {"", "null", R"({"Ints":{)", R"({"Ints":{"m_data":{"Wins":1,"Big":2147483648}}})"}) {
        EXPECT_FALSE(Account.TryDeserialize(text)) << text;
    }
    EXPECT_EQ(Account.Ints().TryGetValue("Wins"), 4);
    EXPECT_EQ(Account.Links, 0);
    EXPECT_EQ(World.Entries().size(), 2u);
}

struct Moody : BaseData {
    static void Describe(RulesOf<Moody>& rules) {
        rules.Computed("Mood", [](const Moody& record) { return record.Mood(); });
    }
    std::function<int()> Mood;
    ORVANE_MEMBERS(Moody, (BaseData))
};

TEST_F(Accounts, AFailedWriteIsAFailureAndDoesNotBlockReading) {
    TestAccount<Moody> account(Service);
    account.Data()->Mood = [&]() -> int {
        EXPECT_FALSE(account.TryDeserialize("{}"));
        throw Error("no mood");
    };
    World.ExpectError("no mood");

    EXPECT_FALSE(account.TrySerialize(Json));
    EXPECT_TRUE(account.TryDeserialize("{}"));
}

TEST_F(Accounts, ASaveIsToldByTheAccountAroundTheService) {
    std::vector<std::string> heard;
    TimeSpan took;
    Account.StartingSave.Subscribe([&] { heard.push_back("account starts"); });
    Service.StartingSave.Subscribe([&] { heard.push_back("service starts"); });
    Service.SaveCompleted.Subscribe([&] { heard.push_back("service done"); });
    Account.SaveCompleted.Subscribe([&](TimeSpan span) { heard.push_back("account done"), took = span; });

    Task<bool> save = Account.RequestSave();
    World.Run(2);
    Service.Outcome.Succeed(true);

    EXPECT_TRUE(save.Result());
    EXPECT_THAT(heard, ElementsAre("account starts", "service starts", "service done", "account done"));
    EXPECT_NEAR(took.TotalSeconds(), 2, 0.05);
}

TEST_F(Accounts, EveryActiveAccountIsToldButNotNone) {
    int heard = 0;
    Service.ActiveGameAccountChanged.Subscribe([&] { ++heard; });
    const auto account = std::make_shared<TestAccount<>>(Service);
    Service.SetActiveAccount(account);
    Service.SetActiveAccount(account);
    Service.SetActiveAccount(nullptr);
    EXPECT_EQ(heard, 2);
}

}  // namespace
}  // namespace Veskar::Framework::Account
