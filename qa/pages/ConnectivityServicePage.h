#pragma once

// Shows why the game thinks itself online or not, and lets a tester force either, for this session or the next too.

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "services/connectivityservice/ConnectivityService.h"

namespace Veskar::Core::ConnectivityService::Debug {

class ConnectivityServiceDebugMenuPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(ConnectivityServiceDebugMenuPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// Sets up nothing when the locator has no connectivity service.
class ConnectivityServiceDebug : public Component {
public:
    void OnWake() override;
    void OnFrame() override;

private:
    std::string ResponseTimes() const;
    void ErrorShelflife();
    void OnOverrideChanged(int option);
    void OnOverrideNextSessionChanged(bool isOn);

    Ref<Label> _connectionStatusText;
    Ref<Label> _lastEndpointResultText;
    Ref<Label> _networkTypeText;
    Ref<Label> _endPointTime;
    Ref<Label> _endPointTimes;
    Ref<Label> _errorShelfLifeMillisecondsText;
    Ref<TextInput> _refreshRateInput;
    Ref<Dropdown> _connectivityStateDropdown;
    Ref<Toggle> _overrideNextSessionToggle;
    Ref<ConnectivityService> _service;

    ORVANE_MEMBERS(ConnectivityServiceDebug, (), _connectionStatusText, _lastEndpointResultText, _networkTypeText,
                   _endPointTime, _endPointTimes, _errorShelfLifeMillisecondsText, _refreshRateInput,
                   _connectivityStateDropdown, _overrideNextSessionToggle)
};

}  // namespace Veskar::Core::ConnectivityService::Debug
