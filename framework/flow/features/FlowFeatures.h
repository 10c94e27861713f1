#pragma once

// Features that are screens: each knows how to move a flow stack to its state.

#include "framework/flow/FSBase.h"
#include "framework/flow/features/FeatureService.h"

namespace Veskar::Framework::Flow::FlowFeatures {

struct IFlowStateFeature : IFeature {
    virtual std::shared_ptr<FlowState> GetOrCreateFeatureFlowState() = 0;
    virtual void MoveToFeature(IFlowStack& stack) = 0;
};

using FlowFeatureQueue = ArbitratedFeatureQueue<IFlowStateFeature>;

class FlowFeatureServiceBase : public FeatureServiceBase<IFlowStateFeature> {
protected:
    FlowFeatureServiceBase() : FeatureServiceBase(std::make_unique<FlowFeatureQueue>()) {}
};

class FlowStateFeatureBase : public IFlowStateFeature {
public:
    /// The full name of the class.
    std::string Name() const override;
    virtual FlowStackOperationType OperationType() const = 0;
    void MoveToFeature(IFlowStack& stack) override;
};

class PopFlowFeature : public FlowStateFeatureBase {
public:
    explicit PopFlowFeature(int priority) : _priority(priority) {}

    int Priority() const override { return _priority; }
    FlowStackOperationType OperationType() const override { return FlowStackOperationType::Pop; }
    std::shared_ptr<FlowState> GetOrCreateFeatureFlowState() override { return nullptr; }

private:
    int _priority;
};

/// Each time it becomes active, it moves its stack on to the next feature. It complains once if it is still active a
/// frame later.
class FSFeatureJunction : public FSBase {
public:
    explicit FSFeatureJunction(std::shared_ptr<FlowFeatureServiceBase> featureService)
        : _featureService(std::move(featureService)) {}

protected:
    void StateEntry_Active() override { _updateCounter = 0; }
    void StateUpdate_Active() override;

    std::shared_ptr<FlowFeatureServiceBase> _featureService;

private:
    int _updateCounter = 0;
};

}  // namespace Veskar::Framework::Flow::FlowFeatures
