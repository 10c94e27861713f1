#pragma once

#include <string>

#include "engine/base/Vector.h"

struct SDL_Window;

namespace Orvane {

/// An OpenGL ES 3 context, current for as long as this lives. Throws an `Error` if there is none to be had.
class GlWindow {
public:
    /// One that needs no display and shows nothing.
    GlWindow();
    GlWindow(const std::string& title, Vector2Int size);
    GlWindow(const GlWindow&) = delete;
    ~GlWindow();

    Vector2Int SizeInPixels() const;
    void Swap();

private:
    void Open(const char* title, Vector2Int size, unsigned flags);
    void Close();

    SDL_Window* _window = nullptr;
    void* _context = nullptr;
};

}  // namespace Orvane
