#pragma once

// Hands each class a logger of its own, and decides where their lines go:
//
//     const auto k_downloaderLog = DebugManager::GetDebug<Downloader>();  // once, in the .cpp
//     k_downloaderLog->WarnFormat("{0} failed, trying again", url);
//
// Loggers may be fetched at any time, even before `main`, but write nowhere until `Initialise` has run, and again
// nowhere once the world has ended. Configuring and listening belong to the main thread.

#include <functional>
#include <memory>
#include <typeinfo>

#include "engine/base/HandlerList.h"
#include "framework/debug/IDebug.h"

namespace Veskar::Core::Debug {

class Appender;
class LoggerRepository;

class DebugManager {
public:
    /// A new logger, named by the full name of the type.
    template <class T>
    static std::shared_ptr<IDebug> GetDebug() {
        return GetDebug(typeid(T));
    }
    static std::shared_ptr<IDebug> GetDebug(const std::type_info& type);
    /// For code that is no class: a dotted name such as "Veskar.Core.Json".
    static std::shared_ptr<IDebug> GetDebug(std::string name);

    /// Sends everything from Info upwards to the engine's log. Every `Initialise` replaces what an earlier one set.
    static void Initialise(bool useNullAssertProvider = false);
    /// From XML as `ConfigurationBuilder` writes it. What is wrong with it is logged, and the rest is taken.
    static void Initialise(const std::string& config, bool useNullAssertProvider = false);
    static void Initialise(const char*, bool = false) = delete;  // would be taken for the flag
    /// Sends all levels to this one appender.
    static void Initialise(std::shared_ptr<Appender> appender, bool useNullAssertProvider = false);

    static Debug::AssertProvider::IAssertProvider& AssertProvider();
    static void SetAssertProvider(bool useNullAssertProvider);
    static LoggerRepository& GetLoggerRepository();

    /// An error straight into the engine's log, however the loggers are configured.
    static void EmergencyLog(std::string_view message);

    /// The first ten breadcrumbs that nobody heard are kept, and a new listener gets them at once.
    static Subscription SubscribeToBreadcrumbs(const Referable* owner,
                                               std::function<void(const std::string&)> listener);
    static void UnsubscribeFromBreadcrumbs(Subscription subscription);
    static void BreadcrumbLeft(const std::string& breadcrumb);
};

}  // namespace Veskar::Core::Debug
