#pragma once

// Which font stands for which in each language. A group's key is the name of the font that labels are authored with.

#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Veskar::Core::Localisation {

struct LocalisedTyplexFontGroup {
    struct LanguageFontPair {
        std::string LanguageIdentifier;  // a language code; not used in the reference font
        std::string AssetPath;           // a path and no reference, so that a font is loaded only when it is needed

        ORVANE_MEMBERS(LanguageFontPair, (), LanguageIdentifier, AssetPath)
        static void Describe(RulesOf<LanguageFontPair>& rules);
    };

    std::string FontKey;
    LanguageFontPair ReferenceFont;
    /// A language that overrides one group has to override all, or the others keep the font they happen to have.
    std::vector<LanguageFontPair> FontOverrides;

    ORVANE_MEMBERS(LocalisedTyplexFontGroup, (), FontKey, ReferenceFont, FontOverrides)
};

struct LocalisedTyplexFontGroupLibrary : Asset {
    std::vector<LocalisedTyplexFontGroup> FontGroups;

    ORVANE_MEMBERS(LocalisedTyplexFontGroupLibrary, (Asset), FontGroups)
};

}  // namespace Veskar::Core::Localisation
