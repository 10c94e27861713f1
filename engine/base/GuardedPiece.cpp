#include "engine/base/GuardedPiece.h"

#include <string>
#include <unordered_set>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"

namespace Orvane {
namespace {

struct FailuresTold {
    std::unordered_set<std::string> Lines;
};

}  // namespace

void LogFailureOnce(std::string_view piece, const std::exception_ptr& failure) {
    const std::string line = Format("{0} fails: {1}", piece, MessageOf(failure));
    if (Global<FailuresTold>().Lines.insert(line).second) Log::Write(LogLevel::Exception, line);
}

}  // namespace Orvane
