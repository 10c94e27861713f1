#pragma once

// The permission to track, which only an iPhone asks for.

#include <memory>

#include "engine/base/Task.h"
#include "engine/base/Version.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::Framework::Consent {

enum class AuthorisationStatus { NotDetermined, Determined };

struct IDeviceInfoProvider {
    virtual ~IDeviceInfoProvider() = default;

    virtual Orvane::Version Version() const = 0;
    virtual BuildManager::Platform Platform() const = 0;
};

class DeviceInfoProvider final : public IDeviceInfoProvider {
public:
    DeviceInfoProvider();

    /// The application's; 0.0 when it cannot be read.
    Orvane::Version Version() const override { return _version; }
    BuildManager::Platform Platform() const override { return BuildManager::Build::Data().GetPlatform(); }

private:
    Orvane::Version _version;
};

struct IAttAuthorisationStatusProvider {
    virtual ~IAttAuthorisationStatusProvider() = default;

    virtual AuthorisationStatus Status() const = 0;
};

struct AttAuthorisationStatusProvider final : IAttAuthorisationStatusProvider {
    AuthorisationStatus Status() const override { return AuthorisationStatus::NotDetermined; }
};

struct IAttProvider {
    virtual ~IAttProvider() = default;

    virtual AuthorisationStatus Status() const = 0;
    virtual float TimeOutSeconds() const = 0;
    virtual void SetTimeOutSeconds(float seconds) = 0;
    /// Whether the system was asked, not what the player answered.
    virtual Task<bool> TryRequestAttAsync() = 0;
    virtual bool CanShowAtt() const = 0;
};

class AttProvider final : public IAttProvider {
public:
    AttProvider(std::shared_ptr<IDeviceInfoProvider> deviceInfoProvider,
                std::shared_ptr<IAttAuthorisationStatusProvider> attAuthorisationStatusProvider)
        : _deviceInfoProvider(std::move(deviceInfoProvider)),
          _attAuthorisationStatusProvider(std::move(attAuthorisationStatusProvider)) {}

    AuthorisationStatus Status() const override { return _attAuthorisationStatusProvider->Status(); }
    float TimeOutSeconds() const override { return _timeOutSeconds; }
    void SetTimeOutSeconds(float seconds) override { _timeOutSeconds = seconds; }
    Task<bool> TryRequestAttAsync() override;
    bool CanShowAtt() const override;

private:
    std::shared_ptr<IDeviceInfoProvider> _deviceInfoProvider;
    std::shared_ptr<IAttAuthorisationStatusProvider> _attAuthorisationStatusProvider;
    float _timeOutSeconds = 5;
};

}  // namespace Veskar::Framework::Consent
