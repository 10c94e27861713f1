/*
 * Carries requests to link or unlink a callback to the linkups, and offers the helpers that sign
 * up instances and lists. Registering and unregistering share one route: the linkup for the
 * condition's exact class is asked first, then the fallback, until one takes it. The helpers keep
 * no delegate between the two calls but build an equal one each time.
 */
#include "framework/prerequisites/PrerequisiteCallbackService.h"

#include "framework/prerequisites/PrerequisiteInstance.h"

namespace Veskar::Framework::Prerequisites {
namespace {

// A delegate holds the target's address and a function made for its static type. Both calls must
// therefore see the target as the same interface, or the two delegates would not compare equal.
template <class Target>
PrerequisiteEvaluationDelegate CallbackTo(Target& target) {
    return PrerequisiteEvaluationDelegate::Bind<&Target::EvaluationCallback>(target);
}

}  // namespace

bool PrerequisiteCallbackServiceBase::RegisterPrerequisiteForCallback(IPrerequisite& prerequisite,
                                                                      PrerequisiteEvaluationDelegate callback) {
    return AskLinkups(&IPrerequisiteCallbackLinkup::LinkPrerequisiteCallbacks, prerequisite, callback);
}

bool PrerequisiteCallbackServiceBase::UnregisterPrerequisiteForCallback(IPrerequisite& prerequisite,
                                                                        PrerequisiteEvaluationDelegate callback) {
    return AskLinkups(&IPrerequisiteCallbackLinkup::UnlinkPrerequisiteCallbacks, prerequisite, callback);
}

bool PrerequisiteCallbackServiceBase::AskLinkups(Request request, IPrerequisite& prerequisite,
                                                 PrerequisiteEvaluationDelegate callback) const {
    // A null linkup counts as a refusal, so a service without a fallback answers false for what no
    // type linkup takes.
    const auto accepts = [&](const auto& linkup) { return linkup && (*linkup.*request)(prerequisite, callback); };
    const auto byType = _typeLinkups.find(typeid(prerequisite));
    // When unlinking, a type linkup must refuse a condition that it refused to link, or the
    // fallback that holds it is not asked.
    return (byType != _typeLinkups.end() && accepts(byType->second)) || accepts(_evaluatedLinkup);
}

namespace PrerequisiteCallbackUtils {

void RegisterPrerequisiteInstanceWithCallbackService(IPrerequisiteInstance& instance,
                                                     IPrerequisiteCallbackService& service) {
    service.RegisterPrerequisiteForCallback(instance.Prerequisite(), CallbackTo(instance));
}

void UnregisterPrerequisiteInstanceWithCallbackService(IPrerequisiteInstance& instance,
                                                       IPrerequisiteCallbackService& service) {
    service.UnregisterPrerequisiteForCallback(instance.Prerequisite(), CallbackTo(instance));
}

void RegisterPrerequisiteInstanceListWithCallbackService(IPrerequisiteInstanceList& list,
                                                         IPrerequisiteCallbackService& service) {
    for (int index = 0; index < list.PrerequisiteInstanceCount(); ++index)
        service.RegisterPrerequisiteForCallback(list.GetPrerequisiteInstance(index).Prerequisite(), CallbackTo(list));
}

void UnregisterPrerequisiteInstanceListWithCallbackService(IPrerequisiteInstanceList& list,
                                                           IPrerequisiteCallbackService& service) {
    // Walks the instances held now, so unregister before removing one, or its condition is not
    // reached here.
    for (int index = 0; index < list.PrerequisiteInstanceCount(); ++index)
        service.UnregisterPrerequisiteForCallback(list.GetPrerequisiteInstance(index).Prerequisite(), CallbackTo(list));
}

}  // namespace PrerequisiteCallbackUtils

}  // namespace Veskar::Framework::Prerequisites
