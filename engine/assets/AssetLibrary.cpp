/*
 * Turns paths into assets, which it owns and remembers by path. `Load` tries the known paths,
 * `FindFile` takes the bytes from the first source that has them, and `LoadFile` makes of them a
 * registered file kind, a named type, a template or plain text. A reference met on the way leads
 * to another `Load`, so reads nest; `WhileReading` counts their depth and has `OnLoaded` run once
 * the outermost is done. The library of what ships also holds what all share: the list of bundles,
 * the file kinds and the retired assets.
 */
#include "engine/assets/AssetLibrary.h"

#include <algorithm>
#include <set>

#include "engine/assets/AuthoredFile.h"
#include "engine/assets/Template.h"
#include "engine/assets/TreeReader.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/ScopeExit.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {
namespace {

constexpr int k_longestChain = 100;  // of assets that are each read for the sake of the one before
constexpr std::string_view k_json = ".json";

const TypeInfo& TypeNamedBy(const JsonReader& name) {
    const TypeRegistry& types = Global<TypeRegistry>();
    const RegisteredType* type = types.Find(name.AsText(), typeid(Asset));
    // `Fail` throws, so `type` is not null below.
    if (!type) name.Fail(types.WhyNotFound(name.Text(), typeid(Asset)));
    return *type->Info;
}

/// First the file that it names as its "Template", then its own members.
void ReadOverTemplate(AssetLibrary& library, JsonReader& reader, const std::string& file, const TypeInfo& type,
                      void* record, int depth = 0) {
    AuthoredFile authored(library, file);
    reader.SetAuthoredFile(&authored);
    // A type with a "Template" member of its own means that one, and then no base file is sought.
    const std::string_view key = type.FindMember("Template") ? "" : "Template";
    if (auto name = key.empty() ? std::nullopt : reader.FindMember(key)) {
        name->Attempt([&] {
            // Ends the recursion for a file that names itself, directly or through others.
            if (depth == k_longestChain) name->Fail("the template holds itself");
            auto base = library.OpenDocument(name->AsText());
            if (!base) name->Fail(authored.WhyNotLoaded("template", name->Text()));
            // The base fills the same record before the file's own members do. A member in both
            // ends with the file's own value, one only in the base keeps the base's. The base is
            // read as `type`, whatever it calls itself.
            ReadOverTemplate(library, base->Reader, base->File, type, record, depth + 1);
        });
    }
    reader.Attempt([&] { reader.ReadValue(type, record, key); });
    // `authored` ends with this call, so the reader must not keep its address.
    reader.SetAuthoredFile(nullptr);
}

/// The last one counts, and whoever edits the first wonders why nothing changes.
void ReportRepeatedMembers(AuthoredFile& file, JsonReader reader) {
    std::vector<std::set<std::string_view>> objects;  // the members so far of each that is open
    while (reader.Read()) {
        if (reader.Token() == JsonToken::StartObject) objects.emplace_back();
        if (reader.Token() == JsonToken::EndObject) objects.pop_back();
        // Names are compared within one object only: {"A": {"A": 1}} passes, while {"A": 1, "A":
        // 2} is reported at the second "A".
        if (reader.Token() == JsonToken::PropertyName && !objects.back().insert(reader.Text()).second)
            file.Report(reader.Line(), Format("\"{0}\" stands in this object already", reader.Text()));
    }
}

/// That of the deepest part of the path which the file itself holds: the rest is missing, or comes from a template.
int LineOf(JsonReader reader, std::string_view path) {
    int line = reader.Line();
    for (std::size_t depth = 0; reader.Read();) {
        const std::string part = reader.Path();
        // For "Limiters[1].Cap" the line moves on at "Limiters" and again at "Limiters[1]", and
        // stays there if the file has no "Cap". Only a longer match moves it, so later tokens with
        // the same path do not.
        if (part.size() <= depth || !path.starts_with(part)) continue;
        depth = part.size();
        line = reader.Line();
    }
    return line;
}

/// "Limiter with index: 1 not set on weapon: Rifle"
std::string Describe(const Lack& lack, const TypeInfo& type, const std::string& name) {
    std::string member(lack.Member);
    // "Limiters" with entry 1 becomes "Limiter with index: 1".
    if (lack.Entry && member.ends_with('s')) member.pop_back();
    if (lack.Entry) member += Format(" with index: {0}", *lack.Entry);
    // "WeaponData" becomes "weapon". A name without "Data" is used whole, as `substr` then takes
    // everything.
    const std::string kind = ApplyNaming(Naming::Hyphenated, type.Name.substr(0, type.Name.rfind("Data")));
    return Format("{0} not set on{1}: {2}", member, Replace(kind, "-", " "), name);
}

}  // namespace

