/*
 * Builds a `PackInfo` from JSON by walking the text once, without an intermediate tree.
 * `ReadObject` steps onto a value and hands each member to a callback, which may call `ReadObject`
 * again for a nested object. Some callbacks know a fixed set of keys and fail on others; the
 * dictionary ones take the key as the name of a new entry. All of them share the one reader, so
 * each must consume exactly the value of its own member, or the next callback would start in the
 * wrong place.
 */
#include "content/packs/PackInfoJsonReader.h"

#include "engine/base/Format.h"

namespace Veskar::Framework::Content {
namespace {

// Keys are compared exactly, case included. Some serve several levels: "Name" occurs in the pack,
// in folders and in resources.
constexpr std::string_view k_namePropertyName = "Name";
constexpr std::string_view k_fileSystemPathPropertyName = "FileSystemPath";
constexpr std::string_view k_typePropertyName = "Type";
constexpr std::string_view k_packPropertyName = "Pack";
constexpr std::string_view k_priorityPropertyName = "Priority";
constexpr std::string_view k_assetBundlePropertyName = "AssetBundle";
constexpr std::string_view k_virtualMapPropertyName = "VirtualMap";
constexpr std::string_view k_virtualResourcesPropertyName = "VirtualResources";
constexpr std::string_view k_virtualSubFoldersPropertyName = "VirtualSubFolders";
constexpr std::string_view k_assetBundlesDictPropertyName = "AssetBundles";
constexpr std::string_view k_unobfuscatedNamePropertyName = "UnobfuscatedName";
constexpr std::string_view k_retentionModePropertyName = "RetentionMode";
constexpr std::string_view k_dependenciesPropertyName = "Dependencies";

// Steps onto the value and copies it if it is a text. Anything else is skipped whole, so that an
// object or array in its place doesn't leave its inner tokens to the caller: `"Name": [1, 2]`
// gives none, and reading goes on with the next member.
std::optional<std::string> NextText(JsonReader& reader) {
    reader.Next();
    if (reader.Token() == JsonToken::String) return std::string(reader.Text());
    reader.Skip();
    return std::nullopt;
}

// Stricter than `NextText`: null or a text fails here too. The range is checked before the cast,
// so 2147483648 is an error and doesn't wrap to a negative number.
int NextInteger(JsonReader& reader) {
    reader.Next();
    if (reader.Token() != JsonToken::Integer || !std::in_range<int>(reader.AsInteger())) {
        reader.Fail("expected an integer of 32 bits");
    }
    return static_cast<int>(reader.AsInteger());
}

// Null gives an empty list. The order of the array is kept, which matters because dependencies are
// loaded in that order.
std::vector<std::string> NextTexts(JsonReader& reader) {
    std::vector<std::string> texts;
    reader.Next();
    if (reader.Token() != JsonToken::Null) reader.ForEachElement([&] { texts.emplace_back(reader.AsText()); });
    return texts;
}

// Call it before stepping to the value: the message takes the key from the reader's current text.
[[noreturn]] void FailOnUnknownKey(const JsonReader& reader) {
    reader.Fail(Format("unknown key \"{0}\"", reader.Text()));
}

/// Adds the name on which the reader stands.
template <class Table, class... Value>
auto& AddOnce(Table& table, const JsonReader& reader, std::string_view name, Value... value) {
    // An entry that exists is left as it was, and the repeated name is an error instead of a
    // silent merge. Without a `value` the entry is value-initialised, as for bundles; folders and
    // resources pass in a new object, since their tables hold pointers.
    const auto [entry, isNew] = table.try_emplace(std::string(name), std::move(value)...);
    if (!isNew) reader.Fail(Format("\"{0}\" occurs twice", name));
    return entry->second;
}

}  // namespace

// On null the record keeps what it held before. For a dictionary, the record is the owner of the
// table and not an entry: "VirtualSubFolders" passes the parent folder, the callback adds "Icons"
// to it, and a second `ReadObject` fills that new folder.
template <class T, class ReadMember>
void PackInfoJsonReader::ReadObject(JsonReader& reader, T& record, const ReadMember& readMember) {
    reader.Next();
    if (reader.Token() == JsonToken::Null) return;
    if (reader.Token() != JsonToken::StartObject) reader.Fail("expected an object");
    Read<T>(reader, record, [&](auto&&... member) { readMember(member...); });
}

PackInfo PackInfoJsonReader::ReadPackInfo(std::string_view json) {
    PackInfo info;
    JsonReader reader(json);
    // The lambda is needed because `ReadProperty` is a virtual member and needs `this`; the nested
    // readers are static and are passed directly.
    ReadObject(reader, info, [this](auto&&... member) { ReadProperty(member...); });
    return info;
}

void PackInfoJsonReader::ReadProperty(JsonReader& reader, std::string_view name, PackInfo& info) {
    if (name == k_namePropertyName) {
        info.Name = NextText(reader).value_or("");
    } else if (name == k_virtualMapPropertyName) {
        // Created before the value is read, so `"VirtualMap": null` gives an empty folder. The
        // pointer stays null only when the key is left out.
        info.VirtualMap = std::make_unique<VirtualFolderInfo>();
        ReadObject(reader, *info.VirtualMap, ReadVirtualFolderInfo);
    } else if (name == k_assetBundlesDictPropertyName) {
        ReadObject(reader, info, ReadAssetBundleDictionary);
    } else {
        FailOnUnknownKey(reader);
    }
}

void PackInfoJsonReader::ReadVirtualFolderInfo(JsonReader& reader, std::string_view name, VirtualFolderInfo& folder) {
    if (name == k_namePropertyName) {
        folder.Name = NextText(reader).value_or("");
    } else if (name == k_fileSystemPathPropertyName) {
        folder.FileSystemPath = NextText(reader).value_or("");
    } else if (name == k_virtualSubFoldersPropertyName) {
        ReadObject(reader, folder, ReadVirtualSubFoldersDictionary);
    } else if (name == k_virtualResourcesPropertyName) {
        ReadObject(reader, folder, ReadVirtualResourcesDictionary);
    } else {
        FailOnUnknownKey(reader);
    }
}

void PackInfoJsonReader::ReadVirtualResourceInfo(JsonReader& reader, std::string_view name,
                                                 VirtualResourceInfo& resource) {
    if (name == k_namePropertyName) {
        resource.Name = NextText(reader).value_or("");
    } else if (name == k_fileSystemPathPropertyName) {
        resource.FileSystemPath = NextText(reader).value_or("");
    } else if (name == k_typePropertyName) {
        resource.Type = static_cast<VirtualResourceType>(NextInteger(reader));
    } else if (name == k_packPropertyName) {
        resource.Pack = NextText(reader).value_or("");
    } else if (name == k_priorityPropertyName) {
        resource.Priority = NextInteger(reader);
    } else if (name == k_assetBundlePropertyName) {
        // Only a text sets the bundle. For null or a number the field keeps its initial value and
        // doesn't get an empty name.
        if (const auto bundleName = NextText(reader)) resource.AssetBundle = {*bundleName};
    } else {
        FailOnUnknownKey(reader);
    }
}

void PackInfoJsonReader::ReadAssetBundleInfoProperties(JsonReader& reader, std::string_view name,
                                                       AssetBundleInfo& bundle) {
    if (name == k_unobfuscatedNamePropertyName) {
        bundle.UnobfuscatedName = NextText(reader).value_or("");
    } else if (name == k_retentionModePropertyName) {
        // The number is the position in the enum, 2 being `ReleaseOnSignal`, so reordering the
        // enum would change the meaning of existing files. Without the key the mode stays
        // `Unspecified`.
        bundle.RetentionMode = static_cast<AssetBundleRetentionMode>(NextInteger(reader));
    } else if (name == k_dependenciesPropertyName) {
        bundle.Dependencies = NextTexts(reader);
    } else {
        FailOnUnknownKey(reader);
    }
}

void PackInfoJsonReader::ReadVirtualSubFoldersDictionary(JsonReader& reader, std::string_view name,
                                                         VirtualFolderInfo& folder) {
    // The entry exists before its content is read, so `"Icons": null` still adds a folder. The key
    // isn't copied into `Name`, which is set by a "Name" member inside. Deeper folders come back
    // here through `ReadVirtualFolderInfo`.
    auto& subFolder = AddOnce(folder.VirtualSubFolders, reader, name, std::make_unique<VirtualFolderInfo>());
    ReadObject(reader, *subFolder, ReadVirtualFolderInfo);
}

void PackInfoJsonReader::ReadVirtualResourcesDictionary(JsonReader& reader, std::string_view name,
                                                        VirtualFolderInfo& folder) {
    auto& resource = AddOnce(folder.VirtualResources, reader, name, std::make_shared<VirtualResourceInfo>());
    ReadObject(reader, *resource, ReadVirtualResourceInfo);
}

void PackInfoJsonReader::ReadAssetBundleDictionary(JsonReader& reader, std::string_view name, PackInfo& info) {
    // The reference to the new bundle stays good while it is filled, because reading a bundle's
    // properties adds nothing to `AssetBundles`.
    ReadObject(reader, AddOnce(info.AssetBundles, reader, name), ReadAssetBundleInfoProperties);
}

}  // namespace Veskar::Framework::Content
