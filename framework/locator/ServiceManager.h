#pragma once

// The static locator. The shared service packages know nothing of the application's registry and find one another
// here: one instance a class, under exactly the class it was added as. It lives as long as the world, and lets go of
// its services in reverse order.

#include <memory>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Orvane.h"

namespace Veskar::Core::Services {

struct IService {
    virtual ~IService() = default;
    /// Once a frame, with the scaled frame time in seconds.
    virtual void HandleUpdate(float deltaTime) = 0;
};

class ServiceManager {
public:
    ServiceManager() = delete;

    /// An interface is ignored. When `T` has an entry already, that one stays and a warning is logged.
    template <class T>
    static void Add(std::shared_ptr<T> service) {
        if constexpr (!std::is_abstract_v<T>) Store(typeid(T), service.get(), service);
    }

    /// Null when absent, which callers must expect.
    template <class T>
    static T* Get() {
        return static_cast<T*>(Find(typeid(T)));
    }

    template <class T>
    static void Remove() {
        Erase(typeid(T));
    }

    /// Calls every service, as they were added. One that throws ends the round.
    static void Update(float deltaTime);
    static void Reset();

private:
    static void Store(const std::type_info& type, void* object, std::shared_ptr<IService> service);
    static void* Find(const std::type_info& type);
    static void Erase(const std::type_info& type);
};

}  // namespace Veskar::Core::Services
