#pragma once

#include "services/http/HttpRequest.h"

/// Comparisons by content, where `==` would compare pointers or order.
namespace Veskar::Core::CommunicationServices::Http::EqualityUtils {

/// No body is not the same as an empty one.
bool AreEqual(const SharedBody& first, const SharedBody& second);
bool AreEqual(const WebHeaders& first, const WebHeaders& second);
bool AreEqual(const MiddlewareList& first, const MiddlewareList& second);

}  // namespace Veskar::Core::CommunicationServices::Http::EqualityUtils
