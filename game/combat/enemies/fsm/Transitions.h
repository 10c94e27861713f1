#pragma once

#include <memory>
#include <string>

namespace Veskar::Mirel::Game::Enemies::FSM {

namespace Transition {
struct ITransitionData;
}

struct ITransitionInfoProvider {
    virtual ~ITransitionInfoProvider() = default;
    virtual const std::string& NextStateId() const = 0;
    virtual bool IsSatisfied() const = 0;
};

/// The way out of a state.
struct ITransition : ITransitionInfoProvider {
    virtual void Update(float deltaTime) = 0;
    virtual void Reset() = 0;
    /// Whether it is sure to be satisfied before so many more seconds have passed.
    virtual bool EndsWithin(float /*seconds*/) const { return false; }
};

class DurationTransition final : public ITransition {
public:
    DurationTransition(float duration, std::string nextStateId)
        : _duration(duration), _nextStateId(std::move(nextStateId)) {}

    const std::string& NextStateId() const override { return _nextStateId; }
    bool IsSatisfied() const override { return _isSatisfied; }
    bool EndsWithin(float seconds) const override { return _duration - _timer < seconds; }

    void Update(float deltaTime) override;
    void Reset() override;

private:
    float _duration;
    float _timer = 0;
    bool _isSatisfied = false;
    std::string _nextStateId;
};

namespace TransitionFactory {

/// Throws for a description that is missing or of an unknown class.
std::unique_ptr<ITransition> GetProvider(const Transition::ITransitionData* transitionData);

}  // namespace TransitionFactory
}  // namespace Veskar::Mirel::Game::Enemies::FSM
