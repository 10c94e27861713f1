#pragma once

// The two ways through a settled canvas: from the bottom up to draw it, from the top down to find what is pressed.
// Both pass over inner canvases, which have turns of their own.

#include <span>

#include "engine/base/Vector.h"

namespace Orvane {

class Canvas;
class Painter;
class SceneObject;

void DrawCanvas(const Canvas& canvas, Painter& painter);

/// The topmost object that catches a pointer at that pixel, or null.
SceneObject* FindHit(std::span<Canvas* const> canvasesFromBottom, Vector2 screenPoint);

}  // namespace Orvane
