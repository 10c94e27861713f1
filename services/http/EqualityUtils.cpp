/*
 * Compares the parts of a request by what they hold.
 */
#include "services/http/EqualityUtils.h"

#include <algorithm>

namespace Veskar::Core::CommunicationServices::Http {

bool EqualityUtils::AreEqual(const SharedBody& first, const SharedBody& second) {
    // With a null on either side the pointers are compared, so two nulls are equal.
    return first && second ? *first == *second : first == second;
}

bool EqualityUtils::AreEqual(const WebHeaders& first, const WebHeaders& second) {
    const auto holdsAll = [](const WebHeaders& whole, const WebHeaders& part) {
        return std::ranges::all_of(part, [&](const auto& header) { return whole.Find(header.first) == header.second; });
    };
    // One direction is not enough: {A: 1} lies within {A: 1, B: 2}, but not the reverse.
    return holdsAll(first, second) && holdsAll(second, first);
}

bool EqualityUtils::AreEqual(const MiddlewareList& first, const MiddlewareList& second) {
    // Entries are dereferenced, so none may be null.
    return std::ranges::is_permutation(first, second, [](const auto& a, const auto& b) { return a->Equals(*b); });
}

}  // namespace Veskar::Core::CommunicationServices::Http
