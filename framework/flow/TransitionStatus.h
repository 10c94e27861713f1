#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Veskar::Framework::Flow {

/// How a lifecycle request of a state or a view stands. It changes in place as the request goes on.
template <class StatusEnum>
class TransitionStatus {
public:
    StatusEnum Status() const { return _status; }
    /// Empty unless something went wrong; every line ends with a line break.
    const std::string& ErrorMessage() const { return _errorMessage; }

    void SetStatus(StatusEnum status) { _status = status; }
    void AddErrorMessage(const std::string& line) { _errorMessage += line + '\n'; }

private:
    StatusEnum _status = StatusEnum::OK_InProgress;
    std::string _errorMessage;
};

/// Called once, when the request has completed or failed: often inside the request itself. May be empty.
template <class StatusEnum>
using TransitionResultDelegate = std::function<void(const TransitionStatus<StatusEnum>&)>;

}  // namespace Veskar::Framework::Flow
