#pragma once

// The server's side of the trusted clock: how the time is asked for, and how the answer is read.

#include <cstdint>
#include <optional>

#include "engine/base/DateTime.h"
#include "services/http/HttpRequestBuilder.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::TimeService::RemoteTime {

constexpr std::uint32_t TimeoutSeconds = 5;

CommunicationServices::Http::HttpRequestBuilder Request(const std::string& httpDomain, const std::string& gameCode);

/// In UTC. None for an answer that tells no time; the log says why.
std::optional<DateTime> Read(const CommunicationServices::Http::IHttpResponse& response);

}  // namespace Veskar::Core::TimeService::RemoteTime
