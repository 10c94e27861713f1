#include <map>

#include "engine/base/OrderedMap.h"
#include "engine/json/Json.h"
#include "tests/support/Damage.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

enum class Rarity { Common = 1, Rare = 2 };
ORVANE_ENUM(Rarity, Common, Rare)

struct Gear {
    int Level = 1;
    Rarity Grade = Rarity::Common;
    ORVANE_MEMBERS(Gear, (), Level, Grade)
};

struct Stamped {
    DateTime At;
    ORVANE_MEMBERS(Stamped, (), At)
};

struct Save : Stamped {
    std::string Name = "Ada";
    std::optional<float> Best;
    std::shared_ptr<Gear> Worn;
    std::vector<Gear> Bag;
    OrderedMap<std::string, int> Coins;
    std::map<Rarity, TimeSpan> Waits;
    JsonValue Extra;
    ORVANE_MEMBERS(Save, (Stamped), Name, Best, Worn, Bag, Coins, Waits, Extra)
};

const std::string k_save =
    R"({"Name":"Bo","Best":5.0,"Worn":{"Level":3,"Grade":2},"Bag":[{"Level":1,"Grade":1}],"Coins":{"Z":1,"a":2},)"
    R"("Waits":{"Rare":"1.12:00:00"},"Extra":{"any":[1.50]},"At":"2024-03-01T12:00:00.25Z"})";

template <class T>
void ExpectForm(const T& value, const std::string& json) {
    EXPECT_EQ(ToJson(value), json);
    EXPECT_TRUE(DeepEquals(FromJson<T>(json).value(), value)) << json;
}

template <class T>
void ExpectMismatches(std::initializer_list<const char*> values) {
    for (const std::string value : values) {
        EXPECT_THROW(static_cast<void>(FromJson<std::vector<T>>("[" + value + "]")), JsonMismatchError) << value;
    }
}

TEST(Json, ALongTextKeepsItsEscapesWhereverTheyFall) {
    std::string text;
    for (int length = 0; length < 600; ++length) {
        text.insert(0, 1, 'a');
        const JsonValue value(text + "\x01\"\\\n\x1f" + text);
        ASSERT_EQ(value.ToJson(), '"' + text + R"(\u0001\"\\\n\u001f)" + text + '"');
    }
}

TEST(Json, ARecordComesBackAsItWent) {
    EXPECT_EQ(ToJson(FromJson<Save>(k_save).value()), k_save);
    EXPECT_EQ(
        ToJson(Save()),
        R"({"Name":"Ada","Best":null,"Worn":null,"Bag":[],"Coins":{},"Waits":{},"Extra":null,"At":"0001-01-01T00:00:00"})");
}

TEST(Json, PlainValuesHaveTheirForms) {
    ExpectForm(0.1f, "0.1");
    ExpectForm(1 / 3.f, "0.33333334");
    ExpectForm(16'777'216.f, "16777216.0");
    ExpectForm(-5.f, "-5.0");
    ExpectForm(1e16, "1E+16");
    ExpectForm(1e-5f, "1E-05");
    ExpectForm(std::numeric_limits<float>::max(), "3.4028235E+38");
    ExpectForm(std::numeric_limits<float>::denorm_min(), "1E-45");
    ExpectForm(std::numeric_limits<double>::max(), "1.7976931348623157E+308");
    ExpectForm(std::numeric_limits<float>::quiet_NaN(), "\"NaN\"");
    ExpectForm(-std::numeric_limits<double>::infinity(), "\"-Infinity\"");
    ExpectForm(std::numeric_limits<std::uint64_t>::max(), "18446744073709551615");
    ExpectForm(std::numeric_limits<std::int64_t>::min(), "-9223372036854775808");
    ExpectForm(std::string("\"\\\n\x01/ä"), R"("\"\\\n\u0001/ä")");
    ExpectForm(TimeSpan::FromSeconds(-1), "\"-00:00:01\"");
    ExpectForm(Vector3{1, 2.5f, 0}, "[1.0,2.5,0.0]");
    ExpectForm(Colour::FromRgb(0xFF8000), "\"#FF8000\"");
    ExpectForm(Colour{0.1f, 0, 0, 1}, "[0.1,0.0,0.0,1.0]");
    ExpectForm(std::map<int, bool>{{-3, true}}, R"({"-3":true})");
}

