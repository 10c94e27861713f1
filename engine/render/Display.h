#pragma once

// Where frames are shown. Nothing of the graphics driver is touched until a window is opened or a picture is taken,
// so a run that wants neither pays nothing for drawing. Whoever opens a window also pumps its events.

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/render/Image.h"

namespace Orvane {
class Painter;
}

namespace Orvane::Display {

/// Opens the game's one window and makes the screen its size. Throws an `Error` that says why, if it cannot.
/// Size zero asks for an upright window that fits the desktop.
void OpenWindow(const std::string& title, Vector2Int size);
bool HasWindow();

/// Makes the screen as large as the window now is. To be called when the window tells of a new size.
void FollowWindowSize();

/// Draws the frame into the window and shows it. Does nothing without a window.
void Present();

/// Draws the world as it now stands at `scale` times the screen's size, with or without a window.
/// Throws an `Error` if there is nothing to draw with or the picture is too large for the driver.
Image TakePicture(int scale = 1);

/// Draws a frame that nobody sees, waits for its end and tells how many batches were painted: for measuring.
int DrawUnseen();

/// Raised in every frame that is drawn, before anything is looked at: the moment for what only the picture needs.
Event<>& OnWillDraw();

/// Raised in every frame that is drawn, after the scene: the moment for canvases.
Event<Painter&>& OnPaintOverlay();

}  // namespace Orvane::Display
