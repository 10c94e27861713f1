/*
 * Puts the converters for colours, vectors, spans, enum lists and curves through reading and
 * writing. Every member of the test type is optional and nulls are omitted, so a case can name one
 * member and compare the whole text. What can be read is wider than what is written, and a second
 * table lists what is refused, with a part of the message.
 */
#include <gmock/gmock.h>

#include "engine/animation/Curve.h"
#include "engine/base/Format.h"
#include "framework/serialisation/jsonconverters/JsonConverters.h"

namespace Veskar::Framework::Serialisation::JsonConverters {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// Ice has the value 1, which is why a number can stand for it in the cases below.
enum class Element { Fire, Ice };
ORVANE_ENUM(Element, Fire, Ice)

struct Spell {
    std::optional<Colour> tint;
    std::optional<Vector2> size;
    std::optional<Vector3> at;
    std::optional<std::vector<Vector2>> outline;
    std::optional<std::vector<Vector3>> path;
    std::optional<TimeSpan> lasts;
    std::optional<std::vector<Element>> elements;
    std::optional<Curve> fade;
    ORVANE_MEMBERS(Spell, (), tint, size, at, outline, path, lasts, elements, fade)
};

JsonSettings Settings() {
    return {.OmitNulls = true,
            .Converters = {ConverterOf<ColorConverter>(), ConverterOf<Vector2Converter>(),
                           ConverterOf<Vector3Converter>(), ConverterOf<Vector2ArrayConverter>(),
                           ConverterOf<Vector3ArrayConverter>(), ConverterOf<TimeSpanConverter>(),
                           ConverterOf<StringArrayToEnumConverter<Element>>(), ConverterOf<AnimationCurveConverter>()}};
}

Spell Read(const std::string& members) {
    // Adds the braces, so that a case consists of bare members.
    return FromJson<Spell>('{' + members + '}', Settings()).value();
}

TEST(JsonConverters, ReadLooselyAndWriteOneForm) {
    // For colours the opening five characters may differ and a fifth number is dropped. Single
    // vectors keep their digits, while those in arrays are rounded to two places: 0.126 becomes
    // 0.13. In a span object the later "Minutes" replaces the earlier, and 90 carries over into an
    // hour. As text, a lone number means days and "1:30" means hours and minutes. Element names
    // ignore case, and 7, which has no name, stays a number. Where an array is expected, another
    // kind of value gives an empty one.
    const std::pair<std::string, std::string> cases[] = {
        {R"~("tint":"RGBA(0.1, 0.2, 0.33333334, 1)")~", R"~("tint":"RGBA(0.1, 0.2, 0.33333334, 1)")~"},
        {R"~("tint":"XXXXX 1 ,2,+3,4,5)")~", R"~("tint":"RGBA(1, 2, 3, 4)")~"},
        {R"~("size":"[1.50,-2]")~", R"~("size":"(1.5, -2)")~"},
        {R"~("at":"(0.00001, NaN, -Infinity)")~", R"~("at":"(1E-05, NaN, -Infinity)")~"},
        {R"~("outline":["(1.5, -2)"])~", R"~("outline":["(1.50, -2.00)"])~"},
        {R"~("path":["(0.126, 0, 10)"])~", R"~("path":["(0.13, 0.00, 10.00)"])~"},
        {R"("path":5)", R"("path":[])"},
        {R"("lasts":{"Days":1,"Hours":2,"Minutes":3,"Seconds":4})", R"("lasts":"1.02:03:04")"},
        {R"("lasts":{"Minutes":1,"Minutes":90})", R"("lasts":"01:30:00")"},
        {R"("lasts":{})", R"("lasts":"00:00:00")"},
        {R"("lasts":" -5 ")", R"("lasts":"-5.00:00:00")"},
        {R"("lasts":"1:30")", R"("lasts":"01:30:00")"},
        {R"("lasts":"-00:10:00.5")", R"("lasts":"-00:10:00.5000000")"},
        {R"("elements":["Fire","ice",1,7])", R"("elements":["Fire","Ice","Ice",7])"},
        {R"("elements":{"a":[]})", R"("elements":[])"},
    };
    for (const auto& [read, written] : cases) EXPECT_EQ(ToJson(Read(read), Settings()), '{' + written + '}');
}

TEST(JsonConverters, RefuseWhatIsNotOfTheirForm) {
    // An array must hold the right kind of elements, even though a value that is no array at all
    // is let through as empty. An hour of 24 is out of range, not a day. "Weeks" fails by its name
    // before its value is looked at. A bare 90 is neither a text nor an object.
    const std::pair<std::string, std::string> cases[] = {
        {R"("tint":"RGBA(")", "Expected 4 numbers"},
        {R"~("tint":"RGBA(1, 2, 3)")~", "Expected 4 numbers"},
        {R"~("size":"(1, wide)")~", "Expected 2 numbers"},
        {R"("at":[1, 2, 3])", "expected a text"},
        {R"~("path":["(1, 2, 3)", 4])~", "expected a text"},
        {R"("lasts":"24:00")", "Expected a span"},
        {R"("lasts":"")", "Expected a span"},
        {R"("lasts":90)", "Expected StartObject"},
        {R"("lasts":{"Weeks":"two"})", "Unknown time span unit: Weeks"},
        {R"("lasts":{"Days":1.5})", "Expected Integer"},
        {R"("elements":["Mud"])", "expected a member of Element"},
        {R"("elements":[null])", "expected a text"},
    };
    for (const auto& row : cases) EXPECT_THAT([&] { Read(row.first); }, ThrowsMessage<Error>(HasSubstr(row.second)));
}

TEST(AnimationCurveConverter, IsIndentedEvenInCompactJsonAndReadsBack) {
    // The first key sets all its fields to values that differ from one another, so two fields
    // swapped in reading or writing would show.
    const Curve curve{{{0, 1, 2, 3, 0.25f, 0.5f, 7, WeightedMode::Both}, {1, 4}}, WrapMode::Loop, WrapMode::PingPong};
    const std::string json = ToJson(Spell{.fade = curve}, Settings());
    // The curve is laid out as if it stood alone, with its indentation starting from zero inside
    // the compact object.
    EXPECT_THAT(json, testing::StartsWith("{\"fade\":{\n  \"keys\": [\n    {\n      \"time\": 0.0,"));
    EXPECT_THAT(json, testing::EndsWith("\"preWrapMode\": 1,\n  \"postWrapMode\": 2\n}}"));
    EXPECT_EQ(FromJson<Spell>(json, Settings())->fade, curve);
}

TEST(AnimationCurveConverter, ReadsExactlyItsOwnObjectInAnyOrder) {
    // The second round puts a wrap mode and an unknown member ahead of the keys, and must give the
    // same result.
    for (const std::string opening : {"", R"("postWrapMode": 1, "length": 2,)"}) {
        const Spell spell = Read(R"("fade": {)" + opening + R"(
            "keys": [{"time": 0, "value": 3, "inTangent": 2}, {"time": 1, "inTangent": null}]}, "lasts": "2")");
        // The second key names no value and comes out with the 3 of the key before it, while its
        // null tangent becomes 0 and not the earlier 2.
        EXPECT_EQ(spell.fade->Keys, (std::vector<CurveKey>{{0, 3, 2}, {1, 3, 0}}));
        // The member after the curve is still read, so the converter stopped exactly at the end of
        // its own object.
        EXPECT_EQ(spell.lasts, TimeSpan::FromDays(2));
    }
}

}  // namespace
}  // namespace Veskar::Framework::Serialisation::JsonConverters
