#pragma once

#include "framework/debug/LoggerRepository.h"

namespace Veskar::Core::Debug {

/// Takes what is sound, and calls `complain` once for each thing that is not.
LoggerConfiguration ReadXmlConfiguration(std::string_view xml, void (*complain)(std::string_view message));

}  // namespace Veskar::Core::Debug
