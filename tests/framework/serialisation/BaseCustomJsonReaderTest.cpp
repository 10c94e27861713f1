/*
 * Shows which members a custom reader is handed as it walks through JSON, above all when it leaves
 * a value unread. The reader under test adds each name to a text, so the text is the path taken.
 * Reading goes wrong quietly here: a value left alone changes what is visited next.
 */
#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "framework/serialisation/BaseCustomJsonReader.h"

namespace Veskar::Framework::Serialisation::CustomReader {
namespace {

/// Notes every name that it is given. It takes the values of "a", "list" and "inner", and leaves all others.
class NameReader : BaseCustomJsonReader<std::string> {
public:
    std::string NamesIn(std::string_view json) {
        return Read<std::string>(json, [this](auto&&... member) { ReadProperty(member...); });
    }

private:
    void ReadProperty(JsonReader& reader, std::string_view name, std::string& names) override {
        const auto readMember = [this](auto&&... member) { ReadProperty(member...); };
        // Noted before the value is touched, so members inside it come later in the text.
        names += name;
        if (name == "a") reader.Read();
        if (name == "inner") Read<std::string>(reader, names, readMember);
        if (name != "list") return;

        std::vector<std::string> elements;
        // Each element begins as "+", which makes an empty object visible in the result.
        ReadCollection<std::string>(
            reader, elements, [] { return std::string("+"); }, readMember);
        names += Format("[{0}]", Join(elements, ""));
    }
};

TEST(BaseCustomJsonReader, WalksWithoutCountingDepth) {
    // "b" is left unread in the second row, so its inner "c" is taken for a member, and the end of
    // that object ends the walk before "d". An unread null ends it too. Values that are read, such
    // as "inner", let the walk go on. A list takes its objects and passes over 5 and null, and
    // anything but an array gives an empty list.
    const std::pair<const char*, const char*> cases[] = {
        {"{}", ""},
        {R"({"a": 1, "b": {"c": 2}, "d": 3})", "abc"},
        {R"({"b": null, "c": 2})", "b"},
        {R"({"inner": null, "c": 2})", "innerc"},
        {R"({"inner": {"b": 1}, "c": 2})", "innerbc"},
        {R"({"list": [{"a": 1}, 5, null, {}], "c": 2})", "list[+a+]c"},
        {R"({"list": null, "c": [{"d": 1}]})", "list[]cd"},
        {R"({"list": {"b": 1}, "c": 2})", "list[]c"},
    };
    for (const auto& [json, names] : cases) EXPECT_EQ(NameReader().NamesIn(json), names) << json;
}

}  // namespace
}  // namespace Veskar::Framework::Serialisation::CustomReader
