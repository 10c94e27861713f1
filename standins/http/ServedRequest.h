#pragma once

#include <map>
#include <string>

#include "engine/net/WebHeaders.h"

namespace Orvane {

/// A request as it reached the stand-in server.
struct ServedRequest {
    std::string Method;
    std::string Path;   // as sent, still percent-encoded
    std::string Query;  // likewise, without its "?"
    WebHeaders Headers;
    std::string Body;
    std::map<std::string, std::string> Segments;  // what the route's "{name}"s stood for, decoded
};

}  // namespace Orvane
