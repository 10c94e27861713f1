#include "framework/flow/views/ViewProviders.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/flow/views/SceneObjectViews.h"

namespace Veskar::Framework::Flow {

FlowViewProviderRequestStatus::FlowViewProviderRequestStatus(IFlowViewProvider::RequestDelegate onResult) {
    if (onResult) OnResult.Subscribe(std::move(onResult));
}

void FlowViewProviderRequestStatus::CompleteWithView(std::shared_ptr<IFlowView> view) {
    _view = std::move(view);
    _status = IFlowViewProvider::RequestStatusEnum::OK_Complete;
    OnResult.Raise(*this);
}

void FlowViewProviderRequestStatus::SetNotFoundError(std::string message) {
    _errorMessage = std::move(message);
    _status = IFlowViewProvider::RequestStatusEnum::Error_NotFound;
    OnResult.Raise(*this);
}

std::shared_ptr<const IFlowViewProviderRequestStatus> BaseFlowViewProvider::Request(RequestDelegate onResult) {
    const auto status = _status = std::make_shared<FlowViewProviderRequestStatus>(std::move(onResult));
    StartRequest();
    return status;
}

std::shared_ptr<IFlowView> BaseFlowViewProvider::CreateDefaultView(SceneObject& object) {
    return std::make_shared<FVSceneObjectBasicPresentation>(&object);
}

void BaseFlowViewProvider::AnswerSearch(Component* found, const std::type_info& type) {
    if (!found)
        return _status->SetNotFoundError(Format("Could not find object of type {0} in scene.", DottedName(type)));
    auto* screen = As<IFlowViewMono>(found);
    _status->CompleteWithView(screen ? screen->GetFlowView() : CreateDefaultView(found->GetObject()));
}

}  // namespace Veskar::Framework::Flow
