#pragma once

#include "engine/base/Vector.h"

/// The size of what the game draws on, in pixels. It is known without a window: a headless run sets it.
namespace Orvane::Screen {

Vector2Int Size();
int Width();
int Height();
float Aspect();  ///< width over height

/// For runs without a window and for tests; a window sets the size itself. Refuses sizes below one pixel.
void SetSize(Vector2Int size);

}  // namespace Orvane::Screen
