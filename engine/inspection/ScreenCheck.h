#pragma once

// Looks over all that is shown for what a player would call broken: `EXPECT_THAT(CheckScreen(), IsEmpty())`.
//
// What is meant is let be: a control may carry texts and other controls, a list may scroll its rows out of view, and a
// backdrop may span the screen. In the world, and behind a veil, where a pause may have stopped things half way, only
// the texts are read. It judges the moment, so let a screen finish coming in first.

#include <iosfwd>
#include <string>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

enum class Flaw {
    TextBeyondFrame,
    TextCut,
    SplitWord,
    MissingLetter,
    MissingSprite,
    Overlap,  ///< of two texts, two controls, or a text and a control that does not carry it
    OffScreen,
    OutsideSafeArea,
    SmallTouchArea,
    TouchAreasOverlap,
    Unreachable,
};

struct Finding {
    Flaw What = Flaw::Overlap;
    std::string Path;
    std::string Remark;  ///< goes on from the path: "overlaps Hud/Pause"

    std::string ToString() const { return Path + " " + Remark; }
};

std::ostream& operator<<(std::ostream& stream, const Finding& finding);

std::vector<Finding> CheckScreen();

}  // namespace Orvane
