#include "framework/locator/ServiceManager.h"

#include <algorithm>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Services {

namespace {

struct Entry {
    const std::type_info* Type;  // compared by address: the game is one binary
    void* Object;                // the service as that type
    std::shared_ptr<IService> Service;
};

/// There are a dozen or so, for which a walk is quicker than a hash.
struct Located {
    ~Located() { Clear(); }

    auto Find(const std::type_info& type) {
        return std::find_if(Entries.begin(), Entries.end(), [&](const Entry& entry) { return entry.Type == &type; });
    }

    void Erase(std::vector<Entry>::iterator entry) {
        if (static_cast<std::size_t>(entry - Entries.begin()) < NextToUpdate) --NextToUpdate;
        // Held to the end: its destructor may use the locator.
        const std::shared_ptr<IService> service = std::move(entry->Service);
        Entries.erase(entry);
    }

    void Clear() {
        while (!Entries.empty()) Erase(Entries.end() - 1);
    }

    std::vector<Entry> Entries;
    std::size_t NextToUpdate = 0;
};

}  // namespace

void ServiceManager::Store(const std::type_info& type, void* object, std::shared_ptr<IService> service) {
    if (!service) return;
    if (const void* present = Find(type)) {
        Debug::DebugManager::GetDebug<ServiceManager>()->Warn(
            Format("Attempted to add type {0} to Services Manager but it already exists. Values Equal: {1}.",
                   DottedName(type), present == object ? "True" : "False"));
        return;
    }
    Global<Located>().Entries.push_back({&type, object, std::move(service)});
}

void* ServiceManager::Find(const std::type_info& type) {
    Located& located = Global<Located>();
    const auto entry = located.Find(type);
    return entry == located.Entries.end() ? nullptr : entry->Object;
}

void ServiceManager::Erase(const std::type_info& type) {
    Located& located = Global<Located>();
    if (const auto entry = located.Find(type); entry != located.Entries.end()) located.Erase(entry);
}

void ServiceManager::Update(float deltaTime) {
    Located& located = Global<Located>();
    for (located.NextToUpdate = 0; located.NextToUpdate < located.Entries.size();) {
        // A copy, since a service may remove itself.
        const std::shared_ptr<IService> service = located.Entries[located.NextToUpdate++].Service;
        service->HandleUpdate(deltaTime);
    }
}

void ServiceManager::Reset() {
    Global<Located>().Clear();
}

}  // namespace Veskar::Core::Services
