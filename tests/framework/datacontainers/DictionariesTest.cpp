/*
 * Sends the serialisable containers through JSON and compares what arrives. One helper reads the
 * same text into either family of dictionaries, already holding an entry, so a single table can
 * show how the two differ on odd input. The second test starts from filled containers and takes
 * them through Store, ToJson and FromJson.
 */
#include <gmock/gmock.h>

#include "engine/json/Json.h"
#include "engine/reflect/Objects.h"
#include "framework/datacontainers/Dictionaries.h"
#include "framework/datacontainers/SerialisableHashSet.h"

namespace Veskar::Framework::DataContainers {
namespace {

// The spelling of the base, with z or with s, is what picks the forgiving or the strict family.
struct Lenient : SerializableDictionary<std::string, int> {};
struct Strict : SerialisableDictionary<std::string, int> {};

/// What a dictionary that held "old" holds after reading, and the failure if there was one.
template <class Dictionary>
std::string AfterReading(std::string_view json) {
    Dictionary dictionary;
    dictionary["old"] = 0;
    try {
        PopulateFromJson(json, dictionary);
        return ToJson(dictionary);
    } catch (const Error& failure) {
        // Content comes before the failure, so the table also shows what a refused read leaves
        // behind: three keys with two values empty the strict dictionary, whereas the lenient one
        // keeps "old".
        return ToJson(dictionary) + ' ' + failure.what();
    }
}

TEST(Dictionaries, OneFamilyForgivesWhatTheOtherRefuses) {
    const std::array<const char*, 3> cases[] = {
        {R"({"a": 1})", R"({"old":0,"a":1})", R"({"old":0,"a":1})"},
        {R"({"m_keys": ["b", "a"], "m_values": [1, 2]})", R"({"b":1,"a":2})", R"({"b":1,"a":2})"},
        {R"({"m_keys": ["a", "b", "c"], "m_values": [1, 2]})", R"({"old":0})", "{} there are 3 keys and 2 values"},
        {R"({"m_keys": []})", R"({"old":0})", "{}"},
        {R"({"m_keys": ["a", "b", "a"], "m_values": [1, 2, 3]})", R"({"a":3,"b":2})", R"({"a":1,"b":2} The key)"},
    };
    for (const auto& [json, lenient, strict] : cases) {
        EXPECT_EQ(AfterReading<Lenient>(json), lenient);
        // Matching the start leaves the rest of a message open, as in the row that ends at "The
        // key".
        EXPECT_THAT(AfterReading<Strict>(json), testing::StartsWith(strict));
    }
}

TEST(Dictionaries, StoreThenLoadGivesTheSameContent) {
    struct Storage : SerializableDictionaryStorage<std::vector<int>> {};
    using Waves = SerializableDictionary<int, std::vector<int>, Storage>;
    // Key 2 stands before 1 to show that the stored order is that of insertion, not of the keys.
    const Waves waves{{2, {5, 6}}, {1, {}}};
    const std::string json = ToJson(waves.Store());
    EXPECT_EQ(json, R"({"m_keys":[2,1],"m_values":[{"data":[5,6]},{"data":[]}]})");
    EXPECT_EQ(FromJson<Waves>(json).value(), waves);
    EXPECT_EQ(DeepCopy(waves), waves);

    const SerialisableDictionaryStringString names{{"b", "Brute"}, {"a", "Archer"}};
    EXPECT_EQ(FromJson<SerialisableDictionaryStringString>(ToJson(names.Store())).value(), names);

    using Set = SerialisableHashSet<int>;
    const Set set = FromJson<Set>("[1, 2, 1]").value();
    EXPECT_THAT(set, testing::UnorderedElementsAre(1, 2));
    EXPECT_EQ(FromJson<Set>(ToJson(set.Store())).value(), set);
}

}  // namespace
}  // namespace Veskar::Framework::DataContainers
