#pragma once

#include <exception>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Orvane {

/// Logs a failure under the name of the piece that failed, and says nothing when the same comes again.
void LogFailureOnce(std::string_view piece, const std::exception_ptr& failure);

/// For one of many authored pieces that are stepped or made together, such as the weapons of an actor: one that fails
/// stops none of the others. `nameOf` is asked only then.
template <class NameOf, class Call>
void GuardedPiece(NameOf&& nameOf, Call&& call) {
    try {
        call();
    } catch (...) {
        LogFailureOnce(nameOf(), std::current_exception());
    }
}

}  // namespace Orvane
