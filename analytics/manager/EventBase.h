#pragma once

#include <string_view>

#include "analytics/manager/PropertyTable.h"

namespace Veskar::Core::Analytics {

/// Something that happened: a name, and properties that providers see in their order.
class EventBase {
public:
    virtual ~EventBase() = default;

    virtual std::string_view Name() const = 0;

    // For a provider that knows events by a token, which differs from store to store.
    virtual std::string_view AdjustAmazonToken() const = 0;
    virtual std::string_view AdjustGpToken() const = 0;
    virtual std::string_view AdjustIosToken() const = 0;
    /// That of the store which this build is made for.
    std::string_view GetAdjustToken() const;

    PropertyTable EventProperties = PropertyTable::Object();
    bool ShouldSendToAppsFlyer = false;
};

/// One without tokens.
class NamedEvent : public EventBase {
public:
    /// `name` outlives the event.
    explicit NamedEvent(const char* name) : _name(name) {}

    std::string_view Name() const final { return _name; }
    std::string_view AdjustAmazonToken() const final { return {}; }
    std::string_view AdjustGpToken() const final { return {}; }
    std::string_view AdjustIosToken() const final { return {}; }

private:
    const char* _name;
};

}  // namespace Veskar::Core::Analytics
