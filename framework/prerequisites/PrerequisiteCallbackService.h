#pragma once

// Tells instances and lists when a condition is worth evaluating again. Whoever is registered must be unregistered
// before it goes: the service only looks at conditions and at the targets of callbacks.

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Framework::Prerequisites {

struct IPrerequisiteInstance;
struct IPrerequisiteInstanceList;

/// One operation of one object. Two are equal when both are the same, so one made afresh finds the registered one.
class PrerequisiteEvaluationDelegate {
public:
    /// `Bind<&Quest::Reconsider>(quest)`
    template <auto Operation, class Target>
    static PrerequisiteEvaluationDelegate Bind(Target& target) {
        return {&target, [](void* called, IPrerequisite& prerequisite) {
                    std::invoke(Operation, *static_cast<Target*>(called), prerequisite);
                }};
    }

    void operator()(IPrerequisite& prerequisite) const { _call(_target, prerequisite); }
    bool operator==(const PrerequisiteEvaluationDelegate&) const = default;

private:
    using Call = void (*)(void*, IPrerequisite&);
    PrerequisiteEvaluationDelegate(void* target, Call call) : _target(target), _call(call) {}

    void* _target;
    Call _call;
};

/// What a linkup keeps of one registration.
struct PrerequisiteDelegatePair {
    IPrerequisite* Prerequisite;
    PrerequisiteEvaluationDelegate Delegate;

    bool operator==(const PrerequisiteDelegatePair&) const = default;
};

/// Knows when some conditions may have changed, and calls back then. Each answer says whether it took the condition.
struct IPrerequisiteCallbackLinkup {
    virtual ~IPrerequisiteCallbackLinkup() = default;

    virtual bool LinkPrerequisiteCallbacks(IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) = 0;
    virtual bool UnlinkPrerequisiteCallbacks(IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) = 0;
};

struct IPrerequisiteCallbackService {
    virtual ~IPrerequisiteCallbackService() = default;

    virtual bool RegisterPrerequisiteForCallback(IPrerequisite& prerequisite,
                                                 PrerequisiteEvaluationDelegate callback) = 0;
    virtual bool UnregisterPrerequisiteForCallback(IPrerequisite& prerequisite,
                                                   PrerequisiteEvaluationDelegate callback) = 0;
};

/// A subclass provides the linkups.
class PrerequisiteCallbackServiceBase : public IPrerequisiteCallbackService {
public:
    bool RegisterPrerequisiteForCallback(IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) override;
    bool UnregisterPrerequisiteForCallback(IPrerequisite& prerequisite,
                                           PrerequisiteEvaluationDelegate callback) override;

protected:
    /// By the exact class of a condition.
    std::unordered_map<std::type_index, std::shared_ptr<IPrerequisiteCallbackLinkup>> _typeLinkups;
    /// For every condition that no type linkup takes.
    std::shared_ptr<IPrerequisiteCallbackLinkup> _evaluatedLinkup;

private:
    using Request = decltype(&IPrerequisiteCallbackLinkup::LinkPrerequisiteCallbacks);
    bool AskLinkups(Request request, IPrerequisite& prerequisite, PrerequisiteEvaluationDelegate callback) const;
};

namespace PrerequisiteCallbackUtils {

void RegisterPrerequisiteInstanceWithCallbackService(IPrerequisiteInstance& instance,
                                                     IPrerequisiteCallbackService& service);
void UnregisterPrerequisiteInstanceWithCallbackService(IPrerequisiteInstance& instance,
                                                       IPrerequisiteCallbackService& service);

/// Each condition that the list has now, with a callback to the list itself.
void RegisterPrerequisiteInstanceListWithCallbackService(IPrerequisiteInstanceList& list,
                                                         IPrerequisiteCallbackService& service);
void UnregisterPrerequisiteInstanceListWithCallbackService(IPrerequisiteInstanceList& list,
                                                           IPrerequisiteCallbackService& service);

}  // namespace PrerequisiteCallbackUtils

}  // namespace Veskar::Framework::Prerequisites
