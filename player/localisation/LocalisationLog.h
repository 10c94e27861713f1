#pragma once

#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Localisation {

/// The one logger of languages, tables and lookups.
inline const auto k_localisationLog = Debug::DebugManager::GetDebug("Veskar.Core.Localisation.LocalisationManager");

}  // namespace Veskar::Core::Localisation
