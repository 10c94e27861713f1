/*
 * Gives references in an authored file their meaning and writes down the file's faults. `Resolve`
 * tells apart an asset written in place, a path to an asset and a path to an object of the same
 * file. Object paths need `Root` and, for relative ones, `Current`, which whoever builds the tree
 * must set first. A reference that leads nowhere ends in `reader.Fail`, with the nearest known
 * path as a suggestion.
 */
#include "engine/assets/AuthoredFile.h"

#include <algorithm>
#include <set>

#include "engine/assets/AssetLibrary.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace Orvane {
namespace {

constexpr int k_mostReports = 100;

struct ReportedFaults {
    std::set<std::string> Lines;
};

std::string Suggestion(std::string_view wrong, const std::vector<std::string>& names) {
    return DidYouMean(wrong, {names.begin(), names.end()});
}

}  // namespace

// Goes depth first, each parent before its children: with the prefix "/", a child A that holds B
// gives "/A" and then "/A/B".
std::vector<std::string> PathsOfChildren(const SceneObject& parent, const std::string& prefix) {
    std::vector<std::string> paths;
    for (const SceneObject* child : parent.Children()) {
        paths.push_back(prefix + child->Name());
        std::ranges::move(PathsOfChildren(*child, paths.back() + '/'), std::back_inserter(paths));
    }
    return paths;
}

int Assets::FaultCount() {
    return static_cast<int>(Global<ReportedFaults>().Lines.size());
}

void ReportInFile(const std::string& file, int line, const std::string& message, LogLevel level) {
    const std::string text = line > 0 ? Format("{0}:{1}: {2}", file, line, message) : Format("{0}: {1}", file, message);
    // The set serves two ends: a text that is in it is not written again, and its size is the
    // count of faults. The same message at another line is another text.
    if (Global<ReportedFaults>().Lines.insert(text).second) Log::Write(level, text);
}

// With a limit of 100, the first 99 reports are written, the hundredth gives way to the closing
// line, and later ones only raise the count. Files that share the counter through `outer` share
// this limit too.
void AuthoredFile::Report(int line, const std::string& message) {
    if (++_reportCount < k_mostReports) ReportInFile(_name, line, message);
    if (_reportCount == k_mostReports) ReportInFile(_name, line, "more is wrong, from here on untold");
}

void* AuthoredFile::Resolve(JsonReader& reader, const TypeInfo& link) {
    if (reader.Token() == JsonToken::StartObject) {
        Asset* asset = _library.ReadInPlace(reader, _name, *link.Target);
        void* offered = asset ? asset->Offer(*link.Target) : nullptr;
        // The asset may have been read well and still not be of the kind that this link takes. If
        // there is no asset, its fault is logged already and null is enough.
        if (asset && !offered) reader.Fail("expected a kind of " + ShortName(*link.Target));
        return offered;
    }

    const bool isText = reader.Token() == JsonToken::String || reader.Token() == JsonToken::PropertyName;
    if (!isText || !reader.Text().starts_with('@')) reader.Fail("expected a reference, which begins with \"@\"");

    const std::string_view path = reader.Text().substr(1);
    // "@Data/Runner" goes to the library, while "@/View", "@." and "@../View" stay within this
    // file.
    if (!path.starts_with('/') && !path.starts_with('.')) return ResolveAsset(reader, path, *link.Target);
    if (link.Kind != TypeKind::SceneLink) reader.Fail("expected a reference to an asset, not to an object");
    return ResolveObject(reader, path, *link.Target);
}

std::string AuthoredFile::WhyNotLoaded(std::string_view kind, std::string_view path) const {
    // A path that is known but did not load is a broken file, so a suggestion of other names would
    // mislead.
    if (_library.Knows(path)) return Format("the {0} \"{1}\" cannot be read", kind, path);
    return Format("unknown {0} \"{1}\"{2}", kind, path,
                  _reportCount < k_mostReports ? Suggestion(path, _library.PathsBelow("")) : "");
}

// With `wanted`, the asset is loaded and tested for its kind; without it, the library is only
// asked whether the path is known.
void AuthoredFile::CheckPath(const JsonReader& reader, const std::type_info* wanted) {
    if (wanted) ResolveAsset(reader, reader.Text(), *wanted);
    if (!_library.Knows(reader.Text())) reader.Fail(WhyNotLoaded("asset", reader.Text()));
}

void* AuthoredFile::ResolveAsset(const JsonReader& reader, std::string_view path, const std::type_info& wanted) {
    Asset* asset = _library.LoadReferred(path);
    if (!asset) reader.Fail(WhyNotLoaded("asset", path));

    void* offered = asset->Offer(wanted);
    if (!offered)
        reader.Fail(Format("\"{0}\" is a {1}, not a {2}", path, ShortName(typeid(*asset)), ShortName(wanted)));
    return offered;
}

void* AuthoredFile::ResolveObject(const JsonReader& reader, std::string_view path, const std::type_info& wanted) const {
    if (!Root) reader.Fail("only scenes and templates can refer to objects");

    SceneObject* object = FindObject(path);
    if (!object) {
        std::vector<std::string> paths;
        // Once the limit on reports is reached nobody would read the suggestion, so the walk
        // through the tree is spared.
        if (_reportCount < k_mostReports) {
            const bool isRelative = path.starts_with("./");
            paths = isRelative ? PathsOfChildren(*Current, "./")
                               : PathsOfChildren(*Root, RootName.empty() ? "/" : '/' + RootName + '/');
            if (!isRelative && !RootName.empty()) paths.push_back('/' + RootName);
        }
        reader.Fail(Format("unknown object \"{0}\"{1}", path, Suggestion(path, paths)));
    }

    void* part = PartOf(*object, wanted);
    if (!part) reader.Fail(Format("\"{0}\" has no {1}", path, ShortName(wanted)));
    return part;
}

// Null if nothing is there. An absolute path is tried first with the root's name taken off, then
// as a whole: where the root is "Player", "/Player/View" and "/View" both find its child View, and
// a child that is itself called "Player" can still be reached.
SceneObject* AuthoredFile::FindObject(std::string_view path) const {
    const auto below = [](SceneObject* object, std::string_view rest) {
        return rest.empty() ? object : object->FindChild(rest);
    };

    if (path.starts_with('/')) {
        // The name of a template's root may be left out.
        const auto [first, rest] = SplitOnce(path.substr(1), '/');
        SceneObject* object = first == RootName ? below(Root, rest) : nullptr;
        return object ? object : below(Root, path.substr(1));
    }

    // Each round takes one "." or ".." off the front. For "../View" the first round moves to the
    // parent and leaves "View", which the second looks up below it. A lone "." leaves an empty
    // rest, which means the object reached.
    for (SceneObject* object = Current;;) {
        const auto [first, rest] = SplitOnce(path, '/');
        if (first != "." && first != "..") return below(object, path);
        // No path climbs above the root, since what lies there is not part of this file.
        if (first == ".." && object == Root) return nullptr;
        if (first == "..") object = object->Parent();
        path = rest;
    }
}

}  // namespace Orvane
