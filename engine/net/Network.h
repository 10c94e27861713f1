#pragma once

// Whether there is a network, and where a host is found on it. Headless, only embedded hosts and those of the
// table exist, so neither a test nor a run without a window can reach the world outside by accident.

#include <map>
#include <optional>
#include <string>

#include "engine/base/Ref.h"

namespace Orvane {

struct WebAddress;

enum class Reachability { None, Carrier, Local };

/// Where a connection really goes.
struct HostRoute {
    std::string Address;
    int Port = 0;
    /// A route to this machine goes without TLS unless it says so here. Any other route keeps it.
    bool KeepsTls = false;
};

/// A server inside this program, which speaks plain HTTP on loopback and answers on the main thread. On the virtual
/// clock its requests go out one by one, in the order asked, and the next frame waits for each answer.
struct IEmbeddedServer {
    enum class Pace { Prompt, HeldBack };

    virtual ~IEmbeddedServer() = default;

    virtual int Port() const = 0;
    /// Answers the requests that have come. `HeldBack`: one of these answers is late on purpose, or never ends.
    virtual Pace ServeArrived() = 0;
};

struct NetworkSettings {
    /// None: what the system tells, headless a local network. Forced to `None`, every connection fails at once.
    std::optional<Reachability> ForcedReachability;

    /// By host, in lower case; they hold in every build, unless the table leads them elsewhere.
    /// While one of them lives there is a network.
    std::map<std::string, Ref<IEmbeddedServer>> EmbeddedHosts;

    // Only development builds look at these two.
    /// Leads a host, named in lower case, elsewhere. A certificate must still be that of the host.
    std::map<std::string, HostRoute> Hosts;
    /// PEM text of certificates that vouch for the hosts of the table.
    std::string TrustedCertificates;
};

/// How to connect for one address. Plain data, for the threads that do it.
struct ConnectionPlan {
    std::string Address;
    int Port = 0;
    bool UsesTls = true;
    bool IsFromTable = false;
    std::string TrustedCertificates;
};

namespace Network {

NetworkSettings& Settings();

/// Cheap enough for every frame.
Reachability GetReachability();

/// None for a host that is served elsewhere.
Ref<IEmbeddedServer> EmbeddedServerOf(const WebAddress& address);

/// None when the host cannot be reached from this run.
std::optional<ConnectionPlan> PlanConnection(const WebAddress& address);

}  // namespace Network

}  // namespace Orvane