TEST(Json, ReadingIsLenientWhereNothingIsLost) {
    const Gear gear =
        FromJson<Gear>(R"({"LEVEL": 2, /* later wins */ "level": "7", "Other": {"Level": 9}, "Grade": "rare"})")
            .value();
    EXPECT_EQ(gear.Level, 7);
    EXPECT_EQ(gear.Grade, Rarity::Rare);
    EXPECT_EQ(FromJson<int>("5.0"), 5);
    EXPECT_EQ(FromJson<Rarity>("\"Common, Rare\""), Rarity{3});

    for (const char* nothing : {"", " \n", "null", "// only this"}) EXPECT_FALSE(FromJson<Gear>(nothing)) << nothing;
}

TEST(Json, WhatDoesNotFitFailsTheRead) {
    ExpectMismatches<int>(
        {"2147483648", "-2147483649", "1.5", "null", "true", "\"7a\"", "\"\"", "[]", "1e300", "\"NaN\""});
    ExpectMismatches<std::uint8_t>({"256", "-1"});
    ExpectMismatches<std::uint64_t>({"-1", "18446744073709551616"});
    ExpectMismatches<std::int64_t>({"9223372036854775808"});
    ExpectMismatches<float>({"1e39", "null", "{}"});
    ExpectMismatches<bool>({"1", "null"});
    ExpectMismatches<std::string>({"1", "{}"});
    ExpectMismatches<Rarity>({"\"Epic\"", "null", "\"\""});
    ExpectMismatches<Vector3>({"[1,2]", "[1,2,3,4]", "1"});
    ExpectMismatches<Save>(
        {"[]", R"({"Bag":{}})", R"({"Coins":[]})", R"({"At":"soon"})", R"({"Waits":{"Epic":"0:01"}})"});
}

TEST(Json, AMismatchNamesPlaceAndPathButNotTheContent) {
    EXPECT_THAT([] { return FromJson<Save>("{\"Bag\": [{},\n{\"Grade\": \"hunter2\"}]}"); },
                testing::ThrowsMessage<JsonMismatchError>("expected a member of Rarity (path 'Bag[1].Grade', line 2)"));
}

TEST(Json, PopulatingChangesOnlyWhatTheTextNames) {
    Save save = FromJson<Save>(k_save).value();
    const Gear* worn = save.Worn.get();

    PopulateFromJson(R"({"Worn": {"Level": 4}, "Bag": [{"Level": 8}], "Coins": {"a": 5, "b": 6}, "Best": null})", save);

    EXPECT_EQ(save.Name, "Bo");
    EXPECT_EQ(save.Worn.get(), worn);
    EXPECT_EQ(ToJson(*worn), R"({"Level":4,"Grade":2})");
    EXPECT_EQ(ToJson(save.Bag), R"([{"Level":8,"Grade":1}])");
    EXPECT_EQ(ToJson(save.Coins), R"({"Z":1,"a":5,"b":6})");
    EXPECT_EQ(save.Best, std::nullopt);
}

TEST(Json, DamagedTextsEndInAValueOrAnError) {
    int read = 0, malformed = 0, mismatched = 0;
    for (unsigned seed = 0; seed < 20'000; ++seed) {
        std::optional<Save> save;
        try {
            save = FromJson<Save>(Damaged(k_save, seed));
        } catch (const JsonSyntaxError&) {
            ++malformed;
        } catch (const JsonMismatchError&) {
            ++mismatched;
        }
        if (!save) continue;
        ++read;
        ASSERT_TRUE(DeepEquals(FromJson<Save>(ToJson(*save)).value(), *save)) << Damaged(k_save, seed);
    }
    EXPECT_GT(std::min({read, malformed, mismatched}), 1000);
}

}  // namespace
}  // namespace Veskar
