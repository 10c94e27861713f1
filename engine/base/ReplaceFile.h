#pragma once

#include "engine/base/Disk.h"

namespace Orvane {

/// Writes the content to `draftPath` in the same folder, flushes it to the disk and renames it to `path`. Whenever the
/// process or the power ends, `path` is the whole old file or the whole new one; after a success it is the new one.
/// Any thread may call.
[[nodiscard]] std::error_code ReplaceFile(const std::string& path, const std::string& draftPath,
                                          std::string_view content, FileAccess access = FileAccess::Usual,
                                          IDisk& disk = SystemDisk());

}  // namespace Orvane
