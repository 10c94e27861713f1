#pragma once

// Reads a pack's "Info.json":
//
//     { "Name": "WINTER",
//       "VirtualMap": {
//         "VirtualResources": {
//           "Hello.txt": { "Name": "Hello.txt", "FileSystemPath": "Hello.txt", "Pack": "WINTER", "Priority": 1 } },
//         "VirtualSubFolders": { "Icons": { "Name": "Icons", "VirtualResources": {
//           "Flake.asset": { "Name": "Flake.asset", "FileSystemPath": "Flake", "Pack": "WINTER",
//                            "Type": 1, "AssetBundle": "icons" } } } } },
//       "AssetBundles": { "icons": { "UnobfuscatedName": "Icons", "RetentionMode": 2, "Dependencies": [] } } }
//
// Any key may be left out, and there are no others. Null is an empty object; where a text belongs, anything else is
// none.

#include "content/packs/PackInfo.h"
#include "framework/serialisation/BaseCustomJsonReader.h"

namespace Veskar::Framework::Content {

class PackInfoJsonReader final : Serialisation::CustomReader::BaseCustomJsonReader<PackInfo> {
public:
    /// Throws `JsonSyntaxError`, or `JsonMismatchError` for JSON that breaks a rule of the format.
    PackInfo ReadPackInfo(std::string_view json);

private:
    // Each finds the reader on a member's name, and leaves it on the last token of that member's value.
    void ReadProperty(JsonReader& reader, std::string_view name, PackInfo& info) override;
    static void ReadVirtualFolderInfo(JsonReader& reader, std::string_view name, VirtualFolderInfo& folder);
    static void ReadVirtualResourceInfo(JsonReader& reader, std::string_view name, VirtualResourceInfo& resource);
    static void ReadAssetBundleInfoProperties(JsonReader& reader, std::string_view name, AssetBundleInfo& bundle);
    static void ReadVirtualSubFoldersDictionary(JsonReader& reader, std::string_view name, VirtualFolderInfo& folder);
    static void ReadVirtualResourcesDictionary(JsonReader& reader, std::string_view name, VirtualFolderInfo& folder);
    static void ReadAssetBundleDictionary(JsonReader& reader, std::string_view name, PackInfo& info);

    /// Reads the next value, which must be an object or null.
    template <class T, class ReadMember>
    static void ReadObject(JsonReader& reader, T& record, const ReadMember& readMember);
};

}  // namespace Veskar::Framework::Content