AssetLibrary::AssetLibrary() : _label("assets") {
    // Must stay the first source: `AddFile` casts the front one to `MemoryFiles`, and what is
    // added there is found before a shipped file of the same path.
    _sources.push_back(std::make_unique<MemoryFiles>());
    AddFiles(OpenAssetFolder(Device::ShippedFolder()));
}

AssetLibrary::AssetLibrary(std::string label, std::unique_ptr<IAssetFiles> files) : _label(std::move(label)) {
    _sources.push_back(std::move(files));
    auto& bundles = Global<AssetLibrary>()._bundles;
    // A closed bundle leaves a `Ref` that reads as null; these are swept out when the next bundle
    // opens.
    std::erase(bundles, nullptr);
    bundles.emplace_back(this);
}

AssetLibrary::~AssetLibrary() {
    // Requests that were not served yet end here, so that nobody waits for them for ever. The
    // assets then go one by one, the last kept first.
    for (const Request& request : _requests) request.State->_isDone = true;
    while (!_assets.empty()) _assets.pop_back();
}

Asset* AssetLibrary::Load(std::string_view path) {
    if (const auto known = _byPath.find(path); known != _byPath.end()) {
        // May be only partly read, if it is asked for by something that it refers to itself.
        Asset* asset = known->second;
        // Matters when the `OnLoaded` of one asset loads another that still waits for its own:
        // that one is finished first.
        if (_readingDepth == 0) Finish(asset);
        return asset;
    }
    if (!IsProperAssetPath(path)) return nullptr;

    std::optional<File> file = FindFile(std::string(path));
    if (!file) return nullptr;

    Asset* asset = nullptr;
    WhileReading([&] { asset = LoadFile(std::move(*file), path); });
    // A failure is remembered as null, replacing what `Keep` may have entered, so that a broken
    // file is read and logged only once. A path without any file is not remembered and may still
    // get one.
    _byPath.insert_or_assign(std::string(path), asset);
    return asset;
}

std::optional<AssetLibrary::File> AssetLibrary::FindFile(const std::string& path) const {
    // "Data/Runner" gives "Data/", and a path of one word gives the empty folder.
    const std::string folder = path.substr(0, path.size() - LastWordOf(path).size());
    for (const auto& source : _sources) {
        std::string name = path + std::string(k_json);
        try {
            if (auto bytes = source->Read(name)) return File{name, std::move(*bytes)};

            std::vector<std::string> neighbours = source->List(folder, Subfolders::Skip);
            // Keeps the files that differ from the path by their extension only.
            std::erase_if(neighbours, [&](const std::string& other) { return WithoutExtension(other) != path; });
            if (neighbours.empty()) continue;
            // The alphabetically first, so that the choice does not depend on the order of the
            // listing: "Sword.png" goes before "Sword.txt". A JSON file in the same source has won
            // already.
            name = std::ranges::min(neighbours);
            if (auto bytes = source->Read(name)) return File{name, std::move(*bytes)};
        } catch (const Error& failure) {
            ReportInFile(_label + '/' + name, 0, failure.what());
            // A file that is there but unreadable ends the search; a later source does not stand
            // in for it.
            break;
        }
    }
    return std::nullopt;
}

std::optional<AssetLibrary::Document> AssetLibrary::Parse(const File& file) {
    const std::string name = _label + '/' + file.Name;
    try {
        Document document{name, JsonReader(file.Bytes)};
        AuthoredFile authored(*this, name);
        // Works on a copy of the reader and goes through the whole text, so a syntax error
        // anywhere shows up before an asset is made.
        ReportRepeatedMembers(authored, document.Reader);
        document.Reader.Next();
        return document;
    } catch (const JsonSyntaxError& failure) {
        ReportInFile(name, failure.Line, failure.Reason);
        return std::nullopt;
    }
}

