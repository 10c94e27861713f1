#pragma once

#include <string_view>

namespace Veskar::Core {

/// Opens a new mail to nobody in the device's mail program.
void OpenMail(std::string_view subject, std::string_view body);

}  // namespace Veskar::Core
