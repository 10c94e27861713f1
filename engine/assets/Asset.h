#pragma once

// The base of everything that is loaded by path. A new kind needs three things: it derives from `Asset`, lists its
// members, and has its line in the package's `Types.cpp`. Its files then begin with `"$type": "ItsName"`.

#include <string>
#include <typeinfo>

#include "engine/base/Ref.h"
#include "engine/reflect/IAsset.h"
#include "engine/reflect/Members.h"

namespace Orvane {

class Asset : public IAsset, public Referable {
public:
    Asset();
    /// A copy has the name of its original, a number of its own and no path.
    Asset(const Asset& original);
    Asset& operator=(const Asset& original);
    ~Asset() override;

    /// The last word of its path, unless it was given another.
    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    /// Empty for an asset that was made in code or written in place.
    const std::string& Path() const { return _path; }

    /// No other asset has this number, and none has 0.
    int Number() const { return _number; }

    /// Runs once when its members have been read, and on a copy. The assets it refers to have had their turn, except
    /// where they refer back to it. What it throws is logged with the name of the file.
    virtual void OnLoaded() {}

    /// What stands for this asset where a `wanted` is asked for: as a rule itself, or null if it is of another kind.
    virtual void* Offer(const std::type_info& wanted);

private:
    friend class AssetLibrary;

    std::string _name;
    std::string _path;
    int _number;
};

/// A file as it is: any that no other kind claims, and JSON that names no "$type" and is no template.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string bytes = "") : _bytes(std::move(bytes)) {}

    const std::string& Bytes() const { return _bytes; }
    /// Without a byte order mark.
    std::string_view Text() const;

private:
    std::string _bytes;
    ORVANE_MEMBERS(TextAsset, (Asset), _bytes)
};

}  // namespace Orvane