Asset* AssetLibrary::LoadFile(File file, std::string_view path) {
    const std::string name = _label + '/' + file.Name;
    try {
        const auto& kinds = Global<AssetLibrary>()._fileKinds;
        // What follows the path is the extension with its dot: "Icons/Sword.png" less
        // "Icons/Sword" is ".png". The kinds are those of the shipped library, for bundles too.
        if (const auto kind = kinds.find(file.Name.substr(path.size())); kind != kinds.end()) {
            std::unique_ptr<Asset> made = kind->second(std::move(file.Bytes));
            if (!made) throw Error("the file is not of its kind");
            // Noted before `Keep`, which takes the pointer out of `made`.
            _unfinished.push_back({made.get(), name});
            return &Keep(std::move(made), path);
        }
        if (file.Name.ends_with(k_json)) {
            std::optional<Document> document = Parse(file);
            if (!document) return nullptr;
            JsonReader& reader = document->Reader;
            // The "$type" of a list that is wrapped with "$values" names no asset.
            const bool namesItsKind = reader.FindMember("$type") && !reader.FindMember("$values");
            if (namesItsKind || TreeReader::IsTree(reader)) return ReadAsset(reader, name, path, nullptr);
        }
        // Also reached by JSON that is neither a named kind nor a tree, but not by JSON with a
        // syntax error, which gives null above.
        return &Keep(std::make_unique<TextAsset>(std::move(file.Bytes)), path);
    } catch (const JsonMismatchError& failure) {
        ReportInFile(name, failure.Line, failure.Reason);
    } catch (const std::exception& failure) {
        ReportInFile(name, 0, failure.what());
    }
    return nullptr;
}

// For an asset written inside another file. "$type" may be left out only if `wanted` is itself an
// asset type that can be created; an abstract one needs it.
Asset* AssetLibrary::ReadInPlace(JsonReader& reader, const std::string& file, const std::type_info& wanted) {
    const RegisteredType* usual = Global<TypeRegistry>().Find(wanted);
    const bool canBeUsual = usual && usual->Info->Create && IsOrDerivesFrom(wanted, typeid(Asset));
    if (!canBeUsual && !reader.FindMember("$type")) {
        reader.Fail("\"$type\" must say which kind of " + ShortName(wanted) + " this is");
    }

    Asset* asset = nullptr;
    // A copy, so that the caller's reader stays where the value begins.
    JsonReader ownReader = reader;
    WhileReading([&] { asset = ReadAsset(ownReader, file, "", canBeUsual ? usual->Info : nullptr); });
    // Something points to it from now on, so `Unload` must refuse it.
    if (asset) _referredTo.insert(asset->Number());
    return asset;
}

// The asset is known by its path before its members are read: those that refer back to it find it there.
Asset* AssetLibrary::ReadAsset(JsonReader& reader, const std::string& file, std::string_view path,
                               const TypeInfo* usualType) {
    // The read in progress is counted already: 100 nested reads pass, the next one fails.
    if (ChainLength() > k_longestChain) reader.Fail("the chain of references that leads here is too long");

    const std::optional<JsonReader> typeName = reader.FindMember("$type");
    const TypeInfo* type = typeName ? &TypeNamedBy(*typeName) : usualType;
    if (!type) {
        TreeReader tree(*this);
        auto root = SceneObject::CreateOffStage("");
        tree.Build({file, reader}, *root);
        // Kept between the two steps, so that components which refer back to this template find it
        // by its path.
        Asset& asset = Keep(std::make_unique<Template>(std::move(root)), path);
        tree.ReadComponents();
        return &asset;
    }

    const AnyObject whole{type->Create(), type->Id};
    // The library owns it as an `Asset`, while `whole.Address` remains the address of the complete
    // object, which the members are read into.
    Asset& asset = Keep(std::unique_ptr<Asset>(static_cast<Asset*>(whole.As(typeid(Asset)))), path);
    if (path.empty()) asset.SetName(reader.Path());  // such as "Skills[2]": some are known by their names
    // Reading moves `reader` on, but `LineOf` has to search from the beginning.
    const JsonReader start = reader;
    ReadOverTemplate(*this, reader, file, *type, whole.Address);
    // Added after its members are read, so the assets that were read for them stand before it and
    // have their `OnLoaded` first.
    _unfinished.push_back({&asset, file});

    const std::vector<Lack> lacks = Global<TypeRegistry>().FindLacks(*type, whole.Address);
    for (const Lack& lack : lacks)
        ReportInFile(file, LineOf(start, lack.Path), Describe(lack, *type, asset.Name()), LogLevel::Error);
    // An asset with lacks is not handed out, but the object stays owned, since others may have
    // come to point to it while it was read.
    return lacks.empty() ? &asset : nullptr;
}

