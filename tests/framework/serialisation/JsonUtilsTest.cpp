/*
 * Covers the helpers around JSON: writing compact or indented text, reading from texts and parsed
 * values, the naming with hyphens, failed writes, and the extensions that step through a reader. A
 * small type with a number and an optional text serves most of the tests.
 */
#include "framework/serialisation/HyphenatedNamingStrategy.h"
#include "framework/serialisation/JsonReaderExtensions.h"
#include "framework/serialisation/JsonUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Serialisation {
namespace {

using Core::Serialisation::HyphenatedNamingStrategy;
using Core::Serialisation::Json;
using testing::HasSubstr;
using testing::ThrowsMessage;

// The optional title shows that an empty member is written as null and not left out.
struct Hero {
    int heroLevel = 1;
    std::optional<std::string> title;
    ORVANE_MEMBERS(Hero, (), heroLevel, title)
};

TEST(Json, IsCompactWhereTheFrameworkIndents) {
    constexpr std::string_view k_compact = R"({"heroLevel":1,"title":null})";
    constexpr std::string_view k_indented = "{\n  \"heroLevel\": 1,\n  \"title\": null\n}";
    EXPECT_EQ(Json::Serialize(Hero()), k_compact);
    EXPECT_EQ(Json::Serialize(Hero(), true), k_indented);
    EXPECT_EQ(JsonUtils::ConvertToString(Hero()), k_indented);
    // The last argument wins over the settings, which ask for indented text.
    EXPECT_EQ(JsonUtils::ConvertToString(Hero(), JsonSettings{.Indented = true}, false), k_compact);
}

TEST(Json, ReadsTextsAndValuesAlike) {
    const std::string text = R"({"heroLevel": 7})";
    EXPECT_EQ(Json::Deserialize<Hero>(text)->heroLevel, 7);
    EXPECT_EQ(Json::Deserialize<Hero>(JsonValue::Parse(text))->heroLevel, 7);
    // A value that is itself a text is parsed once more, so JSON wrapped in a string works like
    // the object.
    EXPECT_EQ(Json::Deserialize<Hero>(JsonValue(text))->heroLevel, 7);
    EXPECT_EQ(std::static_pointer_cast<Hero>(JsonUtils::DeserializeObject(TypeOf<Hero>(), text))->heroLevel, 7);
    // The JSON null gives an empty pointer and no error, unlike text that breaks off.
    EXPECT_FALSE(JsonUtils::DeserializeObject(TypeOf<Hero>(), "null"));
    EXPECT_THROW(std::ignore = JsonUtils::Deserialise<Hero>("{"), JsonSyntaxError);

    Hero hero{.title = "Bold"};
    // Changes the members that the JSON names and leaves the rest, so the title stays.
    JsonUtils::Populate(JsonValue::Parse(text), hero);
    EXPECT_EQ(Json::Serialize(hero), R"({"heroLevel":7,"title":"Bold"})");
}

TEST(Json, HyphenatesEveryCapital) {
    // A hyphen goes before each capital, even the first one and those in a row. Underscores and
    // lower-case letters stay as they are.
    const std::pair<const char*, const char*> cases[] = {
        {"PlayerId", "-player-id"}, {"XYZ", "-x-y-z"}, {"already-lower", "already-lower"}, {"m_itemId", "m_item-id"}};
    for (const auto& [name, resolved] : cases) EXPECT_EQ(HyphenatedNamingStrategy::ResolvePropertyName(name), resolved);
}

TEST(JsonUtils, AFailedWriteIsOneErrorAndNoText) {
    TestWorld world;
    world.ExpectError("Orvane.Error: out of ink");
    // Hero has an int member, so writing it reaches this converter and throws when the object has
    // already been begun.
    const auto failing = JsonConverter::For<int>(nullptr, [](JsonWriter&, const int&) { throw Error("out of ink"); });
    // The caller gets an empty text, not the half-written object, and the exception ends in the
    // log.
    EXPECT_EQ(JsonUtils::ConvertToString(Hero(), std::vector{failing}), "");
    EXPECT_EQ(world.CountLogged("out of ink"), 1);
}

TEST(JsonReaderExtensions, IntegersMustFit32Bits) {
    const auto read = [](const char* json) {
        JsonReader reader(json);
        return JsonReaderExtensions::ReadInteger(reader);
    };
    // The largest 32-bit value, behind two comments that are passed over. One more, or one below
    // the smallest, throws instead of wrapping round.
    EXPECT_EQ(read("/* a */ /* b */ 2147483647"), 2147483647);
    EXPECT_THROW(read("2147483648"), std::overflow_error);
    EXPECT_THROW(read("-2147483649"), std::overflow_error);
    EXPECT_THAT([&] { read(R"("7")"); }, ThrowsMessage<JsonError>(HasSubstr("Expected Integer")));
}

TEST(JsonReaderExtensions, WalksMembersButNotComments) {
    JsonReader reader(R"([{"a": "x"}, {/* why */ "b": 1}])");
    // The first read stands on the array, the second on its first object, which is where the
    // members can be walked.
    reader.Read();
    reader.Read();
    std::string name;
    ASSERT_TRUE(JsonReaderExtensions::ReadObjectProperty(reader, name));
    EXPECT_EQ(name + JsonReaderExtensions::ReadString(reader), "ax");
    // At the end of the object the name is cleared, so a caller does not see "a" again.
    EXPECT_FALSE(JsonReaderExtensions::ReadObjectProperty(reader, name));
    EXPECT_EQ(name, "");

    // Moves on to the second object, where a comment stands in the place of a member and is
    // refused.
    reader.Read();
    EXPECT_THAT([&] { JsonReaderExtensions::ReadObjectProperty(reader, name); },
                ThrowsMessage<JsonError>(HasSubstr("Expected object member")));
}

}  // namespace
}  // namespace Veskar::Framework::Serialisation
