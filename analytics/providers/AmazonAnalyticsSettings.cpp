/*
 * Loads the settings asset on construction and throws an error naming its path if there is none,
 * so that `Settings` never dereferences a null pointer.
 */
#include "analytics/providers/AmazonAnalyticsSettings.h"

#include "engine/assets/Assets.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"

namespace Veskar::Core::Analytics {

AmazonAnalyticsSettingsConfiguration::AmazonAnalyticsSettingsConfiguration()
    : _settingsInstance(Assets::Load<AmazonAnalyticsSettings>(SettingsFilePath)) {
    if (!_settingsInstance) throw InvalidOperationError(Format("This build has no \"{0}\".", SettingsFilePath));
}

}  // namespace Veskar::Core::Analytics
