#pragma once

#include <string>

namespace Orvane {

/// Fails the test with each finding of the screen check, and leaves a picture of that name when GALLERY is set.
void ExpectTidyScreen(const std::string& name);

}  // namespace Orvane
