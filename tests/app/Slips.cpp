/*
 * Makes faulty variants of the shipped data, and for each the settings of a run meant to come
 * across it. The constructor reads the texts and follows the paths they name from each arena,
 * which tells which arena a file belongs to. `Misspelt` and `WithoutSense` then go through the
 * texts and return slips with the whole changed content, and `RunWith` turns one slip into launch
 * settings. All of them share `_texts`, where the keys are paths without extension and an empty
 * text means that the path exists but its content is not looked at.
 */
#include "tests/app/Slips.h"

#include "engine/assets/AssetFiles.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/json/JsonReader.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_skills = "Data/Skills/SkillsConfig";
constexpr const char* k_shortArena = "Data/Arena/AutomationArena/ArenaAutomated1";

// Compares plain prefixes, so the start of a file name serves as well as a folder.
bool IsBelow(std::string_view file, std::initializer_list<std::string_view> folders) {
    return std::ranges::any_of(folders, [file](std::string_view folder) { return file.starts_with(folder); });
}

struct Document {
    // Keeps a reference to the text, which must outlive the document. The step onto the root value
    // is needed because `With` measures from its raw text.
    explicit Document(const std::string& text) : Text(text), Root(text) { Root.Next(); }

    /// `part` is a view into what a reader of this document holds.
    std::string With(std::string_view part, std::string_view instead) const {
        // The reader's views need not point into `Text`, so the place is worked out as a distance.
        // If the root value starts at 1 in `Text` and the part 10 characters into that value, the
        // replacement starts at 11.
        const std::string_view whole = Root.RawValue();
        return std::string(Text).replace(Text.find(whole) + (part.data() - whole.data()), part.size(), instead);
    }

    const std::string& Text;
    JsonReader Root;
};

/// With its name, and with the comma that follows.
std::string_view MemberOf(const JsonReader& value) {
    const char* begin = value.AtName().RawValue().data();
    const char* end = value.RawValue().data() + value.RawValue().size();
    // Looks past spaces for the comma but takes them in only if there is one. The loop ends
    // without a check of the length, since a member is followed by a comma or a closing brace at
    // the latest.
    const char* next = end;
    while (IsSpace(*next)) ++next;
    return {begin, *next == ',' ? next + 1 : end};
}

/// Calls with each member's place in the nearest record that names its class, such as "LoopData.Capacity.Min".
void ForEachMember(JsonReader& reader, std::string record,
                   const std::function<void(const std::string&, const JsonReader&)>& visit) {
    // Elements get the record of their array without an index, so the same member in two elements
    // has the same place.
    if (reader.Token() == JsonToken::StartArray) reader.ForEachElement([&] { ForEachMember(reader, record, visit); });
    if (reader.Token() != JsonToken::StartObject) return;
    // A class name replaces the place so far, and an object without one extends it. `record` is a
    // copy, so the change does not reach the siblings.
    if (const auto type = reader.FindMember("$type")) record = type->Text();
    reader.ForEachMember([&](std::string_view name) {
        // Members named by a reference all count as one place, "@", whatever they refer to.
        const std::string member = Format("{0}.{1}", record, name.starts_with('@') ? "@" : name);
        visit(member, reader);
        ForEachMember(reader, member, visit);
    });
}

}  // namespace

Slips::Slips() {
    const auto folder = OpenAssetFolder(Device::ShippedFolder());
    for (const std::string& file : folder->List("", Subfolders::Enter)) {
        // The entry is made even for files that are not read, so that their paths are known when a
        // text names them.
        std::string& text = _texts[std::string(WithoutExtension(file))];
        // Task lists are plain texts.
        if (file.ends_with(".json") && !file.starts_with("Autoplay/")) text = *folder->Read(file);
    }
    // Needs the finished map, because `LeadTo` recognises a path by its being a key there.
    for (const auto& [file, text] : _texts) {
        if (file.starts_with("Data/Arena/") && Contains(text, "\"ArenaData\"")) LeadTo(file, file);
    }
}

// Asks `isWanted` once for each possible slip and before the changed text is built, so a filter
// can count or pick among them cheaply.
std::vector<Slip> Slips::Misspelt(const Filter& isWanted) const {
    std::vector<Slip> slips;
    for (const auto& [file, text] : _texts) {
        if (text.empty()) continue;
        const Document document(text);
        for (JsonReader reader = document.Root; reader.Next();) {
            const bool isText = reader.Token() == JsonToken::String;
            if (!isText && reader.Token() != JsonToken::PropertyName) continue;

            // What the "Text" of an operation means, only its receiver knows: `ShippedAssets` looks at those.
            const bool isPath = isText && _texts.contains(reader.Text()) && !reader.Path().ends_with(".Text");
            // A reference starts with a single @ and may be a property name too. A path without
            // the @ counts only as a value.
            const bool isReference = reader.Text().starts_with('@') && !reader.Text().starts_with("@@");
            if ((!isPath && !isReference) || !isWanted()) continue;
            const std::string written(reader.RawValue());
            // Puts an x before the closing quote, so "Data/A" becomes "Data/Ax".
            slips.push_back({file, reader.Line(), written,
                             document.With(reader.RawValue(), written.substr(0, written.size() - 1) + "x\"")});
        }
    }
    return slips;
}

