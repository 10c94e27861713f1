/*
 * Makes the font group library and the two label components known to the type registry, and gives
 * one member of the font pairs its own reader.
 */
#include "player/localisation/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "player/localisation/FontGroups.h"
#include "player/localisation/LocalisedLabels.h"

namespace Veskar::Core::Localisation {

void LocalisedTyplexFontGroup::LanguageFontPair::Describe(RulesOf<LanguageFontPair>& rules) {
    // The member is read through AssetPath::Read, not in the usual form of its type.
    rules.Member(&LanguageFontPair::AssetPath).Form(Orvane::AssetPath::Read);
}

void RegisterTypes(TypeRegistry& types) {
    types.Add<LocalisedTyplexFontGroupLibrary>();
    types.Add<LocalisedTyplex>();
    types.Add<Framework::Localisation::LocalisedText>();
}

}  // namespace Veskar::Core::Localisation
