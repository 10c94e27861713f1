#pragma once

#include "framework/debug/IDebug.h"

namespace Veskar::GameManager {

/// The logger of `GameManagerService`, which its routes and sessions share.
const Core::Debug::IDebug& SdkLog();

/// JSON with its secrets masked. Of any other body only the length: nobody can tell where its secrets stand.
std::string BodyForLog(std::string_view body);

}  // namespace Veskar::GameManager
