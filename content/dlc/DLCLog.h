#pragma once

#include "framework/debug/IDebug.h"

namespace Veskar::Core::DLCService {

/// The one logger of files, catalogues and manifests. For any thread.
const Debug::IDebug& DLCLog();

}  // namespace Veskar::Core::DLCService
