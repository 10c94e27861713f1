/*
 * Decides whether there is a network and where a connection to a host should go. Both answers
 * start from the shared settings: a forced state comes first, and the system's links are asked
 * last. PlanConnection tries embedded servers, then the table of a development build, then the
 * host itself, and hands back plain data that holds no reference to the settings.
 */
#include "engine/net/Network.h"

#include <algorithm>
#include <array>

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"

namespace Orvane {
namespace {

constexpr double k_secondsBetweenLooks = 1;
constexpr std::array<std::string_view, 4> k_modemNames{"ww", "rmnet", "ccmni", "pdp_ip"};

struct LastLook {
    Reachability Found = Reachability::None;
    double ValidUntil = -1;
};

// getifaddrs lists a link once per address, and ifa_addr may be null, so that is tested before the
// family is read.
bool LeadsOutside(const ifaddrs& link) {
    const bool hasAddress =
        link.ifa_addr && (link.ifa_addr->sa_family == AF_INET || link.ifa_addr->sa_family == AF_INET6);
    return hasAddress && (link.ifa_flags & IFF_RUNNING) && !(link.ifa_flags & IFF_LOOPBACK);
}

Reachability AskSystem() {
    ifaddrs* links = nullptr;
    if (getifaddrs(&links) != 0) return Reachability::Local;  // no way to know: let requests try

    Reachability best = Reachability::None;
    for (const ifaddrs* link = links; link; link = link->ifa_next) {
        if (!LeadsOutside(*link)) continue;
        const std::string_view name = link->ifa_name;
        const bool isModem = std::ranges::any_of(k_modemNames, [&](auto prefix) { return name.starts_with(prefix); });
        // Relies on the order of the enum, None < Carrier < Local: with a modem and another link
        // both up, the answer is Local, whichever is listed first.
        best = std::max(best, isModem ? Reachability::Carrier : Reachability::Local);
    }
    freeifaddrs(links);
    return best;
}

bool IsThisMachine(const std::string& address) {
    in_addr number{};
    if (inet_pton(AF_INET, address.c_str(), &number) == 1) return ntohl(number.s_addr) >> 24 == 127;
    return address == "localhost" || address == "::1";
}

}  // namespace

NetworkSettings& Network::Settings() {
    return Global<NetworkSettings>();
}

Reachability Network::GetReachability() {
    if (Settings().ForcedReachability) return *Settings().ForcedReachability;
    if (Device::IsHeadless()) return Reachability::Local;
    for (const auto& [host, server] : Settings().EmbeddedHosts) {
        if (server) return Reachability::Local;
    }

    LastLook& look = Global<LastLook>();
    // Keeps the answer for a second, so that calls in every frame do not walk the system's links
    // each time.
    if (Clock::UnscaledTime() > look.ValidUntil) look = {AskSystem(), Clock::UnscaledTime() + k_secondsBetweenLooks};
    return look.Found;
}

Ref<IEmbeddedServer> Network::EmbeddedServerOf(const WebAddress& address) {
    const NetworkSettings& settings = Settings();
    // The table wins over an embedded server of the same name, and PlanConnection then finds the
    // host there.
    if (IsDevelopmentBuild && settings.Hosts.contains(address.Host)) return nullptr;
    const auto entry = settings.EmbeddedHosts.find(address.Host);
    return entry == settings.EmbeddedHosts.end() ? nullptr : entry->second;
}

std::optional<ConnectionPlan> Network::PlanConnection(const WebAddress& address) {
    const NetworkSettings& settings = Settings();
    // An optional that holds nothing is not equal to None, so without a forced state the plan goes
    // on.
    if (settings.ForcedReachability == Reachability::None) return std::nullopt;

    if (const Ref<IEmbeddedServer> server = EmbeddedServerOf(address))
        return ConnectionPlan{.Address = "127.0.0.1", .Port = server->Port(), .UsesTls = false, .IsFromTable = true};

    const auto entry = settings.Hosts.find(address.Host);
    if (IsDevelopmentBuild && entry != settings.Hosts.end()) {
        const HostRoute& route = entry->second;
        return ConnectionPlan{.Address = route.Address,
                              .Port = route.Port,
                              .UsesTls = address.IsSecure() && (route.KeepsTls || !IsThisMachine(route.Address)),
                              .IsFromTable = true,
                              .TrustedCertificates = settings.TrustedCertificates};
    }
    if (Device::IsHeadless()) return std::nullopt;
    return ConnectionPlan{.Address = address.Host, .Port = address.Port, .UsesTls = address.IsSecure()};
}

}  // namespace Orvane
