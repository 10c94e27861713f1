#pragma once

// The tasks that a list may name; its readers make nothing else. A package adds its own where it registers its types.

#include <string_view>

#include "engine/base/Global.h"
#include "engine/reflect/TypeOf.h"
#include "qa/autoplay/AutoplayTask.h"

namespace Veskar::AutoplayFramework {

class AutoplayTaskRegistry {
public:
    struct Entry {
        const TypeInfo* Type = nullptr;  // has its two names and its settings
        std::string Module;
        std::shared_ptr<IAutoplayTask> (*Create)() = nullptr;
    };

    /// Twice is harmless.
    template <std::derived_from<IAutoplayTask> T>
    static void Register(std::string module) {
        Add({&TypeOf<T>(), std::move(module),
             []() -> std::shared_ptr<IAutoplayTask> { return std::make_shared<T>(); }});
    }

    /// Each is null for a task that is not registered.
    static const Entry* Find(std::string_view fullName, std::string_view module);
    static const Entry* FindByShortName(std::string_view name);
    static const Entry* Find(const IAutoplayTask& task);

private:
    static void Add(Entry entry);
    static const Entry* FindFirst(Callback<bool, const Entry&> matches);

    std::vector<Entry> _entries;
};

}  // namespace Veskar::AutoplayFramework
