/*
 * Deals damage at a steady beat to whoever is inside an area. Entering and leaving only edit the
 * list of receivers, apart from an optional first hit; the fixed step advances the timers and
 * calls `Tick` when the delay is full. A dealer that may sleep first works out the steps it has
 * missed, so its beat stays that of one which never slept. The overlap checker orders areas by a
 * global serial and removes those that must give way.
 */
#include "game/combat/damage/AreaStayDamageDealer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/base/Maths.h"

namespace Veskar::Mirel::Game {
namespace {

struct CheckersMade {
    std::uint64_t Count = 0;
};

}  // namespace

std::shared_ptr<AreaStayDamageDealer> AreaStayDamageDealer::Create(const DamageSource& source,
                                                                   const AreaStayTiming& timing,
                                                                   IInteractionController& controller) {
    // The three registrations share ownership of one object, so the controller keeps the dealer
    // alive even if the caller drops the result.
    const auto dealer = std::make_shared<AreaStayDamageDealer>(source, timing);
    controller.RegisterEnter(dealer);
    controller.RegisterExit(dealer);
    controller.RegisterFixedUpdate(dealer);
    return dealer;
}

AreaStayDamageDealer::AreaStayDamageDealer(const DamageSource& source, const AreaStayTiming& timing)
    : DamageDealer(source), _timing(timing), _lastStep(Clock::StepNumber()) {
    // So that a touch allocates nothing. Those that sleep are claws: there are thousands, and they meet few.
    _receivers.reserve(timing.SleepsUntouched ? 4 : 64);
}

void AreaStayDamageDealer::OnEnter(Collider& other) {
    if (!_transform || !IsMatching(other)) return;

    // Two areas that meet are both told of it: the newer one stays.
    if (auto* theirs = other.GetComponent<AreaStayDamageOverlapChecker>()) {
        const auto* ours = _transform->GetObject().GetComponent<AreaStayDamageOverlapChecker>();
        // An area without a checker of its own has no serial to compare, so it counts as the newer
        // one.
        if (!ours || ours->IsNewerThan(*theirs)) theirs->CheckLayerToDestroy(_damageCategory, _transform->Position());
    }

    auto* receiver = other.GetComponent<IDamageReceiver>();
    if (!receiver) return;

    // The handle is taken before any damage. If the first hit kills, it already reads as none,
    // whereas one taken afterwards could belong to the receiver's next life.
    const Ref<IDamageReceiver> visitor = receiver->UntilKilled();
    if (_timing.IsDamageOnInitialContact && Clock::HasReached(_timing.Duration, _totalTimer))
        DealDamage(receiver, &other, _transform->Position(), _timing.Delay);
    if (std::ranges::find(_receivers, visitor) == _receivers.end()) _receivers.push_back(visitor);
    _other = other;
}

void AreaStayDamageDealer::OnExit(Collider& other) {
    if (IsMatching(other)) Forget(other.GetComponent<IDamageReceiver>());
}

void AreaStayDamageDealer::Forget(const IDamageReceiver* receiver) {
    // Entries are blanked and not erased, so that the indexes stay valid if someone leaves while
    // `Tick` walks the list. The next step sweeps them out.
    for (Ref<IDamageReceiver>& visitor : _receivers)
        if (visitor == receiver) visitor = nullptr;
}

void AreaStayDamageDealer::OnFixedUpdate() {
    if (_timing.SleepsUntouched) MakeUpForSleep();
    _totalTimer += Clock::StepLength;
    std::erase(_receivers, nullptr);
    if (!Clock::HasReached(_timing.Duration, _totalTimer)) return;

    _timer += Clock::StepLength;
    if (!Clock::HasReached(_timer, _timing.Delay)) return;
    // Set to zero, without carrying over any excess, so each beat is a whole number of steps.
    // `MakeUpForSleep` counts on this.
    _timer = 0;
    if (!_receivers.empty() || _timing.ForceNotifyHit) Tick();
}

void AreaStayDamageDealer::MakeUpForSleep() {
    // The current step is left out, since the caller adds it itself: last run at step 10 and now
    // at 15, four steps were missed.
    const std::int64_t missedSteps = Clock::StepNumber() - std::exchange(_lastStep, Clock::StepNumber()) - 1;
    if (missedSteps <= 0) return;

    // With a delay of 0.5 and a step of 0.02 this gives 25. The small deduction keeps a quotient
    // just above 25 from being rounded up to 26, and the minimum of 1 prevents a division by zero
    // when there is no delay. A timer at 20 steps that missed 12 then resumes at 32 % 25 = 7.
    const std::int64_t stepsPerTick = std::max(1, ToInt(std::ceil(_timing.Delay / Clock::StepLength - 0.001f)));
    _timer = (std::llround(_timer / Clock::StepLength) + missedSteps) % stepsPerTick * double{Clock::StepLength};
    _totalTimer += missedSteps * double{Clock::StepLength};
}

void AreaStayDamageDealer::Tick() {
    if (!_transform) return;

    const Vector3 position = _transform->Position();
    int count = 0;
    // Walked by index with the size read anew, because dealing damage can run listeners that add
    // to the list.
    for (std::size_t index = 0; index < _receivers.size(); ++index)
        count += DealDamage(_receivers[index].Get(), _other.Get(), position, _timing.Delay) != DamageType::None;
    if (count == 0 && !_timing.ForceNotifyHit) return;

    NotifyOnHit(_other.Get());
    NotifyOnDeal(count);
}

void AreaStayDamageDealer::Reset() {
    _timer = _totalTimer = 0;
    // Otherwise the time spent in the pool would be counted as missed steps.
    _lastStep = Clock::StepNumber();
    Clear();
}

void AreaStayDamageDealer::Clear() {
    _receivers.clear();
}

AreaStayDamageOverlapChecker::AreaStayDamageOverlapChecker() : _serial(++Global<CheckersMade>().Count) {}

void AreaStayDamageOverlapChecker::CheckLayerToDestroy(const DamageCategory* category, Vector3 position) {
    if (category != _damageCategory || Distance(GetTransform().Position(), position) > _radius) return;
    if (_isRecycled)
        GetObject().SetActive(false);
    else
        GetObject().Destroy();
}

void AreaStayDamageOverlapChecker::Renew() {
    _serial = ++Global<CheckersMade>().Count;
    _isRecycled = true;
}

}  // namespace Veskar::Mirel::Game
