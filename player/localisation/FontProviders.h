#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {
class Font;
}

namespace Veskar::Core::Localisation {

/// Whoever holds a font. It is only told apart from others, never looked at.
using FontUser = const void*;

struct IFontProvider {
    /// Gets null for a font that does not exist.
    using FontAction = std::function<void(Font*)>;

    virtual ~IFontProvider() = default;
    /// Without a user the font is neither kept nor counted.
    virtual bool Request(const std::string& path, FontAction fontLoadedAction, FontUser user) = 0;
    /// False for a font that it has not lent.
    virtual bool Return(Font* asset, FontUser user) = 0;
};

/// Loads each path once, however many ask for it, and frees it when the last of them has returned it.
class CachingFontProviderBase : public IFontProvider {
public:
    bool Request(const std::string& path, FontAction fontLoadedAction, FontUser user) override;
    bool Return(Font* asset, FontUser user) override;

protected:
    using FontLoadedDelegate = std::function<void(const std::string& path, Font*)>;

    /// May answer inside the call or later.
    virtual bool LoadInternal(const std::string& path, FontLoadedDelegate fontLoadedAction) = 0;
    virtual bool FreeInternal(Font* asset) = 0;

private:
    struct CachedFont {
        Font* Asset = nullptr;
        std::set<FontUser> UsedBy;
    };
    struct Waiting {
        FontUser User;
        FontAction Action;
    };

    void OnAssetLoaded(const std::string& path, Font* asset);

    std::map<std::string, CachedFont> _cachedAssetsByPath;
    std::map<Font*, std::string> _pathForAsset;
    std::map<std::string, std::vector<Waiting>> _loadingAssets;
};

/// The fonts that ship with the game. The asset library owns them, so nothing is freed.
class ResourcesCachingFontProvider : public CachingFontProviderBase {
protected:
    bool LoadInternal(const std::string& path, FontLoadedDelegate fontLoadedAction) override;
    bool FreeInternal(Font* /*asset*/) override { return true; }
};

}  // namespace Veskar::Core::Localisation
