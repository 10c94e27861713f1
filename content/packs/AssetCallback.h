#pragma once

#include <concepts>
#include <functional>

#include "engine/assets/Asset.h"

namespace Veskar::Framework::Content {

template <class T>
concept AssetKind = std::derived_from<T, Asset>;

/// Told once, from inside a step of the loading routine; null when nothing was loaded.
template <class T>
using AssetCallback = std::function<void(T*)>;

/// For a load that gives nothing but a `T`.
template <AssetKind T>
AssetCallback<Asset> AsCallbackForAnyAsset(AssetCallback<T> callback) {
    return [callback = std::move(callback)](Asset* asset) { callback(static_cast<T*>(asset)); };
}

/// Null unless the asset is of that kind.
inline Asset* IfOfKind(Asset* asset, const std::type_info& kind) {
    return asset && asset->Offer(kind) ? asset : nullptr;
}

}  // namespace Veskar::Framework::Content
