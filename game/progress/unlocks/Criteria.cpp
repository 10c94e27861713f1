/*
 * Runs the checks that let criteria pass. The controller first drops what an earlier check
 * completed, then asks those that remain. A composite hands the check on to its children, and is
 * completed through them.
 */
#include "game/progress/unlocks/Criteria.h"

#include <algorithm>

namespace Veskar::Mirel::Game::Unlocks {

Criteria::Criteria(std::function<void()> onPassed, CheckOnUpdate checkOnUpdate, Prerequisites prerequisites)
    : _prerequisites(std::move(prerequisites)), _onPassed(std::move(onPassed)), _checkOnUpdate(checkOnUpdate) {}

void Criteria::DoCheck() {
    // An empty list counts as met, so a criterion without prerequisites passes at its first check.
    if (!std::ranges::all_of(_prerequisites, [](const auto& prerequisite) { return prerequisite->IsMet(); })) return;

    if (_onPassed) _onPassed();
    // Set only after the call returns: if that throws, the criterion stays open and a later check
    // tries again.
    _isCompleted = true;
}

bool CriteriaOrComposite::IsCompleted() const {
    return std::ranges::any_of(_children, &ICriteria::IsCompleted);
}

bool CriteriaOrComposite::ShouldBeCheckedOnUpdate() const {
    return std::ranges::any_of(_children, &ICriteria::ShouldBeCheckedOnUpdate);
}

void CriteriaOrComposite::DoCheck() {
    for (const auto& child : _children) child->DoCheck();
}

void UnlockCriteriaController::CheckAll() {
    RemoveCompletedCriteria();
    // A criterion added by one that passes goes to the end of the list, and is still reached by
    // this loop.
    for (const auto& criteria : _criteria) criteria->DoCheck();
}

void UnlockCriteriaController::CheckUpdate() {
    RemoveCompletedCriteria();
    for (const auto& criteria : _criteria)
        if (criteria->ShouldBeCheckedOnUpdate()) criteria->DoCheck();
}

void UnlockCriteriaController::RemoveCompletedCriteria() {
    _criteria.remove_if(std::mem_fn(&ICriteria::IsCompleted));
}

}  // namespace Veskar::Mirel::Game::Unlocks
