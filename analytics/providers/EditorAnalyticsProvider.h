#pragma once

#include "analytics/manager/AnalyticsProvider.h"

namespace Veskar::Core::Analytics {

/// Only writes to the engine's log: for a game that is being worked on, and has no outside party to tell.
class EditorAnalyticsProvider final : public AnalyticsProvider {
public:
    void SendEvent(EventBase& event) override;
    void GdprOptOut(bool optOut) override;
    void SetUserProperties(const PropertyTable& properties) override;
};

}  // namespace Veskar::Core::Analytics
