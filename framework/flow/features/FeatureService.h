#pragma once

// A feature is one optional step that a flow may have to take, such as a consent request. A feature service collects
// those that apply now and hands them out one at a time: the highest priority first, equal ones as they were added.

#include "framework/arbitration/Arbitrator.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::Flow::FlowFeatures {

struct IFeature {
    virtual ~IFeature() = default;
    virtual std::string Name() const = 0;
    /// Read when the feature is queued.
    virtual int Priority() const = 0;
};

template <class T>
struct IFeatureQueue {
    virtual ~IFeatureQueue() = default;
    virtual void Clear() = 0;
    virtual void Add(std::shared_ptr<T> feature) = 0;
    /// Takes the next one out; null when none is left.
    virtual std::shared_ptr<T> TryGetNext() = 0;
};

template <class T>
struct IFeatureService {
    virtual ~IFeatureService() = default;
    /// Clears the queue and adds the features that apply now.
    virtual void RebuildFeatures() = 0;
    virtual std::shared_ptr<T> GetNextFeature() = 0;
};

template <class T>
class ArbitratedFeatureQueue : public IFeatureQueue<T> {
public:
    void Clear() override { _arbitrator.RemoveAllContestants(); }

    void Add(std::shared_ptr<T> feature) override {
        _arbitrator.AddContestant(Contestant::CreateContestant(feature->Priority(), feature, feature->Name()));
    }

    std::shared_ptr<T> TryGetNext() override {
        std::shared_ptr<T> next = _arbitrator.CurrentValue();
        _arbitrator.RemoveContestant(_arbitrator.CurrentWinner());
        return next;
    }

private:
    using Contestant = Arbitration::ArbitrationContestant<int, std::shared_ptr<T>>;

    Arbitration::SortedListArbitrator<int, std::shared_ptr<T>> _arbitrator;
};

template <class T>
class FeatureServiceBase : public IFeatureService<T>, public Service::IService {
public:
    /// Once the queue is empty, every call runs `OnExit` and gives the exit feature.
    std::shared_ptr<T> GetNextFeature() override {
        if (std::shared_ptr<T> next = _featureQueue->TryGetNext()) return next;
        OnExit();
        return _exitFeature;
    }

protected:
    explicit FeatureServiceBase(std::unique_ptr<IFeatureQueue<T>> queue) : _featureQueue(std::move(queue)) {}

    virtual void OnExit() {}

    std::unique_ptr<IFeatureQueue<T>> _featureQueue;
    std::shared_ptr<T> _exitFeature;  ///< null unless a subclass sets it
};

}  // namespace Veskar::Framework::Flow::FlowFeatures
