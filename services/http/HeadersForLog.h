#pragma once

#include <string>
#include <string_view>

#include "engine/net/WebHeaders.h"

namespace Veskar::Core::CommunicationServices::Http {

/// A header's value as a log may show it: a secret masked, an address without its query.
std::string HeaderValueForLog(std::string_view name, std::string_view value);

/// A line "name: value" for each header.
std::string HeadersForLog(const WebHeaders& headers);

}  // namespace Veskar::Core::CommunicationServices::Http
