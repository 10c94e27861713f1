#include "engine/render/GlWindow.h"

#include <SDL.h>

#include "engine/base/Errors.h"

namespace Orvane {
namespace {

Error Failure(const std::string& what) {
    return Error(what + ": " + SDL_GetError());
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
    Open(title.c_str(), size, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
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
    if (_context) return;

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

Vector2Int GlWindow::SizeInUnits() const {
    Vector2Int size;
    SDL_GetWindowSize(_window, &size.x, &size.y);
    return size;
}

void GlWindow::Swap() {
    SDL_GL_SwapWindow(_window);
}

}  // namespace Orvane
