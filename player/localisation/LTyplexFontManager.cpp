/*
 * Keeps one entry per font key for the base and for each language with overrides, and counts the
 * users of each entry. TryGetFont finds the entry, has the provider load the font if needed, and
 * hands it over with a material if a preset was asked for. RemoveUser gives the font back once the
 * count falls to none. Switching the language moves a mark, counted like a user, from the old
 * fonts to the new.
 */
#include "player/localisation/LTyplexFontManager.h"

#include <utility>

#include "engine/render/Material.h"
#include "player/localisation/FontGroups.h"

namespace Veskar::Core::Localisation {

// All fonts draw into one atlas, so the copy needs no texture of its own.
std::shared_ptr<Material> LTyplexFontManager::FontInfo::GetOrCreateEquivalentMaterial(const Material& reference,
                                                                                      const std::string& presetKey) {
    // The first reference given for a preset decides its material; later calls share that copy,
    // whatever reference they pass.
    std::shared_ptr<Material>& cached = MaterialPresetCache[presetKey];
    if (!cached) cached = reference.Copy();
    return cached;
}

bool LTyplexFontManager::LocaleInfo::AddFont(const std::string& fontKey, const std::string& path) {
    // A key that is taken keeps its first path.
    return Fonts.try_emplace(fontKey, FontInfo{path}).second;
}

LTyplexFontManager::LTyplexFontManager(const LocalisedTyplexFontGroupLibrary* library,
                                       std::shared_ptr<IFontProvider> provider)
    : _fontProvider(std::move(provider)) {
    if (library) InitWithLibrary(*library);
}

void LTyplexFontManager::InitWithLibrary(const LocalisedTyplexFontGroupLibrary& library) {
    for (const LocalisedTyplexFontGroup& group : library.FontGroups) {
        _baseLocale.AddFont(group.FontKey, group.ReferenceFont.AssetPath);
        // Finds the language's entry or makes it, so the overrides of several groups gather in one
        // locale.
        for (const auto& [code, path] : group.FontOverrides)
            _overrideLocales.try_emplace(code, LocaleInfo{code}).first->second.AddFont(group.FontKey, path);
    }
}

LTyplexFontManager::LocaleInfo& LTyplexFontManager::LocaleOf(const std::string& languageCode) {
    const auto found = _overrideLocales.find(languageCode);
    return found == _overrideLocales.end() ? _baseLocale : found->second;
}

void LTyplexFontManager::SetActiveLocale(const std::string& languageCode) {
    // LocaleOf alone would answer with the base for a language without fonts of its own. The
    // pointer stays good because entries of a std::map do not move.
    LocaleInfo* next = _overrideLocales.contains(languageCode) ? &LocaleOf(languageCode) : nullptr;
    if (next == _activeOverrideLocale) return;

    if (LocaleInfo* previous = std::exchange(_activeOverrideLocale, next)) {
        for (auto& [key, font] : previous->Fonts) RemoveUser(font, previous);
    }
    if (!next) return;
    // Only marks the fonts and loads none. One that is loaded later stays until the language
    // changes, even when its other users have gone.
    for (auto& [key, font] : next->Fonts) font.UsedBy.insert(next);
}

bool LTyplexFontManager::TryGetFont(const std::string& locale, const std::string& font,
                                    const FontProvisionDelegate& fontAction, const Material* referenceMaterial,
                                    const std::string& materialPresetKey, FontUser user) {
    FontInfo* info = FindFont(locale, font);
    if (!info) return false;

    // Captures copies of the action and the preset key, since the provider may answer after this
    // call has returned. The reference material is held by pointer and has to live until then.
    const auto deliver = [=](Font* asset) {
        if (!asset) return fontAction(nullptr, nullptr);
        info->FontAsset = asset;
        if (user) info->UsedBy.insert(user);
        const bool hasPreset = referenceMaterial && !materialPresetKey.empty();
        fontAction(asset,
                   hasPreset ? info->GetOrCreateEquivalentMaterial(*referenceMaterial, materialPresetKey) : nullptr);
    };
    // The entry itself is the provider's user, so the provider counts it once however many users
    // are counted here. RemoveUser has to return the font under the same pointer.
    if (!info->FontAsset) return _fontProvider && _fontProvider->Request(info->ResourcePath, deliver, info);
    deliver(info->FontAsset);
    return true;
}

bool LTyplexFontManager::TryGetFontForActiveLocale(const std::string& font, const FontProvisionDelegate& fontAction,
                                                   const Material* referenceMaterial,
                                                   const std::string& materialPresetKey, FontUser user) {
    const LocaleInfo& locale = _activeOverrideLocale ? *_activeOverrideLocale : _baseLocale;
    // The base's key is empty, and LocaleOf falls back to the base for a code it does not find.
    return TryGetFont(locale.Key, font, fontAction, referenceMaterial, materialPresetKey, user);
}

bool LTyplexFontManager::TryReturnFont(const std::string& locale, const std::string& fontKey, FontUser user) {
    FontInfo* info = FindFont(locale, fontKey);
    if (info) RemoveUser(*info, user);
    // True says that the font key exists, not that the user held the font.
    return info != nullptr;
}

LTyplexFontManager::FontInfo* LTyplexFontManager::FindFont(const std::string& locale, const std::string& fontKey) {
    auto& fonts = LocaleOf(locale).Fonts;
    const auto found = fonts.find(fontKey);
    return found == fonts.end() ? nullptr : &found->second;
}

void LTyplexFontManager::RemoveUser(FontInfo& font, FontUser user) {
    // A user who was not counted cannot release a font. A font may also lose its last user without
    // being loaded, when the language changes before anyone asked for it.
    if (font.UsedBy.erase(user) == 0 || font.HasUsages() || !font.FontAsset) return;
    font.MaterialPresetCache.clear();
    // Clears the pointer as it hands the font back, so the next TryGetFont requests it anew. A
    // loaded font implies a provider, as it came from one.
    _fontProvider->Return(std::exchange(font.FontAsset, nullptr), &font);
}

}  // namespace Veskar::Core::Localisation
