#pragma once

// Finds the font that a group has in a language, loads it on first use and gives it back when its last user has gone.
// The language that is active counts as a user of all its fonts. Main thread only.

#include <memory>

#include "framework/locator/ServiceManager.h"
#include "player/localisation/FontProviders.h"

namespace Orvane {
class Material;
}

namespace Veskar::Core::Localisation {

struct LocalisedTyplexFontGroupLibrary;

class LTyplexFontManager : public Services::IService {
public:
    /// The font is null when it does not exist, the material unless a preset was asked for.
    using FontProvisionDelegate = std::function<void(Font*, std::shared_ptr<Material>)>;

    struct FontInfo {
        std::string ResourcePath;
        Font* FontAsset = nullptr;  // null while it is not loaded
        std::map<std::string, std::shared_ptr<Material>> MaterialPresetCache;
        std::set<FontUser> UsedBy;

        bool HasUsages() const { return !UsedBy.empty(); }
        std::shared_ptr<Material> GetOrCreateEquivalentMaterial(const Material& reference,
                                                                const std::string& presetKey);
    };

    struct LocaleInfo {
        std::string Key;                        // the language code; empty for the base
        std::map<std::string, FontInfo> Fonts;  // by font key

        /// False when the key is taken.
        bool AddFont(const std::string& fontKey, const std::string& path);
    };

    /// Without a library, or without a provider, every request fails.
    LTyplexFontManager(const LocalisedTyplexFontGroupLibrary* library, std::shared_ptr<IFontProvider> provider);
    LTyplexFontManager(const LTyplexFontManager&) = delete;

    const LocaleInfo& BaseLocale() const { return _baseLocale; }
    /// Null while the language has no fonts of its own.
    const LocaleInfo* ActiveOverrideLocale() const { return _activeOverrideLocale; }
    /// The language's own, else the base.
    LocaleInfo& LocaleOf(const std::string& languageCode);

    void SetActiveLocale(const std::string& languageCode);
    void OnLocaleChanged(const std::string& languageCode) { SetActiveLocale(languageCode); }

    /// False when the locale has no such font key: the base does not stand in for a language with fonts of its own.
    bool TryGetFont(const std::string& locale, const std::string& font, const FontProvisionDelegate& fontAction,
                    const Material* referenceMaterial, const std::string& materialPresetKey, FontUser user);
    bool TryGetFontForActiveLocale(const std::string& font, const FontProvisionDelegate& fontAction,
                                   const Material* referenceMaterial, const std::string& materialPresetKey,
                                   FontUser user);
    bool TryReturnFont(const std::string& locale, const std::string& fontKey, FontUser user);

    void HandleUpdate(float /*deltaTime*/) override {}

private:
    void InitWithLibrary(const LocalisedTyplexFontGroupLibrary& library);
    FontInfo* FindFont(const std::string& locale, const std::string& fontKey);
    void RemoveUser(FontInfo& font, FontUser user);

    LocaleInfo _baseLocale;
    std::map<std::string, LocaleInfo> _overrideLocales;
    LocaleInfo* _activeOverrideLocale = nullptr;
    std::shared_ptr<IFontProvider> _fontProvider;
};

}  // namespace Veskar::Core::Localisation
