/*
 * Keeps a set of shared services, hands each callback to those that implement it and answers
 * look-ups by class. `AddNow` and `RemoveNow` are mirror images: what one enters in the callback
 * lists, the schedules and the type index, the other takes out. The lists hold plain pointers,
 * while `_services` and the queue of additions hold the ownership. `_iterating` decides whether a
 * change happens at once or is queued, and `EndDispatch` carries out the queues. Answers to
 * look-ups by base class are cached, and any change to the registry throws that cache away.
 */
#include "framework/service/ServiceManager.h"

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Service {

namespace {

template <class Subscriber>
void Enlist(std::vector<Subscriber*>& list, IService& service) {
    if (auto* subscriber = dynamic_cast<Subscriber*>(&service)) list.push_back(subscriber);
}

// The service must still be alive here, as `dynamic_cast` reads the object.
template <class Subscriber>
void Delist(std::vector<Subscriber*>& list, IService& service) {
    if (auto* subscriber = dynamic_cast<Subscriber*>(&service)) std::erase(list, subscriber);
}

// Compares addresses and does not look into `service`, so null or an unknown pointer just yields
// `end()`.
auto FindIn(std::vector<std::shared_ptr<IService>>& services, const IService* service) {
    return std::find_if(services.begin(), services.end(), [&](const auto& other) { return other.get() == service; });
}

void WarnOfSeveral(const char* lookUp, const std::type_info& type, std::size_t count) {
    Logging::LogUtils::WarningLog(
        Format("{0} used for type {1} and more than 1 exists ({2}. Returning first registered service.", lookUp,
               DottedName(type), count));
}

}  // namespace

ServiceManager::~ServiceManager() {
    // A dispatch that ended in an exception leaves the flag set. With it cleared, a service whose
    // destructor removes another gets that done at once instead of queued. The last element is
    // looked up anew on each round for the same reason: the list may have shrunk meanwhile.
    _iterating = false;
    while (!_services.empty()) RemoveNow(_services.back().get());
}

bool ServiceManager::AddService(std::shared_ptr<IService> service) {
    // A service whose removal is queued still counts as registered, so adding it back during the
    // same dispatch returns false.
    if (!service || IsRegistered(*service)) return false;
    if (FindIn(_servicesPendingAddition, service.get()) != _servicesPendingAddition.end()) return false;

    if (_iterating) {
        _servicesPendingAddition.push_back(std::move(service));
    } else {
        AddNow(std::move(service));
    }
    return true;
}

bool ServiceManager::RemoveService(const IService* service) {
    if (const auto pending = FindIn(_servicesPendingAddition, service); pending != _servicesPendingAddition.end()) {
        // Moved out before the erase, so that a destructor it sets off runs when the queue is
        // whole again.
        const auto cancelled = std::move(*pending);
        _servicesPendingAddition.erase(pending);
    } else if (!_iterating) {
        // Null or an unknown service is ignored by `RemoveNow`. The queued case below reads the
        // object, hence its own null check.
        RemoveNow(service);
    } else if (service && IsRegistered(*service)) {
        _servicesPendingRemoval.push_back(service);
    }
    return true;
}

void ServiceManager::AddNow(std::shared_ptr<IService> owned) {
    // The reference is to the service and not to the vector's element, so it outlasts a
    // reallocation.
    IService& service = *_services.emplace_back(std::move(owned));
    Enlist(_updateServices, service);
    Enlist(_fixedUpdateServices, service);
    Enlist(_lateUpdateServices, service);
    Enlist(_veryLateUpdateServices, service);
    // A class may inherit both precisions. It then has a pair in each schedule, each with a `Next`
    // of its own.
    if (auto* subscriber = dynamic_cast<ISecondPrecisionScheduledUpdateSubscriber*>(&service)) {
        _secondPrecisionSchedule.push_back({subscriber->NextScheduledUpdateTime(), subscriber});
    }
    if (auto* subscriber = dynamic_cast<IMinutePrecisionScheduledUpdateSubscriber*>(&service)) {
        _minutePrecisionSchedule.push_back({subscriber->NextScheduledUpdateTime(), subscriber});
    }
    Enlist(_appPauseServices, service);
    Enlist(_appFocusServices, service);
    Enlist(_appQuitServices, service);

    // `typeid` of a reference gives the class of the object itself, and `dynamic_cast<void*>` the
    // address where that whole object begins. Only this pairing lets `GetService` cast the `void*`
    // straight to `T*`.
    std::vector<Entry>& ofItsType = _servicesOfType[&typeid(service)];
    if (ofItsType.empty()) _typesInOrder.push_back(&typeid(service));
    ofItsType.push_back({&service, dynamic_cast<void*>(&service)});
    _knownMatches.clear();
}

void ServiceManager::RemoveNow(const IService* removed) {
    const auto place = FindIn(_services, removed);
    if (place == _services.end()) return;

    // Held to the end: its destructor may use the registry, and has to find it in order.
    const std::shared_ptr<IService> owned = std::move(*place);
    _services.erase(place);

    IService& service = *owned;
    Delist(_updateServices, service);
    Delist(_fixedUpdateServices, service);
    Delist(_lateUpdateServices, service);
    Delist(_veryLateUpdateServices, service);
    // Both precisions inherit this base virtually, so a service has just one such subobject and
    // one pointer finds its pairs in either schedule.
    if (const auto* subscriber = dynamic_cast<IScheduledUpdateSubscriber*>(&service)) {
        const auto isItsPair = [&](const ScheduledUpdatePair& pair) { return pair.Subscriber == subscriber; };
        std::erase_if(_secondPrecisionSchedule, isItsPair);
        std::erase_if(_minutePrecisionSchedule, isItsPair);
    }
    Delist(_appPauseServices, service);
    Delist(_appFocusServices, service);
    Delist(_appQuitServices, service);

    const std::type_info* type = &typeid(service);
    std::erase_if(_servicesOfType[type], [&](const Entry& entry) { return entry.Service == &service; });
    // No class may stay in `_typesInOrder` without a service, since `FindImplementing` takes
    // `front()` of its entries unchecked. A class that comes back later goes to the end of the
    // order.
    if (_servicesOfType[type].empty()) {
        _servicesOfType.erase(type);
        std::erase(_typesInOrder, type);
    }
    _knownMatches.clear();
}

const std::vector<ServiceManager::Entry>& ServiceManager::ServicesOf(const std::type_info& type) const {
    // Lets a miss return a reference too, without adding an empty entry to the map.
    static const std::vector<Entry> none;
    const auto found = _servicesOfType.find(&type);
    return found == _servicesOfType.end() ? none : found->second;
}

bool ServiceManager::IsRegistered(const IService& service) const {
    // Only services of the same exact class are compared, not the whole registry.
    const std::vector<Entry>& entries = ServicesOf(typeid(service));
    return std::any_of(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.Service == &service; });
}

