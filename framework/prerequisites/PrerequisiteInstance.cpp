/*
 * Passes callbacks on to evaluation, and keeps the instances that a list follows. An instance
 * evaluates itself; a list, by its mode, evaluates everything, or just the instance concerned and
 * then itself from kept results. What evaluating does is left to subclasses.
 */
#include "framework/prerequisites/PrerequisiteInstance.h"

#include <algorithm>

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Prerequisites {

using Logging::LogUtils;

PrerequisiteInstanceBase::PrerequisiteInstanceBase(std::shared_ptr<IPrerequisite> prerequisite)
    : _prerequisite(std::move(prerequisite)) {
    // Prerequisite() dereferences this pointer unchecked.
    ORVANE_ASSERT(_prerequisite, "An instance needs a condition to follow.");
}

void PrerequisiteInstanceBase::EvaluationCallback(IPrerequisite& prerequisite) {
    // Compares addresses: an equal condition in another object does not match.
    if (&prerequisite != &Prerequisite())
        return LogUtils::ErrorLog("EvaluationCallback called with non-matching prerequisite");
    Evaluate();
}

PrerequisiteInstanceListBase::PrerequisiteInstanceListBase(std::string name,
                                                           CallbackResponseModeEnum callbackEvaluationMode)
    : _name(std::move(name)), _callbackEvaluationMode(callbackEvaluationMode) {}

IPrerequisiteInstance& PrerequisiteInstanceListBase::GetPrerequisiteInstance(int index) const {
    // With 3 instances, indexes 0 to 2 pass, while -1 and 3 throw.
    if (index < 0 || index >= std::ssize(_prerequisites)) throw ArgumentOutOfRangeError("index");
    return *_prerequisites[index];
}

IPrerequisiteInstance* PrerequisiteInstanceListBase::GetPrerequisiteInstance(const IPrerequisite& prerequisite) const {
    for (const auto& instance : _prerequisites) {
        if (&instance->Prerequisite() == &prerequisite) return instance.get();
    }
    return nullptr;
}

// The instance must not be null, since the lookups dereference what they find. It is neither
// registered for callbacks nor evaluated here.
void PrerequisiteInstanceListBase::AddPrerequisiteInstance(std::shared_ptr<IPrerequisiteInstance> instance) {
    _prerequisites.push_back(std::move(instance));
}

void PrerequisiteInstanceListBase::RemovePrerequisiteInstance(const IPrerequisiteInstance& instance) {
    const auto place = std::ranges::find_if(_prerequisites, [&](const auto& held) { return held.get() == &instance; });
    // Later instances move down one index. This may free the instance, so a caller without a share
    // of its own must not use it afterwards.
    if (place != _prerequisites.end()) _prerequisites.erase(place);
}

void PrerequisiteInstanceListBase::EvaluationCallback(IPrerequisite& prerequisite) {
    switch (_callbackEvaluationMode) {
        case CallbackResponseModeEnum::EvaluateOneAndCheckAll: return EvaluateOnePrerequisiteAndCheckAll(prerequisite);
        case CallbackResponseModeEnum::EvaluateAll: return EvaluateAllPrerequisites();
    }
}

void PrerequisiteInstanceListBase::EvaluateOnePrerequisiteAndCheckAll(const IPrerequisite& prerequisite) {
    IPrerequisiteInstance* instance = GetPrerequisiteInstance(prerequisite);
    if (!instance)
        return LogUtils::ErrorLog("Got Evaluation Callback for prerequisite that doesn't have an instance in the list");

    // Must come first, because Evaluate(false) goes by kept results. With 5 instances, one is
    // evaluated and the other 4 results stand.
    instance->Evaluate();
    Evaluate(false);
}

}  // namespace Veskar::Framework::Prerequisites
