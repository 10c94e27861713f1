#include "qa/debugmenu/DebugMenuSettings.h"

#include "engine/base/Text.h"
#include "engine/device/Preferences.h"

namespace Veskar::DebugMenuFramework::Storage {

bool DebugMenuStorage::IsDebugPlayer() {
    return ParseBool(Trim(Preferences::GetText(KStorageKey))).value_or(false);
}

void DebugMenuStorage::SetIsDebugPlayer(bool isDebugPlayer) {
    Preferences::SetText(KStorageKey, isDebugPlayer ? "True" : "False");
}

}  // namespace Veskar::DebugMenuFramework::Storage
