#include "engine/ui/UiSystem.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasWalks.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerRouter.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetBrush.h"
#include "engine/ui/WorldLabel.h"
#include "engine/ui/controls/Control.h"

namespace Orvane {
namespace {

/// Whoever hears of a new size may change others; what still moves after so many rounds goes on in the next frame.
constexpr int k_layoutRounds = 4;

struct Layer {
    bool IsOnScreen = false;
    int Order = 0;
    int Depth = 0;
    bool IsShown = true;
    Canvas* Which = nullptr;
};

Layer LayerOf(Canvas& canvas) {
    Layer layer{.Which = &canvas};
    for (const SceneObject* object = &canvas.GetObject(); object; object = object->Parent()) {
        const Canvas* outer = object->GetComponent<Canvas>();
        if (!outer) continue;
        layer.IsOnScreen = outer->Space == CanvasSpace::Screen;
        layer.Order += outer->SortOrder;
        layer.Depth += 1;
        layer.IsShown &= outer->IsInPlay();
    }
    return layer;
}

}  // namespace

UiSystem::UiSystem() : _router(std::make_unique<PointerRouter>(*this)) {
    Display::OnPaintOverlay().Subscribe(this, &UiSystem::Draw);
}

UiSystem::~UiSystem() = default;

void UiSystem::SendPointerEvents() {
    _router->Update();
}

void UiSystem::UpdateLayout() {
    for (int round = 0; round < k_layoutRounds && NeedsLayout(); ++round) {
        LayOut();
        for (const Ref<Rectangle>& rectangle : std::exchange(_resized, {})) {
            if (rectangle) Guarded([&] { rectangle->OnSizeChanged().Raise(); });
        }
    }
}

SceneObject* UiSystem::ObjectAt(Vector2 screenPoint) {
    UpdateLayout();
    return FindHit(CanvasesFromBottom(), screenPoint);
}

bool UiSystem::HasControlAt(Vector2 screenPoint) {
    const SceneObject* hit = ObjectAt(screenPoint);
    const Control* control = hit ? hit->GetComponentInParents<Control>() : nullptr;
    return control && control->IsResponsive();
}

void UiSystem::Add(Canvas& canvas) {
    _canvases.push_back(canvas);
    RequestLayout();
}

void UiSystem::Remove(Canvas& canvas) {
    std::erase_if(_canvases, [&](const Ref<Canvas>& it) { return !it || it == &canvas; });
}

void UiSystem::Add(WorldLabel& label) {
    // A pooled one is first shown when it is built: with room for all of them, no later showing allocates.
    if (label._shownAs == 0 && ++_worldLabelsKnown > _worldLabels.capacity())
        _worldLabels.reserve(2 * _worldLabelsKnown);
    label._place = static_cast<int>(_worldLabels.size());
    label._shownAs = ++_worldLabelsShown;
    _worldLabels.push_back(&label);
}

void UiSystem::Remove(WorldLabel& label) {
    _worldLabels.back()->_place = label._place;
    _worldLabels[label._place] = _worldLabels.back();
    _worldLabels.pop_back();
}

bool UiSystem::NeedsLayout() const {
    if (_needsLayout || _screenSize != Screen::Size()) return true;
    return std::any_of(_watched.begin(), _watched.end(),
                       [](const Watched& it) { return it.Parent && it.Parent->ChildrenStamp() != it.ChildrenStamp; });
}

void UiSystem::LayOut() {
    _needsLayout = false;
    _screenSize = Screen::Size();
    _watched.clear();

    const Layout::Visit note = [this](Rectangle& rectangle) {
        SceneObject& object = rectangle.GetObject();
        if (object.ChildCount() > 0 || object.GetComponent<Canvas>())
            _watched.push_back({object, object.ChildrenStamp()});
        if (Layout::TakeSizeChange(rectangle) && !rectangle.OnSizeChanged().IsEmpty()) _resized.push_back(rectangle);
        if (object.GetComponent<Renderer>()) WarnOfRenderer(object);
    };
    for (std::size_t i = 0; i < _canvases.size(); ++i) {
        Canvas* canvas = _canvases[i].Get();
        if (!canvas || canvas->GetRectangle().GetCanvas() != canvas) continue;
        Layout::Settle(canvas->GetRectangle());
        Layout::SettleBelow(canvas->GetRectangle(), note);
    }
}

void UiSystem::WarnOfRenderer(SceneObject& object) {
    if (Rectangle::Of(object).GetCanvas()->Space != CanvasSpace::Screen) return;
    if (std::find(_warnedOf.begin(), _warnedOf.end(), &object) != _warnedOf.end()) return;
    _warnedOf.push_back(object);
    Log::Warning(
        Format("{0}: what is drawn in the world is not seen on a canvas. For a figure use a Picture with a "
               "sprite of it, for particles FlyingIcons",
               object.Path()));
}

void UiSystem::Draw(Painter& painter) {
    UpdateLayout();
    FindClearings();

    const std::vector<Canvas*> canvases = CanvasesFromBottom();
    auto canvas = canvases.begin();
    for (; canvas != canvases.end() && !LayerOf(**canvas).IsOnScreen; ++canvas) DrawCanvas(**canvas, painter);
    WidgetBrush brush(painter);
    DrawWorldLabels(brush);
    for (; canvas != canvases.end(); ++canvas) DrawCanvas(**canvas, painter);
}

void UiSystem::FindClearings() {
    _clearingsOnScreen.clear();
    if (const Camera* camera = Camera::Main())
        for (const LabelClearing* clearing : _clearings) _clearingsOnScreen.push_back(clearing->OnScreen(*camera));
}

float UiSystem::ShareInClearing(const Rect& pixels) const {
    if (pixels.IsEmpty()) return 0;
    float share = 0;
    for (const Rect& clearing : _clearingsOnScreen) {
        const Vector2 common = clearing.Intersection(pixels).Size();
        share = std::max(share, common.x * common.y / (pixels.width * pixels.height));
    }
    return share;
}

void UiSystem::DrawWorldLabels(WidgetBrush& brush) {
    const Camera* camera = Camera::Main();
    if (!camera) return;

    std::sort(_worldLabels.begin(), _worldLabels.end(), [](auto* a, auto* b) { return a->_shownAs < b->_shownAs; });
    for (std::size_t i = 0; i < _worldLabels.size(); ++i) _worldLabels[i]->_place = static_cast<int>(i);

    WorldLabel::Taken taken{.Clearings = _clearingsOnScreen};
    for (WorldLabel* label : _worldLabels) label->Draw(brush, *camera, taken);
}

std::vector<Canvas*> UiSystem::CanvasesFromBottom() const {
    std::vector<Layer> layers;
    for (const Ref<Canvas>& canvas : _canvases) {
        if (canvas) layers.push_back(LayerOf(*canvas));
    }
    std::stable_sort(layers.begin(), layers.end(), [](const Layer& a, const Layer& b) {
        return std::tie(a.IsOnScreen, a.Order, a.Depth) < std::tie(b.IsOnScreen, b.Order, b.Depth);
    });

    std::vector<Canvas*> canvases;
    for (const Layer& layer : layers) {
        if (layer.IsShown) canvases.push_back(layer.Which);
    }
    return canvases;
}

}  // namespace Orvane
