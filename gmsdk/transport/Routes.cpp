#include "gmsdk/transport/Routes.h"

#include "gmsdk/transport/CachedModels.h"

namespace Veskar::GameManager {

Routes::Routes(std::string baseDomain) : _baseDomain(std::move(baseDomain)) {
    Add(RouteKeys::Login, MethodType::POST, "/players/login", AuthType::NoAuth, {LoginResponseModel::AcceptHeader});
}

void Routes::Add(RouteDefinition route) {
    RouteDefinition& entry = _routes[route.key];
    entry = std::move(route);
}

void Routes::Add(RouteKeys key, MethodType method, const std::string& path, AuthType auth,
                 std::vector<std::string> acceptedTypes) {
    AddFromUrl(key, method, HttpDomain() + path, auth, std::move(acceptedTypes));
}

void Routes::Add(RouteKeys key, MethodType method, const std::string& path, std::vector<int> expectedErrors,
                 AuthType auth, std::vector<std::string> acceptedTypes) {
    Add(key, method, path, auth, std::move(acceptedTypes));
    _routes[key].ExpectedErrors = std::move(expectedErrors);
}

void Routes::AddFromUrl(RouteKeys key, MethodType method, std::string url, AuthType auth,
                        std::vector<std::string> acceptedTypes) {
    Add({.key = key, .Url = std::move(url), .Method = method, .Auth = auth, .AcceptHeader = std::move(acceptedTypes)});
}

const RouteDefinition* Routes::Get(RouteKeys key) const {
    const auto found = _routes.find(key);
    return found == _routes.end() ? nullptr : &found->second;
}

}  // namespace Veskar::GameManager
