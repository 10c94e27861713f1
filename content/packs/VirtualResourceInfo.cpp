/*
 * Copies entries of a virtual map and derives answers from their names and types, leaving the
 * rules for loading to `VirtualUtils`.
 */
#include "content/packs/VirtualResourceInfo.h"

#include "content/packs/VirtualUtils.h"
#include "engine/base/Format.h"

namespace Veskar::Framework::Content {

// `make_shared` calls this constructor again for each hidden entry, which duplicates the whole
// chain. The folder pointer is taken as it is, so a copy still points to the folder of the
// original.
VirtualResourceInfo::VirtualResourceInfo(const VirtualResourceInfo& original)
    : Name(original.Name),
      FileSystemPath(original.FileSystemPath),
      VirtualFolder(original.VirtualFolder),
      Type(original.Type),
      Pack(original.Pack),
      Priority(original.Priority),
      AssetBundle(original.AssetBundle),
      Hides(original.Hides ? std::make_shared<VirtualResourceInfo>(*original.Hides) : nullptr) {}

std::string_view VirtualResourceInfo::Extension() const {
    // The view points into `Name` and must not outlive it. "a.b.txt" gives "txt", and "a." gives
    // an empty view.
    const std::size_t dot = Name.rfind('.');
    return dot == Name.npos ? "" : std::string_view(Name).substr(dot + 1);
}

std::string_view VirtualResourceInfo::NameWithoutExtension() const {
    // Without a dot `rfind` returns `npos`, and `substr` then takes the whole name.
    return std::string_view(Name).substr(0, Name.rfind('.'));
}

bool VirtualResourceInfo::CanLoadAsAsset() const {
    return VirtualUtils::CanLoadVirtualResourceTypeAsAsset(Type);
}

bool VirtualResourceInfo::CanLoadAsData() const {
    return VirtualUtils::CanLoadVirtualResourceTypeAsData(*this);
}

std::string VirtualResourceInfo::GetStructureString() const {
    return Format("{0} ({1})", Name, VirtualUtils::GetSymbolForVirtualResourceType(Type));
}

}  // namespace Veskar::Framework::Content
