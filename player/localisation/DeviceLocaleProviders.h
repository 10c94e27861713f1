#pragma once

#include <string>
#include <vector>

namespace Veskar::Core::Localisation::DeviceLocaleProviders {

/// As the device reports it; any of the three may be empty.
struct DeviceLocaleRepresentation {
    std::string LanguageCode;
    std::string CountryCode;
    std::string ScriptCode;
};

struct IDeviceLocaleProvider {
    virtual ~IDeviceLocaleProvider() = default;
    /// Most preferred first.
    virtual std::vector<DeviceLocaleRepresentation> GetPreferredLocales() const = 0;
};

/// Asks the device. One from before there were lists of locales has only its first.
class AndroidDeviceLocaleProvider : public IDeviceLocaleProvider {
public:
    std::vector<DeviceLocaleRepresentation> GetPreferredLocales() const override;
};

class DummyDeviceLocaleProvider : public IDeviceLocaleProvider {
public:
    std::vector<DeviceLocaleRepresentation> GetPreferredLocales() const override { return {{"en", "US", "Latn"}}; }
};

}  // namespace Veskar::Core::Localisation::DeviceLocaleProviders
