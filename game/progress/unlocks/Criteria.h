#pragma once

// A criterion waits for its prerequisites, and acts when a check finds them all met.

#include <functional>
#include <list>
#include <memory>
#include <vector>

#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Mirel::Game::Unlocks {

struct ICriteria {
    virtual ~ICriteria() = default;

    virtual bool IsCompleted() const = 0;
    virtual bool ShouldBeCheckedOnUpdate() const = 0;
    /// One that is completed passes again.
    virtual void DoCheck() = 0;
};

/// Makes a criterion that needs more than the unlock service knows.
struct ICriteriaProvider {
    virtual ~ICriteriaProvider() = default;
    virtual std::shared_ptr<ICriteria> Construct() = 0;
};

enum class CheckOnUpdate { No, Yes };

class Criteria final : public ICriteria {
public:
    using Prerequisites = std::vector<std::shared_ptr<Framework::Prerequisites::IPrerequisite>>;

    /// `onPassed` may be empty. The prerequisites are asked in order, up to the first that is not met.
    Criteria(std::function<void()> onPassed, CheckOnUpdate checkOnUpdate, Prerequisites prerequisites);

    bool IsCompleted() const override { return _isCompleted; }
    bool ShouldBeCheckedOnUpdate() const override { return _checkOnUpdate == CheckOnUpdate::Yes; }
    void DoCheck() override;

private:
    Prerequisites _prerequisites;
    std::function<void()> _onPassed;
    bool _isCompleted = false;
    CheckOnUpdate _checkOnUpdate;
};

/// Completed with any of its children. A check asks them all in order, so several may pass in one.
class CriteriaOrComposite final : public ICriteria {
public:
    using Children = std::vector<std::shared_ptr<ICriteria>>;

    explicit CriteriaOrComposite(Children children) : _children(std::move(children)) {}

    bool IsCompleted() const override;
    bool ShouldBeCheckedOnUpdate() const override;
    void DoCheck() override;

private:
    Children _children;
};

/// The criteria that are still open, in the order in which they came. One that passes goes at the next check.
class UnlockCriteriaController {
public:
    void Add(std::shared_ptr<ICriteria> criteria) { _criteria.push_back(std::move(criteria)); }

    void CheckAll();
    void CheckUpdate();

private:
    void RemoveCompletedCriteria();

    std::list<std::shared_ptr<ICriteria>> _criteria;  // what passes may add to them in mid-check
};

}  // namespace Veskar::Mirel::Game::Unlocks
