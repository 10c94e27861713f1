#pragma once

// What the canvases show at this moment, as a list that a check or a script can read. It holds plain pointers, and so
// is good until the next frame. Boxes are pixels from the bottom left.
//
// A veil sets what lies beneath it aside, as a popup does with the screen below. A plate that fills the screen and is
// at least half opaque is one. So is whatever fills the screen and catches presses, for the canvases beneath its own.

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Bounds.h"

namespace Orvane {

class Control;
class Label;
class Picture;
class SceneObject;

struct ShownObject {
    SceneObject* Object = nullptr;
    // Each is null where the object has none, or nothing of it can be seen.
    Label* Text = nullptr;
    Control* Input = nullptr;
    Picture* Image = nullptr;

    Rect Box;
    Rect Letters;              ///< around the text itself
    Rect TouchBox;             ///< where the control can be hit
    std::optional<Rect> Clip;  ///< beyond which it is neither seen nor pressed
    bool Scrolls = false;      ///< so what is clipped can be brought into view
    bool IsInWorld = false;
    int VeilsAbove = 0;

    /// What is left of one of its boxes.
    Rect InView(const Rect& box) const { return Clip ? box.Intersection(*Clip) : box; }
    /// Whether a press at that pixel would come to this object, and not to another or to a control below it.
    bool IsReachedAt(Vector2 pixel) const;
    /// The text as one would read it out: without markup and sprites, on one line.
    std::string Wording() const;
    /// Of a control: "grey", "deaf" or "ready", and then the value of one that has a value.
    std::vector<std::string> States() const;
};

/// In the order of drawing. What is inactive or faded out is not among them.
std::vector<ShownObject> ShownObjects();

/// A line for each label and control, with its box, text and state.
std::string Describe(std::span<const ShownObject> shown);

Rect WholeScreen();
/// Whether the one lies in the other, give or take half a unit.
bool LiesWithin(const Rect& inner, const Rect& outer);

}  // namespace Orvane
