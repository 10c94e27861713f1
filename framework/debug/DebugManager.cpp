/*
 * Joins loggers, assertions and breadcrumbs to the state they share. A logger holds just its name
 * and asks the one LoggerRepository on each call, so loggers made early follow whatever is
 * configured later. Breadcrumbs go another way: they move to the main thread and are raised to the
 * listeners, or wait there for the first one.
 */
#include "framework/debug/DebugManager.h"

#include <atomic>
#include <vector>

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/debug/ConfigurationBuilder.h"
#include "framework/debug/LoggerRepository.h"
#include "framework/debug/XmlConfigurator.h"

namespace Veskar::Core::Debug {
namespace {

constexpr std::size_t k_maxUnsentBreadcrumbs = 10;

// Has no lock, because BreadcrumbLeft posts itself to the main thread before it touches this.
struct Breadcrumbs {
    Event<const std::string&> Left;
    std::vector<std::string> Unsent;
};

// Other threads log and assert, so these settings cannot live in a `Global`. This one only takes them back.
std::atomic<bool> g_usesNullAssertProvider = false;

// Holds no data; its destructor does the work. An empty configuration has no appenders and a root
// level of Off, which silences the loggers.
struct ResetWithTheWorld {
    ~ResetWithTheWorld() {
        DebugManager::GetLoggerRepository().Configure({});
        g_usesNullAssertProvider = false;
    }
};

class StandardDebugProvider final : public IDebug {
public:
    explicit StandardDebugProvider(std::string name) : _name(std::move(name)) {}

    AssertProvider::IAssertProvider& Assert() const override { return DebugManager::AssertProvider(); }

    bool IsEnabled(Level level) const override { return DebugManager::GetLoggerRepository().IsEnabled(_name, level); }

    void Write(Level level, const LogMessage& message, const std::exception_ptr& failure) const override {
        // The event views the name and the text without copying them, so an appender that keeps a
        // line must copy it.
        DebugManager::GetLoggerRepository().Write({_name, level, message, failure});
    }

private:
    void WriteBreadcrumb(const std::string& breadcrumb) const override { DebugManager::BreadcrumbLeft(breadcrumb); }

    std::string _name;
};

}  // namespace

std::shared_ptr<IDebug> DebugManager::GetDebug(const std::type_info& type) {
    return GetDebug(DottedName(type));
}

std::shared_ptr<IDebug> DebugManager::GetDebug(std::string name) {
    return std::make_shared<StandardDebugProvider>(std::move(name));
}

void DebugManager::Initialise(bool useNullAssertProvider) {
    Initialise(Logging::DefaultConfigurations::GetDevelopmentDefault().BuildXml(), useNullAssertProvider);
}

void DebugManager::Initialise(const std::string& config, bool useNullAssertProvider) {
    SetAssertProvider(useNullAssertProvider);
    // Complaints go straight to the engine's log, since the loggers may still be silent at this
    // point. XML that cannot be parsed gives an empty configuration, and with it silence.
    GetLoggerRepository().Configure(ReadXmlConfiguration(config, EmergencyLog));
}

void DebugManager::Initialise(std::shared_ptr<Appender> appender, bool useNullAssertProvider) {
    SetAssertProvider(useNullAssertProvider);
    // Overwrites a threshold the caller has set. The appender must not be null.
    appender->Threshold = Level::Verbose;
    GetLoggerRepository().Configure({.Appenders = {std::move(appender)}, .RootLevel = Level::Verbose});
}

AssertProvider::IAssertProvider& DebugManager::AssertProvider() {
    // Made on first use, so asserting works even before main. A reference kept by a caller does
    // not follow a later SetAssertProvider.
    static NullAssertProvider silent;
    static Platform::Orvane::AssertProvider::OrvaneAssertProvider logging;
    if (g_usesNullAssertProvider) return silent;
    return logging;
}

void DebugManager::SetAssertProvider(bool useNullAssertProvider) {
    // Brings the resetting object into being. Each Initialise passes through here, so the loggers'
    // configuration is taken back as well.
    Global<ResetWithTheWorld>();
    g_usesNullAssertProvider = useNullAssertProvider;
}

LoggerRepository& DebugManager::GetLoggerRepository() {
    static LoggerRepository repository;
    return repository;
}

void DebugManager::EmergencyLog(std::string_view message) {
    Log::Error(message);
}

Subscription DebugManager::SubscribeToBreadcrumbs(const Referable* owner,
                                                  std::function<void(const std::string&)> listener) {
    Breadcrumbs& breadcrumbs = Global<Breadcrumbs>();
    const Subscription subscription = breadcrumbs.Left.Subscribe(owner, std::move(listener));
    // Subscribing has to come first, or BreadcrumbLeft would find no listener and store the texts
    // again. The exchange empties the list before the replay, so none is delivered twice.
    for (const std::string& unsent : std::exchange(breadcrumbs.Unsent, {})) BreadcrumbLeft(unsent);
    return subscription;
}

void DebugManager::UnsubscribeFromBreadcrumbs(Subscription subscription) {
    Global<Breadcrumbs>().Left.Unsubscribe(subscription);
}

void DebugManager::BreadcrumbLeft(const std::string& breadcrumb) {
    // The lambda copies the text, as the caller's string may be gone by the time the main thread
    // runs it.
    if (!MainThread::IsCurrent()) return MainThread::Post([breadcrumb] { BreadcrumbLeft(breadcrumb); });

    Breadcrumbs& breadcrumbs = Global<Breadcrumbs>();
    // Of twelve breadcrumbs left before anyone listens, the first ten wait and the last two are
    // dropped.
    if (!breadcrumbs.Left.IsEmpty()) {
        breadcrumbs.Left.Raise(breadcrumb);
    } else if (breadcrumbs.Unsent.size() < k_maxUnsentBreadcrumbs) {
        breadcrumbs.Unsent.push_back(breadcrumb);
    }
}

}  // namespace Veskar::Core::Debug
