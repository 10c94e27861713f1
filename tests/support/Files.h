#pragma once

#include <string>

namespace Orvane {

/// Empty when there is no such file.
std::string ContentOf(const std::string& path);

/// With GALLERY set to a folder, leaves a picture of the screen there to be looked at.
void LeavePicture(const std::string& name);

}  // namespace Orvane
