/*
 * Writes each call to the engine's log as indented JSON, with a coloured tag in front that names
 * the method.
 */
#include "analytics/providers/EditorAnalyticsProvider.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Core::Analytics {
namespace {

constexpr bool k_indented = true;

}  // namespace

void EditorAnalyticsProvider::SendEvent(EventBase& event) {
    // The flag is logged too, as it decides whether `AppsFlyerAdapter` would pass the event on.
    const JsonValue whole = JsonValue::Object({{"Name", event.Name()},
                                               {"EventProperties", event.EventProperties},
                                               {"ShouldSendToAppsFlyer", event.ShouldSendToAppsFlyer}});
    // The JSON goes in as an argument, so its own braces are not part of the format text.
    Log::Info(Format("<color=orange>AnalyticsProvider::[SendEvent]</color> {0} - {1}", event.Name(),
                     whole.ToJson(k_indented)));
}

void EditorAnalyticsProvider::GdprOptOut(bool optOut) {
    Log::Info(Format("<color=orange>AnalyticsProvider::[GdprOptOut]</color> {0}", optOut));
}

void EditorAnalyticsProvider::SetUserProperties(const PropertyTable& properties) {
    Log::Info("<color=orange>AnalyticsProvider::[SetUserProperties]</color> " + properties.ToJson(k_indented));
}

}  // namespace Veskar::Core::Analytics
