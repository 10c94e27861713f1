/*
 * Lets a state obtain its view without knowing where it comes from; the outcome, an error text and
 * the view itself arrive together in one status object.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Veskar::Framework::Flow {

struct IFlowView;
struct IFlowViewProviderRequestStatus;

/// Supplies a state's view when the state initialises.
struct IFlowViewProvider {
    // Success comes first here, unlike in the transition enums, so a value-initialised status
    // reads as complete.
    enum class RequestStatusEnum { OK_Complete, OK_InProgress, Error_NotFound };
    using RequestDelegate = std::function<void(const IFlowViewProviderRequestStatus&)>;

    virtual ~IFlowViewProvider() = default;
    virtual std::shared_ptr<const IFlowViewProviderRequestStatus> Request(RequestDelegate onResult) = 0;
};

struct IFlowViewProviderRequestStatus {
    virtual ~IFlowViewProviderRequestStatus() = default;
    virtual IFlowViewProvider::RequestStatusEnum Status() const = 0;
    virtual const std::string& ErrorMessage() const = 0;
    virtual std::shared_ptr<IFlowView> View() const = 0;
};

}  // namespace Veskar::Framework::Flow
