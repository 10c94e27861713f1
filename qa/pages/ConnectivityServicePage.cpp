/*
 * Shows the state of the connectivity service in every frame and passes a tester's choices on to
 * it. Waking finds the service, sets the dropdown and the toggle and then subscribes the handlers.
 * Without a service nothing is subscribed, so the handlers use it without a check. The dropdown
 * writes the override for this session; the toggle decides whether the same state is also stored
 * for the next one.
 */
#include "qa/pages/ConnectivityServicePage.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/reflect/Enums.h"

namespace Veskar::Core::ConnectivityService::Debug {
namespace {

std::string_view NameOf(Reachability reachability) {
    if (reachability == Reachability::None) return "None";
    return reachability == Reachability::Carrier ? "Carrier" : "Local";
}

}  // namespace

void ConnectivityServiceDebug::OnWake() {
    _service = Services::ServiceManager::Get<ConnectivityService>();
    if (!_service) return;

    // The place of an option is the number of its state.
    for (const ConnectivityOverrideStates state : EnumValues<ConnectivityOverrideStates>())
        _connectivityStateDropdown->AddOption(Format("Connection Override - {0}", state));
    // Set before the handlers are subscribed below, so the start values do not come back as a
    // tester's choices.
    _connectivityStateDropdown->SetValueSilently(static_cast<int>(_service->ConnectivityOverrideState));
    _overrideNextSessionToggle->SetOnSilently(false);
    // Clears a stored override to match the toggle, which starts off.
    _service->ResetOverrideNextSession();

    _refreshRateInput->OnEditEnded().Subscribe(this, &ConnectivityServiceDebug::ErrorShelflife);
    _connectivityStateDropdown->OnValueChanged().Subscribe(this, &ConnectivityServiceDebug::OnOverrideChanged);
    _overrideNextSessionToggle->OnValueChanged().Subscribe(this,
                                                           &ConnectivityServiceDebug::OnOverrideNextSessionChanged);
}

void ConnectivityServiceDebug::OnFrame() {
    if (!_service) return;

    _connectionStatusText->SetText(Format("Connection Status: {0}", _service->ConnectionStatus()));
    _lastEndpointResultText->SetText(Format("Last Endpoint Result: {0}", _service->LastResponseResult()));
    _networkTypeText->SetText(Format("Network Type: {0}", NameOf(_service->NetworkType())));
    _errorShelfLifeMillisecondsText->SetText(
        Format("Error Shelflife Time: {0}mS", _service->ErrorShelfLifeInMilliseconds()));

    const std::optional<std::int64_t> average = _service->GetQoS().TryGetQoSAverage();
    _endPointTime->SetText("Average Endpoint Response Time: " + (average ? Format("{0}mS", *average) : "N/A"));
    _endPointTimes->SetText("Endpoint Response Times: " + (average ? ResponseTimes() : "N/A"));
}

std::string ConnectivityServiceDebug::ResponseTimes() const {
    const QoS& quality = _service->GetQoS();
    std::vector<std::string> readings;
    // One index reads both lists, so they must run in step: times 120 and 80 with retries 0 and 2
    // give "120mS (0 retries), 80mS (2 retries)".
    for (std::size_t index = 0; index < quality.QoSValues().size(); ++index)
        readings.push_back(Format("{0}mS ({1} retries)", quality.QoSValues()[index], quality.RetryCounts()[index]));
    return Join(readings, ", ");
}

void ConnectivityServiceDebug::ErrorShelflife() {
    // Text that is no number counts as 0, and 0 or less changes nothing: "5000" sets 5000 ms,
    // "abc" leaves the old time. The field is emptied either way.
    const int milliseconds = ParseInt(_refreshRateInput->Text()).value_or(0);
    _refreshRateInput->SetText("");
    if (milliseconds > 0) _service->SetErrorShelfLifeInMilliseconds(milliseconds);
}

void ConnectivityServiceDebug::OnOverrideChanged(int option) {
    _service->ConnectivityOverrideState = static_cast<ConnectivityOverrideStates>(option);
    // With the toggle on, a new choice must replace the state stored earlier, or the old one would
    // stay stored for the next session.
    if (_overrideNextSessionToggle->IsOn()) _service->SetOverrideNextSession(_service->ConnectivityOverrideState);
}

void ConnectivityServiceDebug::OnOverrideNextSessionChanged(bool isOn) {
    _service->SetOverrideNextSession(isOn ? _service->ConnectivityOverrideState
                                          : ConnectivityOverrideStates::NoOverride);
}

}  // namespace Veskar::Core::ConnectivityService::Debug
