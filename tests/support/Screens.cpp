/*
 * Checks the screen as it is now, drops what the audience can bear, and turns each remaining
 * finding into a test failure.
 */
#include "tests/support/Screens.h"

#include <gtest/gtest.h>

#include "engine/inspection/ScreenCheck.h"
#include "engine/render/Screen.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Orvane {

std::vector<Finding> FindingsFor(Audience audience) {
    std::vector<Finding> findings = CheckScreen();
    if (audience == Audience::Players) return findings;
    std::erase_if(findings, [](const Finding& it) {
        return it.What == Flaw::SmallTouchArea || it.What == Flaw::TouchAreasOverlap || it.What == Flaw::SplitWord;
    });
    return findings;
}

void ExpectTidyScreen(const std::string& name, Audience audience) {
    LeavePicture(name);
    // These failures do not end the test, so one run lists all findings.
    for (const Finding& finding : FindingsFor(audience)) ADD_FAILURE() << name << ": " << finding;
}

void ExpectTidyAtEverySize(TestWorld& world, const std::string& name, Audience audience) {
    for (const Vector2Int size : UsualScreenSizes) {
        Screen::SetSize(size);
        // Frames run between resizing and checking, so that the world can take up the new size.
        world.RunFrames();
        // The usual heights all differ, so no picture overwrites another.
        ExpectTidyScreen(name + "-" + std::to_string(size.y), audience);
    }
}

}  // namespace Orvane
