/*
 * Numbers assets from one shared counter, and answers when an asset is asked for as another type
 * or as text.
 */
#include "engine/assets/Asset.h"

#include "engine/base/Global.h"
#include "engine/reflect/TypeInfo.h"

namespace Orvane {
namespace {

struct AssetCounter {
    int Last = 0;
};

}  // namespace

// Raised before it is read, so the first number is 1.
Asset::Asset() : _number(++Global<AssetCounter>().Last) {}

// Delegates for a fresh number; the path stays empty.
Asset::Asset(const Asset& original) : Asset() {
    _name = original._name;
}

Asset& Asset::operator=(const Asset& original) {
    _name = original._name;
    return *this;
}

Asset::~Asset() = default;

void* Asset::Offer(const std::type_info& wanted) {
    return AnyObject::Of(this).As(wanted);
}

// The view points into `_bytes` and must not outlive them.
std::string_view TextAsset::Text() const {
    constexpr std::string_view k_byteOrderMark = "\xEF\xBB\xBF";
    return std::string_view(_bytes).substr(_bytes.starts_with(k_byteOrderMark) ? k_byteOrderMark.size() : 0);
}

}  // namespace Orvane
