#include "engine/render/painting/GlWindow.h"

#include <SDL.h>

#include "engine/base/Errors.h"

#if __has_feature(address_sanitizer)
// Keeps the driver loaded: once it is gone, the leak checker cannot tell its leaks from ours.
extern "C" int dlclose(void*) {
    return 0;
}
#endif

namespace Orvane {
namespace {

Error Failure(const std::string& what) {
    return Error(what + ": " + SDL_GetError());
}

/// The shape of a phone, as large as the desktop allows beside its bars.
Vector2Int UprightOnDesktop() {
    SDL_Rect desktop{};
    const int room = SDL_GetDisplayUsableBounds(0, &desktop) == 0 ? desktop.h * 9 / 10 : 800;
    const int unit = SDL_clamp(room, 320, 1280) / 16;
    return {9 * unit, 16 * unit};
}

/// Holds on to the driver until the process ends. Loading it again for each world is slow, and once it is unloaded
/// the leak checker can no longer tell its few lost bytes from ours.
void KeepDriverLoaded() {
    [[maybe_unused]] static const bool isHeld =
        SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
}

}  // namespace

GlWindow::GlWindow() {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody pumps events here, so Ctrl+C would go unheard
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    const int status = SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    SDL_ResetHint(SDL_HINT_NO_SIGNAL_HANDLERS);
    if (status != 0) throw Failure("Cannot draw without a display");
    Open("", {1, 1}, SDL_WINDOW_HIDDEN);
}

GlWindow::GlWindow(const std::string& title, Vector2Int size) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Failure("Cannot reach the display");

    // Where no display answers, SDL falls back on a driver that shows nothing.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && SDL_strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0) {
        Close();
        throw Error("No display answers");
    }
    Open(title.c_str(), size == Vector2Int() ? UprightOnDesktop() : size,
         SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_GL_SetSwapInterval(1);
}

GlWindow::~GlWindow() {
    Close();
}

void GlWindow::Open(const char* title, Vector2Int size, unsigned flags) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE}) SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);

    _window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                               flags | SDL_WINDOW_OPENGL);
    if (_window) _context = SDL_GL_CreateContext(_window);
    if (_context) return KeepDriverLoaded();

    const Error failure = Failure("Cannot draw with OpenGL ES 3");
    Close();
    throw failure;
}

void GlWindow::Close() {
    if (_context) SDL_GL_DeleteContext(_context);
    if (_window) SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Vector2Int GlWindow::SizeInPixels() const {
    Vector2Int size;
    SDL_GL_GetDrawableSize(_window, &size.x, &size.y);
    return size;
}

void GlWindow::Swap() {
    SDL_GL_SwapWindow(_window);
}

}  // namespace Orvane
