#pragma once

// Ways for a state to come by its view. All of these answer inside the request, and log nothing. Where what they find
// has no `IFlowViewMono`, they wrap it in a view that only switches it on and off.

#include <typeinfo>

#include "engine/scene/Scenes.h"
#include "framework/flow/IFlowView.h"
#include "framework/flow/IFlowViewProvider.h"

namespace Veskar::Framework::Flow {

class FlowViewProviderRequestStatus : public IFlowViewProviderRequestStatus {
public:
    explicit FlowViewProviderRequestStatus(IFlowViewProvider::RequestDelegate onResult);

    Event<const IFlowViewProviderRequestStatus&> OnResult;

    IFlowViewProvider::RequestStatusEnum Status() const override { return _status; }
    const std::string& ErrorMessage() const override { return _errorMessage; }
    std::shared_ptr<IFlowView> View() const override { return _view; }

    void SetInProgress() { _status = IFlowViewProvider::RequestStatusEnum::OK_InProgress; }
    /// These two raise `OnResult`.
    void CompleteWithView(std::shared_ptr<IFlowView> view);
    void SetNotFoundError(std::string message);

private:
    IFlowViewProvider::RequestStatusEnum _status{};
    std::string _errorMessage;
    std::shared_ptr<IFlowView> _view;
};

class BaseFlowViewProvider : public IFlowViewProvider {
public:
    std::shared_ptr<const IFlowViewProviderRequestStatus> Request(RequestDelegate onResult) override;

protected:
    /// Answers through `_status`, now or later.
    virtual void StartRequest() = 0;
    virtual std::shared_ptr<IFlowView> CreateDefaultView(SceneObject& object);

    /// Answers with the view of a component that a search has found, or that there is none of its type.
    void AnswerSearch(Component* found, const std::type_info& type);

    std::shared_ptr<FlowViewProviderRequestStatus> _status;  ///< of the latest request
};

template <class TMono>
class BaseFindMonoInSceneViewProvider : public BaseFlowViewProvider {
protected:
    virtual TMono* FindMono() = 0;
    void StartRequest() override { AnswerSearch(FindMono(), typeid(TMono)); }
};

/// The first component of the class in the loaded scene, inactive objects included: what nearly every screen uses.
template <class TMono>
class FindMonoInSceneViewProvider : public BaseFindMonoInSceneViewProvider<TMono> {
protected:
    TMono* FindMono() override { return Scenes::FindComponent<TMono>(Include::Inactive); }
};

/// The first one whose object has the name.
template <class TMono>
class FindNamedMonoInSceneViewProvider : public BaseFindMonoInSceneViewProvider<TMono> {
public:
    explicit FindNamedMonoInSceneViewProvider(std::string name) : _name(std::move(name)) {}

protected:
    TMono* FindMono() override {
        for (TMono* mono : Scenes::FindComponents<TMono>(Include::Inactive)) {
            if (mono->GetObject().Name() == _name) return mono;
        }
        return nullptr;
    }

private:
    std::string _name;
};

/// A new view for every request.
template <class View>
class NewFlowViewProvider : public BaseFlowViewProvider {
protected:
    void StartRequest() override { _status->CompleteWithView(std::make_shared<View>()); }
};

}  // namespace Veskar::Framework::Flow
