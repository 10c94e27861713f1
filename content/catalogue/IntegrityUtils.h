#pragma once

#include "content/packs/IntegrityReport.h"

namespace Veskar::Framework::Content::IntegrityUtils {

/// At any depth but `None` the pack's folder must exist. No file is looked at: whoever installs a pack names its folder
/// only when it is whole.
IntegrityReport CreateIntegrityReport(const std::string& path, IntegrityDepth depth);

}  // namespace Veskar::Framework::Content::IntegrityUtils