// Without a path the asset is owned but cannot be found by `Load`. The reference stays valid as
// the list grows, because the list holds pointers.
Asset& AssetLibrary::Keep(std::unique_ptr<Asset> asset, std::string_view path) {
    if (!path.empty()) {
        asset->_path = path;
        asset->_name = LastWordOf(path);
        _byPath.insert_or_assign(std::string(path), asset.get());
    }
    return *_assets.emplace_back(std::move(asset));
}

void AssetLibrary::WhileReading(Callback<void> read) {
    // Entries before this one belong to an outer call whose `OnLoaded` led here, and are left to
    // it.
    const std::size_t first = _unfinished.size();
    {
        ++_readingDepth;
        // Lowers the depth even if `read` throws; otherwise no later call would count as the
        // outermost.
        const ScopeExit leave([&] { --_readingDepth; });
        read();
    }
    if (_readingDepth > 0) return;

    // By index, because an `OnLoaded` may load more assets and make the list move in memory.
    for (std::size_t index = first; index < _unfinished.size(); ++index) Finish(_unfinished[index].Thing.Get());
    _unfinished.resize(first);
}

// Bundles count together, since a chain may lead through any number of them. What ships counts alone: it never leads
// back into a bundle, and must not break because one came to it by a long way.
int AssetLibrary::ChainLength() const {
    const AssetLibrary& shipped = Global<AssetLibrary>();
    if (this == &shipped) return _readingDepth;

    int length = 0;
    for (const Ref<AssetLibrary>& bundle : shipped._bundles) length += bundle ? bundle->_readingDepth : 0;
    return length;
}

void AssetLibrary::Finish(const Asset* asset) {
    const auto entry = std::ranges::find(_unfinished, asset, [](const Unfinished& it) { return it.Thing.Get(); });
    // Null has to be ruled out: entries that are done, or whose asset is gone, hold null as well
    // and would match it.
    if (!asset || entry == _unfinished.end()) return;

    // Taken out before the call, so that an `OnLoaded` which leads back to the same asset does not
    // run it again.
    const Unfinished due = std::exchange(*entry, {});
    try {
        due.Thing->OnLoaded();
    } catch (const std::exception& failure) {
        ReportInFile(due.File, 0, failure.what());
    }
}

// A bundle looks in itself, then in what ships, then in the other open bundles in the order they
// were opened. What ships looks only in itself.
std::vector<AssetLibrary*> AssetLibrary::SearchOrder() {
    AssetLibrary& shipped = Global<AssetLibrary>();
    if (this == &shipped) return {this};

    std::vector<AssetLibrary*> order{this, &shipped};
    for (const Ref<AssetLibrary>& bundle : shipped._bundles) {
        if (bundle && bundle != this) order.push_back(bundle.Get());
    }
    return order;
}

Asset* AssetLibrary::LoadReferred(std::string_view path) {
    for (AssetLibrary* library : SearchOrder()) {
        Asset* asset = library->Load(path);
        if (!asset) continue;
        // Noted in the library that owns the asset, as that is where `Unload` asks.
        library->_referredTo.insert(asset->Number());
        return asset;
    }
    return nullptr;
}

// Loads nothing, though a path not met before has its file read. A path that failed to load is
// known too.
bool AssetLibrary::Knows(std::string_view path) {
    return std::ranges::any_of(SearchOrder(), [&](const AssetLibrary* library) {
        return library->_byPath.contains(path) || (IsProperAssetPath(path) && library->FindFile(std::string(path)));
    });
}

std::optional<AssetLibrary::Document> AssetLibrary::OpenDocument(std::string_view path) {
    if (!IsProperAssetPath(path)) return std::nullopt;
    for (AssetLibrary* library : SearchOrder()) {
        // The first library with such a file decides: if its text does not parse, the others are
        // not asked.
        if (const auto file = library->FindFile(std::string(path))) return library->Parse(*file);
    }
    return std::nullopt;
}

std::shared_ptr<const AssetRequest> AssetLibrary::LoadAsync(std::string_view path, int priority) {
    // The first request posts the one job that serves all which arrive before it runs. The job
    // holds a `Ref`, so it does nothing if the library is gone by then.
    if (_requests.empty()) {
        MainThread::Post([library = Ref(this)] {
            if (library) library->ServeRequests();
        });
    }
    _requests.push_back({std::string(path), priority, std::make_shared<AssetRequest>()});
    return _requests.back().State;
}

