#pragma once

// A registry holds the services of one lifetime (the application's, or a scene's), finds them by type and calls them.
//
// Services are sorted into one list per callback when they are added, so a dispatch is a flat loop in the order of
// registration that allocates nothing. Additions and removals asked for during a dispatch wait for its end, removals
// first. A service that throws ends that dispatch, and the waiting changes wait for the end of the next one.
// When the registry goes, it lets go of its services in reverse order: each may count on those added before it.

#include <memory>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "framework/service/IService.h"

namespace Veskar::Framework::Service {

class ServiceManager {
public:
    ServiceManager() = default;
    ServiceManager(const ServiceManager&) = delete;
    ServiceManager& operator=(const ServiceManager&) = delete;
    ~ServiceManager();

    /// False when the service is null, registered already or waiting to be.
    bool AddService(std::shared_ptr<IService> service);
    /// Makes a service and adds it.
    template <class T, class... Args>
    T& AddNewService(Args&&... arguments) {
        auto service = std::make_shared<T>(std::forward<Args>(arguments)...);
        AddService(service);
        return *service;
    }
    /// Always true. The service ends here unless somebody else shares it.
    bool RemoveService(const IService* service);

    /// The first service whose class is exactly `T`, or null. Warns when there are several. One hash of a pointer.
    template <class T>
    T* GetService() const {
        return static_cast<T*>(FindExact(typeid(T)));
    }

    /// Of the first class that is, derives from or implements `T`, the first service; or null. Warns when that class
    /// has several. The answer is kept until the registry changes, so asking again costs what `GetService` does.
    template <class T>
    T* GetServiceImplementing() const {
        constexpr Cast cast = [](IService& service) -> void* { return dynamic_cast<T*>(&service); };
        return static_cast<T*>(FindImplementing(typeid(T), cast));
    }

    /// All whose class is exactly `T`. For set-up code, like the next one: each call makes a list.
    template <class T>
    std::vector<T*> GetServices() const {
        std::vector<T*> found;
        for (const Entry& entry : ServicesOf(typeid(T))) found.push_back(static_cast<T*>(entry.Object));
        return found;
    }

    /// Class after class as they were first registered.
    template <class T>
    std::vector<T*> GetServicesImplementing() const {
        std::vector<T*> found;
        for (const std::type_info* type : _typesInOrder) {
            for (const Entry& entry : ServicesOf(*type)) {
                if (T* service = dynamic_cast<T*>(entry.Service)) found.push_back(service);
            }
        }
        return found;
    }

    void UpdateServices();
    void FixedUpdateServices();
    void LateUpdateServices();
    void VeryLateUpdateServices();
    /// Calls the scheduled subscribers that are due, if the second of `now` (UTC) is not that of the last check.
    void CheckScheduledUpdateServices(DateTime now);
    void AppPausedServices();
    void AppResumedServices();
    void AppLostFocusServices();
    void AppGainedFocusServices();
    void AppQuitServices();

private:
    using Cast = void* (*)(IService&);

    struct Entry {
        IService* Service;
        void* Object;  // the service as its exact class
    };

    struct Match {
        void* Object = nullptr;
        std::size_t Count = 0;  // of the class that matched
    };

    struct ScheduledUpdatePair {
        DateTime Next;
        IScheduledUpdateSubscriber* Subscriber;
    };

    const std::vector<Entry>& ServicesOf(const std::type_info& type) const;
    void* FindExact(const std::type_info& type) const;
    void* FindImplementing(const std::type_info& type, Cast cast) const;
    bool IsRegistered(const IService& service) const;

    void AddNow(std::shared_ptr<IService> service);
    void RemoveNow(const IService* service);
    template <class Subscriber>
    void Dispatch(const std::vector<Subscriber*>& subscribers, void (Subscriber::*callback)());
    void EndDispatch();
    void KeepWaitsIfSetBack(DateTime now);
    static void RunDue(std::vector<ScheduledUpdatePair>& schedule, DateTime now);

    std::vector<std::shared_ptr<IService>> _services;

    std::vector<IUpdateSubscriber*> _updateServices;
    std::vector<IFixedUpdateSubscriber*> _fixedUpdateServices;
    std::vector<ILateUpdateSubscriber*> _lateUpdateServices;
    std::vector<IVeryLateUpdateSubscriber*> _veryLateUpdateServices;
    std::vector<ScheduledUpdatePair> _secondPrecisionSchedule;
    std::vector<ScheduledUpdatePair> _minutePrecisionSchedule;
    DateTime _lastScheduleCheckTime;
    std::vector<IAppPauseSubscriber*> _appPauseServices;
    std::vector<IAppFocusSubscriber*> _appFocusServices;
    std::vector<IAppQuitSubscriber*> _appQuitServices;

    // The game is linked into one binary, where a type has one `type_info`: its address serves as the key, and no
    // name is ever hashed or compared.
    std::unordered_map<const std::type_info*, std::vector<Entry>> _servicesOfType;
    std::vector<const std::type_info*> _typesInOrder;
    mutable std::unordered_map<const std::type_info*, Match> _knownMatches;

    std::vector<std::shared_ptr<IService>> _servicesPendingAddition;
    std::vector<const IService*> _servicesPendingRemoval;
    bool _iterating = false;
};

}  // namespace Veskar::Framework::Service
