#include "tests/support/Screens.h"

#include <gtest/gtest.h>

#include "engine/inspection/ScreenCheck.h"
#include "engine/render/Screen.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Orvane {

void ExpectTidyScreen(const std::string& name, Audience audience) {
    LeavePicture(name);
    for (const Finding& finding : CheckScreen()) {
        const bool isBearable = finding.What == Flaw::SmallTouchArea || finding.What == Flaw::TouchAreasOverlap ||
                                finding.What == Flaw::SplitWord;
        if (audience == Audience::Players || !isBearable) ADD_FAILURE() << name << ": " << finding;
    }
}

void ExpectTidyAtEverySize(TestWorld& world, const std::string& name, Audience audience) {
    for (const Vector2Int size : {Vector2Int{1280, 720}, {1080, 2340}, {720, 1280}}) {
        Screen::SetSize(size);
        world.RunFrames();
        ExpectTidyScreen(name + "-" + std::to_string(size.y), audience);
    }
}

}  // namespace Orvane