void* ServiceManager::FindExact(const std::type_info& type) const {
    const std::vector<Entry>& entries = ServicesOf(type);
    if (entries.size() > 1) WarnOfSeveral("GetService", type, entries.size());
    return entries.empty() ? nullptr : entries.front().Object;
}

void* ServiceManager::FindImplementing(const std::type_info& type, Cast cast) const {
    // A null answer is cached as well: `isNew` is false on the next call and the loop is skipped.
    const auto [known, isNew] = _knownMatches.try_emplace(&type);
    Match& match = known->second;
    for (std::size_t index = 0; isNew && !match.Object && index < _typesInOrder.size(); ++index) {
        const std::vector<Entry>& entries = ServicesOf(*_typesInOrder[index]);
        // One service per class is enough to test, as all of a class give the same answer. With
        // one A and two B that both match, A registered first, the count is 1 and nothing is
        // logged; with two A and one B it is 2 and the first A is returned with a warning.
        if (void* object = cast(*entries.front().Service)) match = {object, entries.size()};
    }
    if (match.Count > 1) WarnOfSeveral("GetServiceImplementing", type, match.Count);
    return match.Object;
}

template <class Subscriber>
void ServiceManager::Dispatch(const std::vector<Subscriber*>& subscribers, void (Subscriber::*callback)()) {
    _iterating = true;
    // The list keeps its length here because changes are queued. A service removed by an earlier
    // callback is therefore still called in this round, and an added one is not.
    for (std::size_t index = 0; index < subscribers.size(); ++index) (subscribers[index]->*callback)();
    EndDispatch();
}

