#include "engine/render/Display.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/painting/GlWindow.h"
#include "engine/render/painting/SceneDrawing.h"

namespace Orvane::Display {
namespace {

/// All that lives in the graphics driver. The window comes first, so that its context goes last.
struct Graphics {
    std::unique_ptr<GlWindow> Window;
    Atlas Pictures;
    Painter Paints{Pictures};
    SceneDrawing Scene{Paints};
    std::unique_ptr<RenderTarget> Hidden;
    Lighting LightingOfPictures;
    Ref<const Camera> Eye;  ///< the last one, also while a screen hides the scene and takes it out of play

    void DrawFrame(GLuint framebuffer, int scale, bool isKept);
    const RenderTarget& DrawHidden(int scale, bool isKept);
};

struct State {
    std::unique_ptr<Graphics> Driver;
    bool HasWindow = false;
    Event<> OnWillDraw;
    Event<Painter&> OnPaintOverlay;
};

void Graphics::DrawFrame(GLuint framebuffer, int scale, bool isKept) {
    OnWillDraw().Raise();

    const Lighting lighting = Lighting::Current();
    if (std::exchange(LightingOfPictures, lighting) != lighting || Pictures.IsOvergrown()) Pictures.Clear();

    const Vector2Int target = Screen::Size() * scale;
    const Camera* camera = Camera::Main();
    if (camera) Eye = camera;
    Pictures.BeginFrame(isKept || !Eye || Eye->WaitsForSprites);
    if (camera) Scene.Prepare(camera->GetView(), target, lighting);

    const Colour background = camera ? camera->Background : Colour::Black();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);

    Paints.Begin(target, static_cast<float>(scale));
    if (camera) Scene.Draw(*camera);
    Paints.UseScreen();
    Guarded([&] { OnPaintOverlay().Raise(Paints); });
    Paints.Flush();
}

const RenderTarget& Graphics::DrawHidden(int scale, bool isKept) {
    if (scale < 1 || scale > LargestTextureSide() / std::max(Screen::Width(), Screen::Height()))
        throw ArgumentOutOfRangeError("scale", "The graphics driver cannot draw a picture of that size.");

    const Vector2Int size = Screen::Size() * scale;
    if (!Hidden || Hidden->Size() != size) Hidden = std::make_unique<RenderTarget>(size);
    DrawFrame(Hidden->Id(), scale, isKept);
    return *Hidden;
}

Graphics& AnyGraphics() {
    std::unique_ptr<Graphics>& driver = Global<State>().Driver;
    if (!driver) driver.reset(new Graphics{std::make_unique<GlWindow>()});
    return *driver;
}

GlWindow& Window() {
    return *Global<State>().Driver->Window;
}

}  // namespace

void OpenWindow(const std::string& title, Vector2Int size) {
    State& state = Global<State>();
    if (state.Driver) throw InvalidOperationError("The window has to be opened once, before anything is drawn.");
    state.Driver.reset(new Graphics{std::make_unique<GlWindow>(title, size)});
    state.HasWindow = true;
    FollowWindowSize();
}

bool HasWindow() {
    return Global<State>().HasWindow;
}

void FollowWindowSize() {
    if (!HasWindow()) return;
    const Vector2Int size = Window().SizeInPixels();
    if (size.x > 0 && size.y > 0) Screen::SetSize(size);
}

void Present() {
    if (!HasWindow()) return;
    AnyGraphics().DrawFrame(0, 1, false);
    Window().Swap();
}

Image TakePicture(int scale) {
    return AnyGraphics().DrawHidden(scale, true).Read();
}

int DrawUnseen() {
    Graphics& graphics = AnyGraphics();
    graphics.DrawHidden(1, false);
    glFinish();
    return graphics.Paints.DrawCalls();
}

Event<>& OnWillDraw() {
    return Global<State>().OnWillDraw;
}

Event<Painter&>& OnPaintOverlay() {
    return Global<State>().OnPaintOverlay;
}

}  // namespace Orvane::Display
