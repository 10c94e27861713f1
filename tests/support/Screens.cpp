#include "tests/support/Screens.h"

#include <gtest/gtest.h>

#include "engine/inspection/ScreenCheck.h"
#include "tests/support/Files.h"

namespace Orvane {

void ExpectTidyScreen(const std::string& name) {
    LeavePicture(name);
    for (const Finding& finding : CheckScreen()) ADD_FAILURE() << name << ": " << finding;
}

}  // namespace Orvane
