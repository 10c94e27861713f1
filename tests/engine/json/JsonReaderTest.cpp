#include "engine/json/Json.h"
#include "engine/reflect/Enums.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

TEST(JsonReader, TellsEveryTokenWithItsPlace) {
    JsonReader reader(
        "\xEF\xBB\xBF// top\n{\"a\\n\": [1, /* two\nlines */ -2.50e1,\n{\"b\": null}, \"/*\\u00e4\", ], \"c\": true} "
        "//");
    std::vector<std::string> tokens;
    while (reader.Read()) {
        tokens.push_back(std::to_string(reader.Line()) + " " + EnumName(reader.Token()) + " " +
                         std::string(reader.Text()));
        if (reader.Token() == JsonToken::Null) EXPECT_EQ(reader.Path(), "a\n[2].b");
    }
    EXPECT_THAT(tokens,
                testing::ElementsAre("1 Comment // top", "2 StartObject {", "2 PropertyName a\n", "2 StartArray [",
                                     "2 Integer 1", "2 Comment /* two\nlines */", "3 Float -2.50e1", "4 StartObject {",
                                     "4 PropertyName b", "4 Null null", "4 EndObject }", "4 String /*ä", "4 EndArray ]",
                                     "4 PropertyName c", "4 Boolean true", "4 EndObject }", "4 Comment //"));
    EXPECT_FALSE(reader.Read());
}

TEST(JsonReader, LooksAheadAndSkips) {
    JsonReader reader(R"({"Data": {"Type": 1, "x": [ 1 ]}, "Type": "A", "Type": "B"})");
    reader.Next();
    EXPECT_EQ(reader.FindMember("Type")->Text(), "B");
    EXPECT_EQ(reader.FindMember("Data")->RawValue(), R"({"Type": 1, "x": [ 1 ]})");

    reader.Next();
    reader.Skip();
    reader.Next();
    EXPECT_EQ(reader.Text(), "Type");
}

TEST(JsonReader, RefusesWhatIsNotJson) {
    const std::string texts[] = {"{",
                                 "[1 2]",
                                 "{\"a\" 1}",
                                 "{a: 1}",
                                 "[,]",
                                 "1 2",
                                 "1,",
                                 "\"open",
                                 "\"\\x\"",
                                 "tru",
                                 "01",
                                 "-",
                                 "/* open",
                                 "1 /",
                                 "]",
                                 std::string("1\0 2", 4),
                                 std::string(1, '\0'),
                                 std::string(1'000'000, '['),
                                 std::string(65, '[') + std::string(65, ']')};
    for (const std::string& text : texts) EXPECT_THROW(JsonReader{text}, JsonSyntaxError) << text.substr(0, 20);

    EXPECT_THAT([] { JsonReader("{\n  \"password\": hunter2}"); },
                testing::ThrowsMessage<JsonSyntaxError>("Invalid value. (line 2, position 15)"));
}

TEST(JsonWriter, RefusesTokensOutOfPlace) {
    JsonWriter writer;
    writer.StartObject();
    EXPECT_THROW(writer.Write(1), JsonError);
    EXPECT_THROW(writer.EndArray(), JsonError);
    writer.Name("a");
    EXPECT_THROW(writer.EndObject(), JsonError);
    writer.Raw("[ ]");
    EXPECT_THROW(writer.Finish(), JsonError);
    writer.EndObject();
    EXPECT_EQ(writer.Finish(), R"({"a":[ ]})");
}

TEST(JsonValue, KeepsAnyJsonAsItCame) {
    const JsonValue value =
        JsonValue::Parse(R"({"z": 1.50, "a": [true, null, "7", {}], "z": 123456789012345678901234})");

    EXPECT_EQ(value.ToJson(), R"({"z":123456789012345678901234,"a":[true,null,"7",{}]})");
    EXPECT_EQ(value["a"].Elements()[2].AsInteger(), 7);
    EXPECT_TRUE(value["missing"]["deeper"].IsNull());
    EXPECT_EQ(JsonValue::Object({{"a", JsonValue::Array({1, 2.f})}, {"b", JsonValue::Object()}}).ToJson(true),
              "{\n  \"a\": [\n    1,\n    2.0\n  ],\n  \"b\": {}\n}");
}

}  // namespace
}  // namespace Veskar
