#pragma once

#include "framework/debug/IDebug.h"
#include "services/secrets/Secrets.h"

namespace Veskar::GameManager {

using Core::Secrets::BodyForLog;

struct ResponseOutcome;

/// The logger of `GameManagerService`, which its routes and sessions share.
const Core::Debug::IDebug& SdkLog();

/// An error; but only a warning when no answer came, as none does for a player in a tunnel.
void LogFailure(const ResponseOutcome& response, Core::Debug::LogMessage message);

}  // namespace Veskar::GameManager
