#pragma once

// Whether there is a network, and where a host is found on it. Headless, only the hosts of the table exist, so
// neither a test nor a run without a window can reach the world outside by accident.

#include <map>
#include <optional>
#include <string>

#include "engine/net/Address.h"

namespace Orvane {

enum class Reachability { None, Carrier, Local };

/// Where a connection really goes.
struct HostRoute {
    std::string Address;
    int Port = 0;
    /// A route to this machine goes without TLS unless it says so here. Any other route keeps it.
    bool KeepsTls = false;
};

struct NetworkSettings {
    /// None: what the system tells, headless a local network. Forced to `None`, every connection fails at once.
    std::optional<Reachability> ForcedReachability;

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

/// None when the host cannot be reached from this run.
std::optional<ConnectionPlan> PlanConnection(const WebAddress& address);

}  // namespace Network

}  // namespace Orvane