void AssetLibrary::ServeRequests() {
    // Taken out first, so that a request made while these load finds an empty list and posts a new
    // job.
    std::vector<Request> requests = std::exchange(_requests, {});
    // Highest first, equals in the order they were asked for: priorities 0, 5, 0 are served as
    // second, first, third.
    std::ranges::stable_sort(requests, std::greater(), &Request::Priority);
    for (const Request& request : requests) {
        request.State->_asset = Load(request.Path);
        request.State->_isDone = true;
    }
}

std::vector<std::string> AssetLibrary::PathsBelow(std::string_view folder) const {
    // "Data" and "Data/" mean the same. The slash is put back below, so that "Data" does not match
    // "Database/Runner".
    if (folder.ends_with('/')) folder.remove_suffix(1);
    if (!folder.empty() && !IsProperAssetPath(folder)) return {};

    const std::string prefix = folder.empty() ? "" : std::string(folder) + '/';
    // Sorts, which `AssetBundle` relies on for its search, and merges files that differ only by
    // extension.
    std::set<std::string> paths;
    for (const auto& source : _sources) {
        for (const std::string& name : source->List(prefix, Subfolders::Enter)) {
            if (IsProperAssetPath(name)) paths.emplace(WithoutExtension(name));
        }
    }
    // Adds the paths that have no file in a source, such as those given to `Own`.
    for (const auto& [path, asset] : _byPath) {
        if (path.starts_with(prefix)) paths.insert(path);
    }
    return {paths.begin(), paths.end()};
}

std::vector<Asset*> AssetLibrary::Loaded() const {
    std::vector<Asset*> loaded;
    for (const auto& asset : _assets) loaded.push_back(asset.get());
    return loaded;
}

Asset& AssetLibrary::Own(std::unique_ptr<Asset> asset, std::string_view path) {
    if (!asset) throw ArgumentError("asset", "There is no asset to own.");
    // A path that is remembered as failed holds null and may be taken over.
    if (const auto known = _byPath.find(path); known != _byPath.end() && known->second) {
        throw InvalidOperationError("The path '" + std::string(path) + "' means another asset already.");
    }
    return Keep(std::move(asset), path);
}

bool AssetLibrary::Unload(const Asset& asset) {
    const auto owner = std::ranges::find(_assets, &asset, &std::unique_ptr<Asset>::get);
    // Refuses an asset of another library, and one that a reference has led to, since that pointer
    // would dangle.
    if (owner == _assets.end() || _referredTo.contains(asset.Number())) return false;

    // Holds the asset until the end of the call, so that its destructor runs when no list mentions
    // it any more.
    const std::unique_ptr<Asset> leaving = std::move(*owner);
    _assets.erase(owner);
    std::erase_if(_byPath, [&](const auto& known) { return known.second == &asset; });
    return true;
}

// The paths are not passed on, so what the heir finds under the same paths stays its own. The
// numbers of referred assets are: they are unique across libraries, and keep the heir from
// unloading these.
void AssetLibrary::Bequeath(AssetLibrary& heir) {
    for (auto& asset : std::exchange(_assets, {})) heir._assets.push_back(std::move(asset));
    heir._referredTo.merge(_referredTo);
    _byPath.clear();
}

void AssetLibrary::Retire(AssetLibrary& keeper) {
    for (auto& asset : std::exchange(_assets, {})) {
        asset->EndLife();
        if (auto* text = dynamic_cast<TextAsset*>(asset.get())) {
            // Moving the text into a short-lived object releases its memory, though the asset
            // itself stays.
            const TextAsset bytes = std::move(*text);  // freed here
        }
        keeper._retired.push_back(std::move(asset));
    }
    _byPath.clear();
}

// `extension` needs its dot, as `LoadFile` looks it up with one. A second loader for the same
// extension replaces the first.
void AssetLibrary::AddFileKind(std::string_view extension, Assets::FileLoader loader) {
    _fileKinds.insert_or_assign(std::string(extension), std::move(loader));
}

// Only for the library of what ships, whose first source is in memory. The name includes the
// extension; an asset already loaded from that path stays as it is.
void AssetLibrary::AddFile(std::string_view name, std::string content) {
    static_cast<MemoryFiles&>(*_sources.front()).Files.insert_or_assign(std::string(name), std::move(content));
}

}  // namespace Orvane
