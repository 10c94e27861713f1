#include "qa/endpoints/EndpointControllers.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "framework/debug/DebugManager.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/transport/SdkLog.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::GameManager::Debug {
namespace {

constexpr double k_secondsBetweenPasses = 0.01;
const auto k_endpointLog = Core::Debug::DebugManager::GetDebug<EndpointTestController>();

/// An entry's place is the value of its endpoint.
void ListExercises(Dropdown& dropdown) {
    dropdown.ClearOptions();
    for (const auto endpoint : {EndPointToExercise::FirstLogin, EndPointToExercise::BwfGet})
        dropdown.AddOption(ExerciseFactory::GetExercise(endpoint)->GUIName());
}

EndPointToExercise ChosenIn(const Dropdown& dropdown) {
    return static_cast<EndPointToExercise>(dropdown.Value());
}

DateTime TrustedNow() {
    auto* time = Core::Services::ServiceManager::Get<Core::TimeService::TimeService>();
    return time ? time->UtcNow() : Clock::UtcNow();
}

}  // namespace

void SimpleEndpointController::OnWake() {
    ListExercises(*_exerciseDropdown);
    _requestButton->SetInteractable(true);
    _requestButton->OnClick().Subscribe(this, [this] { RequestPressed(); });
}

Task<> SimpleEndpointController::RequestPressed() {
    const Ref<Button> button = _requestButton;
    const auto exercise = ExerciseFactory::GetExercise(ChosenIn(*_exerciseDropdown));
    button->SetInteractable(false);
    co_await exercise->Start(1, *k_endpointLog);
    if (button) button->SetInteractable(true);
}

void EndpointTestController::OnWake() {
    ListExercises(*_exerciseDropdown);
    ShowRunning(false);
    _exceptionText->SetText("");
    _startButton->OnClick().Subscribe(this, &EndpointTestController::OnStartClicked);
    _stopButton->OnClick().Subscribe(this, &EndpointTestController::OnEndClicked);
    _copyButton->OnClick().Subscribe(this, &EndpointTestController::OnCopyToClipboard);
}

void EndpointTestController::OnFrame() {
    if (!_activeTasks.empty()) _requestsDebugText->SetText(SlotLine());
    if (!_workerTask) return;

    _requestsSentText->SetText(Format("{0} requests sent - {1} responses received", _requestCount, _responseCount));
    if (!_workerTask.HasEnded()) return;

    ShowRunning(false);
    if (_workerTask.HasFailed()) SdkLog().Error(MessageOf(_workerTask.Failure()));
    _workerTask = {};
}

void EndpointTestController::OnStartClicked() {
    const std::optional<int> total = ParseInt(_totalRequestsToSendInput->Text());
    const std::optional<int> interval = ParseInt(_requestIntervalInput->Text());
    const std::optional<int> slots = ParseInt(_concurrentRequests->Text());
    if (!total || !interval || !slots) return;

    const std::optional<int> threshold = ParseInt(_longRunningTaskTimeout->Text());
    _longRunningTimeout = threshold.value_or(0);
    if (!threshold || *slots < 1 || *interval < 0) return;

    _cancellationSource = CancellationSource();
    _workerTask = RequestWorker(*total, *interval, *slots, ChosenIn(*_exerciseDropdown), _cancellationSource.Token());
    ShowRunning(true);
}

void EndpointTestController::OnCopyToClipboard() const {
    Device::SetClipboardText(_exceptionText->Text());
}

Task<> EndpointTestController::RequestWorker(int total, int intervalMs, int slots, EndPointToExercise endpoint,
                                             CancellationToken token) {
    const Ref self(this);
    _requestCount = 0;
    _responseCount = 0;
    _activeTasks.assign(slots, {});

    // A stop ends the wait that is going on, and with it the worker.
    while (self && _responseCount < total) {
        for (int slot = 0; slot < slots; ++slot) {
            TaskTracker& tracker = _activeTasks[slot];
            if (!tracker.RunningTask.HasEnded()) continue;
            if (tracker.RunningTask.HasFailed()) co_return ReportFailure(tracker);
            if (std::exchange(tracker.RunningTask, {})) ++_responseCount;
            if (_requestCount == total) continue;

            tracker = {.RequestNumber = ++_requestCount, .StartStamp = TrustedNow()};
            tracker.RunningTask = ExerciseFactory::GetExercise(endpoint)->Start(_requestCount, SdkLog());
            co_await Delay(intervalMs / 1000.0, token);
            if (!self) co_return;
        }
        co_await Delay(k_secondsBetweenPasses, token);
    }
}

void EndpointTestController::ReportFailure(const TaskTracker& tracker) {
    const std::string failure = MessageOf(tracker.RunningTask.Failure());
    SdkLog().Error(failure);
    _exceptionText->SetText(Format("testbed request={0} :", tracker.RequestNumber) + failure);
}

void EndpointTestController::ShowRunning(bool isRunning) {
    _startButton->SetInteractable(!isRunning);
    _stopButton->SetInteractable(isRunning);
}

std::string EndpointTestController::SlotLine() const {
    const DateTime longAgo = TrustedNow() - TimeSpan::FromMilliseconds(_longRunningTimeout);
    std::string line = "Active Requests -";
    for (const TaskTracker& tracker : _activeTasks) {
        const char* mark = tracker.StartStamp < longAgo ? "!" : "";
        line += tracker.RunningTask ? Format("[{0}{1}] ", tracker.RequestNumber, mark) : "[-] ";
    }
    return line;
}

}  // namespace Veskar::GameManager::Debug
