#pragma once

#include "framework/debug/IDebug.h"

namespace Veskar::GameManager {

struct ResponseOutcome;

/// The logger of `GameManagerService`, which its routes and sessions share.
const Core::Debug::IDebug& SdkLog();

/// An error; but only a warning when no answer came, as none does for a player in a tunnel.
void LogFailure(const ResponseOutcome& response, Core::Debug::LogMessage message);

/// JSON with its secrets masked. Of any other body only the length: nobody can tell where its secrets stand.
std::string BodyForLog(std::string_view body);

}  // namespace Veskar::GameManager
