#pragma once

#include <map>

#include "gmsdk/transport/RouteDefinition.h"

namespace Veskar::GameManager {

/// The routes whose answers feed the cache. It begins with the login; a route replaces the one with its key.
class Routes {
public:
    /// `baseDomain` has no scheme and no "api.".
    explicit Routes(std::string baseDomain);

    std::string HttpDomain() const { return "https://api." + _baseDomain; }
    std::string WebSocketDomain() const { return "wss://ws." + _baseDomain; }

    void Add(RouteDefinition route);
    void Add(RouteKeys key, MethodType method, const std::string& path, AuthType auth,
             std::vector<std::string> acceptedTypes);
    void Add(RouteKeys key, MethodType method, const std::string& path, std::vector<int> expectedErrors, AuthType auth,
             std::vector<std::string> acceptedTypes);
    /// For the address of a link.
    void AddFromUrl(RouteKeys key, MethodType method, std::string url, AuthType auth,
                    std::vector<std::string> acceptedTypes);

    /// Null when none is registered.
    const RouteDefinition* Get(RouteKeys key) const;
    const RouteDefinition* operator[](RouteKeys key) const { return Get(key); }

private:
    std::string _baseDomain;
    std::map<RouteKeys, RouteDefinition> _routes;
};

}  // namespace Veskar::GameManager
