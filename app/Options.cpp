#include "app/Options.h"

#include <algorithm>

#include "app/OptionTables.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Veskar::App {
namespace {

constexpr int k_helpColumn = 26;

const OptionRow& RowOf(std::span<const OptionRow> rows, std::string_view name, const char* kind) {
    const auto row = std::ranges::find_if(rows, [&](const OptionRow& it) { return name == it.Name; });
    if (row == rows.end()) throw OptionError(Format("Unknown {0} \"{1}\"; --help lists them", kind, name));
    return *row;
}

void Apply(const OptionRow& row, const std::string& shownName, const std::string& value, Options& options) {
    if (*row.Form && value.empty()) throw OptionError(Format("{0} needs a value: {1}", shownName, row.Form));
    try {
        row.Apply(options, value);
    } catch (const BadValue& bad) {
        throw OptionError(Format("{0}: expected {1}, not \"{2}\"", shownName, bad.Expected, value));
    }
}

void ApplySetting(const std::string& assignment, Options& options) {
    if (assignment.empty()) throw OptionError("--set needs a value: NAME=VALUE");
    const auto [name, value] = SplitOnce(assignment, '=');
    Apply(RowOf(SettingRows(), name, "setting"), Format("--set {0}", name), std::string(value), options);
}

std::string Describe(std::span<const OptionRow> rows, const char* separator) {
    std::string text;
    for (const OptionRow& row : rows)
        text += "  " + PadRight(std::string(row.Name) + separator + row.Form, k_helpColumn) + row.Meaning + "\n";
    return text;
}

}  // namespace

Options ParseOptions(const std::vector<std::string>& words) {
    Options options;
    for (size_t next = 0; next < words.size();) {
        const auto takeValue = [&] {
            return next < words.size() && !words[next].starts_with("--") ? words[next++] : std::string();
        };
        const std::string word = words[next] == "-h" ? "--help" : words[next];
        ++next;
        if (!word.starts_with("--")) {
            options.StandIns.Arguments.push_back(word);
        } else if (word == "--set") {
            ApplySetting(takeValue(), options);
        } else {
            const OptionRow& row = RowOf(OptionRows(), word, "option");
            Apply(row, word, *row.Form ? takeValue() : "", options);
        }
    }
    if (options.SecondsBetweenPictures && options.PicturesFolder.empty())
        throw OptionError("--every needs --pictures DIR");
    return options;
}

std::string HelpText() {
    return "Usage: ./play [OPTION]... [WORD]...\n"
           "Plays Mirel. Words that do not begin with -- are left to the game.\n\n" +
           Describe(OptionRows(), " ") + "\nWith --set NAME=VALUE, once for each:\n" + Describe(SettingRows(), "=") +
           "\n" + Scripting::Script::Help();
}

}  // namespace Veskar::App