std::vector<Slip> Slips::WithoutSense(const Filter& isWanted) const {
    std::vector<Slip> slips;
    std::set<std::string> seen;
    for (const auto& [file, text] : _texts) {
        if (text.empty() || !IsBelow(file, {"Data/Arena/", "Data/Enemy/", "Data/Weapons/", "Data/Skills/"})) continue;

        const Document document(text);
        JsonReader reader = document.Root;
        ForEachMember(reader, "", [&](const std::string& member, const JsonReader& value) {
            // A place is tried in the first file that has it, in the order of the paths. It is
            // noted before the filter is asked, so a place that was turned down does not come up
            // again in a later file.
            if (!seen.insert(member).second) return;
            // The empty text stands for leaving the member out, with its name and comma. For the
            // others "Min": 5, becomes "Min": null, and so on.
            for (const std::string instead : {"", "null", "0", "-1"}) {
                if (!isWanted()) continue;
                const std::string name(value.AtName().RawValue());
                slips.push_back({file, value.Line(), member + (instead.empty() ? " is left out" : " is " + instead),
                                 document.With(MemberOf(value), instead.empty() ? "" : name + ": " + instead + ",")});
            }
        });
    }
    return slips;
}

LaunchSettings Slips::RunWith(const Slip& slip) const {
    LaunchSettings run{.HasMenu = true, .FrameLength = 1 / 30.0};
    run.Files[slip.File + ".json"] = slip.Content;

    // Comes first, so a weapon or skill that an arena leads to is tried in that arena and not
    // through the made-up skill list below.
    if (const auto arena = _arenaOf.find(slip.File); arena != _arenaOf.end()) {
        run.Arena = arena->second;
    } else if (IsBelow(slip.File, {"Data/Weapons/", "Data/Skills/"})) {
        // Level-ups offer little else.
        std::set<std::string> skills = NamedIn(slip.File);
        std::erase_if(skills, [](const std::string& other) { return !other.starts_with("Data/Skills/"); });
        if (slip.File.starts_with("Data/Skills/")) skills.insert(slip.File);
        // A weapon that names no skill gets a made-up one that carries it. A skill file never
        // comes here, having been added to the list just above.
        if (skills.empty()) {
            skills = {"Data/Skills/Test"};
            run.Files["Data/Skills/Test.json"] = R"({"$type": "ActiveSkillData", "Template": "Data/Skills/Blades",
                                                     "EvolutionSkill": [], "WeaponData": "@)" +
                                                 slip.File + "\"}";
        }
        // If the list of skills is itself the spoilt file, it must not be overwritten. The
        // separator closes one quote and opens the next, so A and B become "@A", "@B".
        if (slip.File != k_skills)
            run.Files[std::string(k_skills) + ".json"] =
                R"({"$type": "SkillsConfigData", "MaxActiveSkills": 4, "MaxPassiveSkills": 4,
                    "AllowConsecutiveSkillUpgrades": true, "Skills": ["@)" +
                Join(skills, R"(", "@)") + "\"]}";
        run.Arena = k_shortArena;
    } else if (IsBelow(slip.File, {"Scenes/MainScene", "Scenes/GameScene", "Prefabs/UI/Transition"})) {
        run.Arena = k_shortArena;
    } else if (Contains(slip.File, "SmallWorld")) {
        run.Scene = "SmallWorld";
    } else if (IsBelow(slip.File, {"Scenes/WeaponRange", "Data/Range", "Prefabs/Shots", "Prefabs/Weapons"})) {
        run.Scene = "WeaponRange";
    }
    return run;
}

// The first arena to reach a file keeps it. The file is noted before its own names are followed,
// so files that name each other do not recurse for ever.
void Slips::LeadTo(const std::string& file, const std::string& arena) {
    if (!_arenaOf.emplace(file, arena).second) return;
    for (const std::string& next : NamedIn(file)) LeadTo(next, arena);
}

// `file` has to be a key of `_texts`, as the result of the search is used unchecked.
std::set<std::string> Slips::NamedIn(const std::string& file) const {
    std::set<std::string> named;
    const std::string& text = _texts.find(file)->second;
    if (text.empty()) return named;
    for (JsonReader reader(text); reader.Next();) {
        const std::string_view word = reader.Text().substr(reader.Text().starts_with('@'));
        if (_texts.contains(word)) named.emplace(word);
    }
    return named;
}

}  // namespace Veskar::Mirel::Game
