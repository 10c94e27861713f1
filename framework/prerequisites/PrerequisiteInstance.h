#pragma once

// Conditions followed over time. An instance keeps the last result of one condition, a list that of a group. How they
// evaluate and where they keep it is up to the subclass; a callback service tells them when to look again.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Framework::Prerequisites {

struct IPrerequisiteInstance {
    virtual ~IPrerequisiteInstance() = default;

    virtual std::string Name() const = 0;
    virtual IPrerequisite& Prerequisite() const = 0;
    virtual bool Met() const = 0;
    virtual float Progress() const = 0;
    virtual float ProgressWeight() const = 0;
    virtual void Evaluate() = 0;
    virtual void EvaluationCallback(IPrerequisite& prerequisite) = 0;
};

class PrerequisiteInstanceBase : public IPrerequisiteInstance {
public:
    explicit PrerequisiteInstanceBase(std::shared_ptr<IPrerequisite> prerequisite);

    std::string Name() const override { return {}; }
    IPrerequisite& Prerequisite() const override { return *_prerequisite; }
    float ProgressWeight() const override { return _progressWeight; }
    /// Evaluates; for another condition than its own it only logs an error.
    void EvaluationCallback(IPrerequisite& prerequisite) override;

protected:
    virtual void SetMet(bool met) = 0;
    virtual void SetProgress(float progress) = 0;

    float _progressWeight = 0;

private:
    std::shared_ptr<IPrerequisite> _prerequisite;
};

struct IPrerequisiteInstanceList {
    virtual ~IPrerequisiteInstanceList() = default;

    virtual std::string Name() const = 0;
    virtual int PrerequisiteInstanceCount() const = 0;
    /// Throws `ArgumentOutOfRangeError`.
    virtual IPrerequisiteInstance& GetPrerequisiteInstance(int index) const = 0;
    /// The first that follows this very condition, or null.
    virtual IPrerequisiteInstance* GetPrerequisiteInstance(const IPrerequisite& prerequisite) const = 0;
    virtual void AddPrerequisiteInstance(std::shared_ptr<IPrerequisiteInstance> instance) = 0;
    /// Its first occurrence only.
    virtual void RemovePrerequisiteInstance(const IPrerequisiteInstance& instance) = 0;

    virtual bool Met() const = 0;
    virtual float Progress() const = 0;
    /// With false it goes by the results that the instances have kept.
    virtual void Evaluate(bool evaluatePrerequisites = true) = 0;
    virtual void EvaluationCallback(IPrerequisite& prerequisite) = 0;
};

/// With the list, whether it is met, and its progress.
using PrerequisiteInstanceListProgressChangedDelegate = Event<IPrerequisiteInstanceList&, bool, float>;

class PrerequisiteInstanceListBase : public IPrerequisiteInstanceList {
public:
    enum class CallbackResponseModeEnum { EvaluateOneAndCheckAll, EvaluateAll };

    PrerequisiteInstanceListBase(std::string name, CallbackResponseModeEnum callbackEvaluationMode);

    std::string Name() const override { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    int PrerequisiteInstanceCount() const override { return static_cast<int>(_prerequisites.size()); }
    IPrerequisiteInstance& GetPrerequisiteInstance(int index) const override;
    IPrerequisiteInstance* GetPrerequisiteInstance(const IPrerequisite& prerequisite) const override;
    void AddPrerequisiteInstance(std::shared_ptr<IPrerequisiteInstance> instance) override;
    void RemovePrerequisiteInstance(const IPrerequisiteInstance& instance) override;
    void EvaluationCallback(IPrerequisite& prerequisite) override;

    PrerequisiteInstanceListProgressChangedDelegate ProgressChangedEvent;

protected:
    virtual void SetMet(bool met) = 0;
    virtual void SetProgress(float progress) = 0;

    void EvaluateOnePrerequisiteAndCheckAll(const IPrerequisite& prerequisite);
    void EvaluateAllPrerequisites() { Evaluate(true); }
    void InvokeProgressChangedEvent() { ProgressChangedEvent.Raise(*this, Met(), Progress()); }

    std::vector<std::shared_ptr<IPrerequisiteInstance>> _prerequisites;

private:
    std::string _name;
    CallbackResponseModeEnum _callbackEvaluationMode;
};

}  // namespace Veskar::Framework::Prerequisites
