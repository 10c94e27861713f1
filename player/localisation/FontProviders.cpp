/*
 * Shares loaded fonts among their users. A request is answered from the cache, joins a load under
 * way or starts one, and the end of a load serves those who wait. The maps by path and by font are
 * filled and emptied together, since a font comes back by its pointer alone.
 */
#include "player/localisation/FontProviders.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/render/Font.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Localisation {
namespace {

const auto k_fontProviderLog = Debug::DebugManager::GetDebug<CachingFontProviderBase>();

std::string NameOfUser(FontUser user) {
    return ToText(reinterpret_cast<std::uintptr_t>(user), "X");
}

}  // namespace

bool CachingFontProviderBase::Request(const std::string& path, FontAction fontLoadedAction, FontUser user) {
    if (!user) {
        k_fontProviderLog->Debug("Loading font " + path + " unmanaged (no user provided)");
        return LoadInternal(path, [fontLoadedAction](const std::string&, Font* asset) {
            if (fontLoadedAction) fontLoadedAction(asset);
        });
    }

    if (const auto cached = _cachedAssetsByPath.find(path); cached != _cachedAssetsByPath.end()) {
        CachedFont& font = cached->second;
        font.UsedBy.insert(user);
        k_fontProviderLog->DebugFormat("Font {0} provided from cache to user #{1} {2}", path, font.UsedBy.size(),
                                       NameOfUser(user));
        if (fontLoadedAction) fontLoadedAction(font.Asset);
        return true;
    }

    std::vector<Waiting>& waiting = _loadingAssets[path];
    // A user who already waits is served once, through the action given first.
    if (std::ranges::count(waiting, user, &Waiting::User) > 0) return true;
    waiting.push_back({user, std::move(fontLoadedAction)});
    if (waiting.size() > 1) {
        k_fontProviderLog->DebugFormat("User #{0} {1} added to active request for font {2}", waiting.size(),
                                       NameOfUser(user), path);
        return true;
    }
    k_fontProviderLog->DebugFormat("Request for font {0} started for user {1}", path, NameOfUser(user));
    // The user is queued before this call because the answer may come inside it. The reference to
    // the queue is stale afterwards, as OnAssetLoaded takes the queue out of the map.
    return LoadInternal(path, [this](const std::string& loaded, Font* asset) { OnAssetLoaded(loaded, asset); });
}

void CachingFontProviderBase::OnAssetLoaded(const std::string& path, Font* asset) {
    if (asset) {
        _cachedAssetsByPath[path].Asset = asset;
        _pathForAsset[asset] = path;
        k_fontProviderLog->Debug("Font " + path + " loaded and cached");
    }

    // Taken out before the actions run, so an action may request the same path without changing
    // the list being walked. After a failure nothing is cached, and a later request loads again.
    const auto waiting = _loadingAssets.extract(path);
    if (!waiting) return;
    for (const auto& [user, action] : waiting.mapped()) {
        if (asset) _cachedAssetsByPath[path].UsedBy.insert(user);
        k_fontProviderLog->DebugFormat("User {0} will be served with font {1}", NameOfUser(user), path);
        if (action) action(asset);
    }
}

bool CachingFontProviderBase::Return(Font* asset, FontUser user) {
    const auto path = _pathForAsset.find(asset);
    if (!user || path == _pathForAsset.end()) return false;

    std::set<FontUser>& users = _cachedAssetsByPath.at(path->second).UsedBy;
    users.erase(user);
    if (!users.empty()) return true;

    // The cache entry goes first, because its key is read from the entry erased next.
    _cachedAssetsByPath.erase(path->second);
    _pathForAsset.erase(path);
    FreeInternal(asset);
    return true;
}

bool ResourcesCachingFontProvider::LoadInternal(const std::string& path, FontLoadedDelegate fontLoadedAction) {
    Font* asset = Assets::Load<Font>(path);
    // Answers before returning, with null as well, so that those who wait hear of a failure.
    fontLoadedAction(path, asset);
    return asset != nullptr;
}

}  // namespace Veskar::Core::Localisation
