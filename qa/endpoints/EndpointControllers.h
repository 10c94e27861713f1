#pragma once

// The two screens that exercise the server. Their timings go to the log.

#include <vector>

#include "engine/base/Cancellation.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "qa/endpoints/Exercises.h"

namespace Veskar::GameManager::Debug {

/// One request for each press.
class SimpleEndpointController final : public Component {
public:
    void OnWake() override;
    /// A failure leaves the button off.
    Task<> RequestPressed();

private:
    Ref<Dropdown> _exerciseDropdown;
    Ref<Button> _requestButton;

    ORVANE_MEMBERS(SimpleEndpointController, (Component), _exerciseDropdown, _requestButton)
};

/// The load test: so many requests, so many at once, with a pause after each start. A run goes on while the screen is
/// hidden. It ends when all are answered, when one throws, or when it is stopped, and waits for none that are left.
class EndpointTestController final : public Component {
public:
    void OnWake() override;
    void OnFrame() override;

    /// Starts nothing unless all four fields hold numbers, with a slot at least and no negative pause.
    void OnStartClicked();
    void OnEndClicked() { _cancellationSource.Cancel(); }
    void OnCopyToClipboard() const;

private:
    /// A slot, and the request that it last held.
    struct TaskTracker {
        AnyTask RunningTask;  // empty once it is counted
        int RequestNumber = 0;
        DateTime StartStamp;
    };

    Task<> RequestWorker(int total, int intervalMs, int slots, EndPointToExercise endpoint, CancellationToken token);
    void ReportFailure(const TaskTracker& tracker);
    void ShowRunning(bool isRunning);
    std::string SlotLine() const;

    Ref<Dropdown> _exerciseDropdown;
    Ref<TextInput> _totalRequestsToSendInput;
    Ref<TextInput> _requestIntervalInput;
    Ref<TextInput> _concurrentRequests;
    Ref<TextInput> _longRunningTaskTimeout;
    Ref<Button> _startButton;
    Ref<Button> _stopButton;
    Ref<Label> _requestsSentText;
    Ref<Label> _requestsDebugText;
    Ref<TextInput> _exceptionText;
    Ref<Button> _copyButton;

    CancellationSource _cancellationSource;
    AnyTask _workerTask;  // empty while idle
    std::vector<TaskTracker> _activeTasks;
    int _requestCount = 0;
    int _responseCount = 0;
    int _longRunningTimeout = 10'000;  // milliseconds

    ORVANE_MEMBERS(EndpointTestController, (Component), _exerciseDropdown, _totalRequestsToSendInput,
                   _requestIntervalInput, _concurrentRequests, _longRunningTaskTimeout, _startButton, _stopButton,
                   _requestsSentText, _requestsDebugText, _exceptionText, _copyButton)
};

}  // namespace Veskar::GameManager::Debug