void ServiceManager::EndDispatch() {
    // The flag is cleared and each queue emptied before it is walked, so a change that a
    // destructor asks for is made at once and does not touch the queue in hand.
    _iterating = false;
    for (const IService* service : std::exchange(_servicesPendingRemoval, {})) RemoveNow(service);
    for (auto& service : std::exchange(_servicesPendingAddition, {})) AddNow(std::move(service));
}

void ServiceManager::CheckScheduledUpdateServices(DateTime now) {
    _iterating = true;
    // From 10:00:58 to 10:00:59 only the second schedule is run; from 10:00:59 to 10:01:00 both
    // are. The time of the check is stored last because the steps before it compare with the old
    // one.
    if (now.Second() != _lastScheduleCheckTime.Second()) {
        KeepWaitsIfSetBack(now);
        RunDue(_secondPrecisionSchedule, now);
        if (now.Minute() != _lastScheduleCheckTime.Minute()) RunDue(_minutePrecisionSchedule, now);
        _lastScheduleCheckTime = now;
    }
    EndDispatch();
}

/// What was planned by a fast clock comes after the time that it still had to wait.
void ServiceManager::KeepWaitsIfSetBack(DateTime now) {
    if (now >= _lastScheduleCheckTime) return;
    for (auto* schedule : {&_secondPrecisionSchedule, &_minutePrecisionSchedule}) {
        // The difference is negative. Last check 12:00, `Next` 12:05, now 11:00: `Next` becomes
        // 11:05 and the wait is still five minutes, not sixty-five.
        for (ScheduledUpdatePair& pair : *schedule) pair.Next += now - _lastScheduleCheckTime;
    }
}

void ServiceManager::RunDue(std::vector<ScheduledUpdatePair>& schedule, DateTime now) {
    for (ScheduledUpdatePair& pair : schedule) {
        // A time equal to `now` is due. Each pair is called at most once per check, even if the
        // next time it names has passed already.
        if (pair.Next > now) continue;
        pair.Subscriber->ScheduledUpdate(now);
        pair.Next = pair.Subscriber->NextScheduledUpdateTime();
    }
}

void ServiceManager::UpdateServices() {
    Dispatch(_updateServices, &IUpdateSubscriber::Update);
}

void ServiceManager::FixedUpdateServices() {
    Dispatch(_fixedUpdateServices, &IFixedUpdateSubscriber::FixedUpdate);
}

void ServiceManager::LateUpdateServices() {
    Dispatch(_lateUpdateServices, &ILateUpdateSubscriber::LateUpdate);
}

void ServiceManager::VeryLateUpdateServices() {
    Dispatch(_veryLateUpdateServices, &IVeryLateUpdateSubscriber::VeryLateUpdate);
}

void ServiceManager::AppPausedServices() {
    Dispatch(_appPauseServices, &IAppPauseSubscriber::AppPaused);
}

void ServiceManager::AppResumedServices() {
    Dispatch(_appPauseServices, &IAppPauseSubscriber::AppResumed);
}

void ServiceManager::AppLostFocusServices() {
    Dispatch(_appFocusServices, &IAppFocusSubscriber::AppLostFocus);
}

void ServiceManager::AppGainedFocusServices() {
    Dispatch(_appFocusServices, &IAppFocusSubscriber::AppGainedFocus);
}

void ServiceManager::AppQuitServices() {
    Dispatch(_appQuitServices, &IAppQuitSubscriber::AppQuit);
}

}  // namespace Veskar::Framework::Service
